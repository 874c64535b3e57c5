namespace GameServer;

using Microsoft.Extensions.FileProviders;

/// <summary>The game's own pages: terms, help, odds. They lie in one folder for each language, and each reader gets theirs.</summary>
static class Pages
{
    const string Folder = "/content/page/";

    /// <summary>Puts in where the pages lie, and the player's language, for what the client opens or loads as it stands.</summary>
    public static string Address(Call call, string text) =>
        text.Replace("{content}", call.BaseUrl + "content/", StringComparison.Ordinal)
            .Replace("{lang}", call.Language.Code, StringComparison.Ordinal);

    /// <summary>Leads a page's address to the file in the reader's language.</summary>
    public static Func<HttpContext, RequestDelegate, Task> In(IFileProvider files) =>
        (http, next) =>
        {
            if (
                http.Request.Path.Value is { } path
                && path.StartsWith(Folder, StringComparison.Ordinal)
                && path.IndexOf('/', Folder.Length) < 0
                && path.EndsWith(".html", StringComparison.Ordinal)
            )
            {
                var language = Choose(http.Request.Query["lang"].ToString(), http.Request.Headers.AcceptLanguage.ToString()).Code;
                if (files.GetFileInfo($"page/{language}/{path[Folder.Length..]}").Exists)
                    http.Request.Path = $"{Folder}{language}/{path[Folder.Length..]}";
                http.Response.Headers.ContentLanguage = language;
                http.Response.Headers.Vary = "Accept-Language";
            }
            return next(http);
        };

    /// <summary>The language asked for by name, else the first of the reader's that we have, which come in order of liking.</summary>
    static Language Choose(string asked, string accepted) =>
        Language.Find(asked)
        ?? accepted
            .Split(',')
            .Select(one => one.Trim().ToLowerInvariant())
            .Where(one => one.Length >= 2)
            .Select(one => Language.Find(one[..2]))
            .FirstOrDefault(language => language != null)
        ?? Language.Fallback;
}
