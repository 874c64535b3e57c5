namespace Engine;

using System.Security.Cryptography;
using SkiaSharp;

/// <summary>Font files that the game brings along: copied from a system that has them, used on one that lacks them.</summary>
public static class FontFiles
{
    /// <summary>All that texts of the screens ask for.</summary>
    static readonly int[] weights = [400, 500, 600, 700, 800, 900];

    static readonly Lazy<SKTypeface[]> faces = new(static () => [.. Directory.EnumerateFiles(Folder!).SelectMany(Open)]);

    /// <summary>Where they lie; need not exist.</summary>
    public static string? Folder { private get; set; }

    internal static SKTypeface? Find(string family, int weight) =>
        Directory.Exists(Folder)
            ? faces.Value.Where(face => face.FamilyName == family).MinBy(face => Math.Abs(face.FontWeight - weight))
            : null;

    /// <summary>One file may hold several faces.</summary>
    static IEnumerable<SKTypeface> Open(string file)
    {
        for (var index = 0; SKTypeface.FromFile(file, index) is { } face; index++)
            yield return face;
    }

    /// <summary>Copies this system's files of these families, unless the folder is there; several families may share one.</summary>
    public static void Copy(IEnumerable<string> families, string folder)
    {
        if (Directory.Exists(folder))
            return;
        var unfinished = folder + ".next";
        if (Directory.Exists(unfinished))
            Directory.Delete(unfinished, recursive: true);
        Directory.CreateDirectory(unfinished);
        foreach (var family in families)
        foreach (var weight in weights)
        {
            using var style = new SKFontStyle(weight, (int)SKFontStyleWidth.Normal, SKFontStyleSlant.Upright);
            using var face = SKFontManager.Default.MatchFamily(family, style);
            if (face == null)
                continue;
            using var stream = face.OpenStream();
            var bytes = new byte[stream.Length];
            stream.Read(bytes, bytes.Length);
            var path = Path.Combine(unfinished, Convert.ToHexStringLower(MD5.HashData(bytes))[..8] + ".font");
            if (!File.Exists(path))
                File.WriteAllBytes(path, bytes);
        }
        Directory.Move(unfinished, folder);
    }
}
