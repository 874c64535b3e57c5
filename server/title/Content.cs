namespace GameServer;

using System.Globalization;
using System.Security.Cryptography;

/// <summary>Calls that read what is the same for every player: the master tables and their index.</summary>
static class Content
{
    public static readonly Dictionary<string, Func<Game, IQueryCollection, byte[]>> All = new()
    {
        ["meta/getInfo"] = (game, query) =>
            Envelope.Write(game, new Answer { new Meta { list = [.. Edition(game, query).Index] } }),
        ["cdn/getData"] = GetData,
        ["system/getAssetPath"] = (game, _) => Envelope.Write(game, new Answer { game.Remember(() => Files(game)) }),
    };

    /// <summary>Every file of the content folder with its hash, by kind.</summary>
    static AssetPath Files(Game game)
    {
        var root = game.ContentFolder;
        AssetPath.List Kind(AssetTypeId type, string folder, string pattern = "*") =>
            new()
            {
                type = (int)type,
                files = !Directory.Exists(Path.Combine(root, folder))
                    ? []
                    :
                    [
                        .. Directory
                            .EnumerateFiles(
                                Path.Combine(root, folder),
                                pattern,
                                folder == "" ? SearchOption.TopDirectoryOnly : SearchOption.AllDirectories
                            )
                            .Select(file => new AssetPath.List.Files
                            {
                                path = Path.GetRelativePath(Path.Combine(root, folder), file).Replace('\\', '/'),
                                hash = Convert.ToHexStringLower(MD5.HashData(File.ReadAllBytes(file))),
                            }),
                    ],
            };
        return new()
        {
            list =
            [
                Kind(AssetTypeId.AssetBundle, "Android"),
                Kind(AssetTypeId.GeneralImg, "General_img"),
                Kind(AssetTypeId.Movie, "movie"),
                Kind(AssetTypeId.AssetList, "", "assetlist.dat"),
            ],
        };
    }

    static byte[] GetData(Game game, IQueryCollection query)
    {
        var edition = Edition(game, query);
        if (!query.ContainsKey("key"))
            return Envelope.Write(game, edition.Whole);
        var key = query["key"].ToString();
        return edition.Page(key, Number(query, "sec")) is { } page
            ? Envelope.Write(game, page)
            : Envelope.Write(game, AppStatus.Ignore);
    }

    public static Tables.Edition Edition(Game game, IQueryCollection query) =>
        game.Tables.For(Language.Of((LanguageId)Number(query, "language_id")));

    static int Number(IQueryCollection query, string name) =>
        int.TryParse(query[name], NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : 0;
}
