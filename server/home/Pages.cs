using Microsoft.Extensions.FileProviders;

namespace GameServer;

/// <summary>The game's own pages: terms, help, odds. They lie in one folder for each language, and each reader gets theirs.</summary>
static class Pages
{
    const string Folder = "/content/page/";
    static readonly string[] languages = ["en", "ja", "zh", "ko"];

    /// <summary>Puts in where the pages lie, and the player's language, for what the client opens or loads as it stands.</summary>
    public static string Address(Call call, string text) =>
        text.Replace("{content}", call.BaseUrl + "content/", StringComparison.Ordinal)
            .Replace(
                "{lang}",
                call.Player.Get<UserConfig>().Language switch
                {
                    1 => "ja",
                    3 => "zh",
                    4 => "ko",
                    _ => "en",
                },
                StringComparison.Ordinal
            );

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
                var language = Choose(http.Request.Query["lang"].ToString(), http.Request.Headers.AcceptLanguage.ToString());
                if (files.GetFileInfo($"page/{language}/{path[Folder.Length..]}").Exists)
                    http.Request.Path = $"{Folder}{language}/{path[Folder.Length..]}";
                http.Response.Headers.ContentLanguage = language;
                http.Response.Headers.Vary = "Accept-Language";
            }
            return next(http);
        };

    /// <summary>The language asked for by name, else the first of the reader's that we have, which come in order of liking.</summary>
    static string Choose(string asked, string accepted) =>
        languages.Contains(asked)
            ? asked
            : accepted
                .Split(',')
                .Select(one => one.Trim().ToLowerInvariant())
                .Where(one => one.Length >= 2)
                .Select(one => one[..2])
                .FirstOrDefault(languages.Contains)
                ?? languages[0];
}
