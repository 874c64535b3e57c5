namespace Pack;

using Engine;

/// <summary>What sounds before anything is downloaded: the interface, and the title with its music and calls.</summary>
static class SoundRecipes
{
    public static IEnumerable<Recipe> All(Source source) =>
        [
            Sounds("music", ["music/ids.tsv", "music/title.ogg"]),
            Sounds(
                "sound",
                [.. source.Files("sound/se", "common*.ogg"), .. notifications, .. source.Files("sound/voice", "*_medium.ogg")]
            ),
        ];

    /// <summary>News, AP, a job, a call and a chat, of which a minimised game tells.</summary>
    static readonly string[] notifications =
    [
        .. new[] { "006", "021", "047", "053", "057" }.Select(number => $"sound/se/menu{number}.ogg"),
    ];

    /// <summary>The files as they are, found by path without extension.</summary>
    static Recipe Sounds(string name, string[] files) => Recipe.Package(name, 2, files, (package, from) =>
        {
            foreach (var file in files)
                if (file.EndsWith(".ogg"))
                    package.AddSound(Path.ChangeExtension(file, null), from, file);
                else
                    package.Add(Path.ChangeExtension(file, null), from.Text(file));
        });

    public static void AddSound(this PackageWriter package, string name, Source from, string file)
    {
        var vorbis = from.Bytes(file);
        if (AudioClip.Read(name, vorbis) == null)
            throw new InvalidDataException($"content/{file}: no OGG Vorbis, damaged, or too long");
        package.Add(name, AssetKind.Sound, vorbis);
    }
}
