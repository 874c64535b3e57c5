namespace Pack;

using System.Text.Json;
using Engine;
using SkiaSharp;

/// <summary>Interface parts and icons: few textures that are ready in milliseconds, as the title waits for them.</summary>
static class UiRecipes
{
    // Pixels per layout unit: sharp in windows of up to 2668 x 1500.
    const int Scale = 2;

    // What the title shows before anything else lies in a texture of its own: it is there in milliseconds, a full page is not.
    static readonly string[] first =
    [
        "logo-",
        "lantern-",
        "mist",
        "glow",
        "rule-end",
        "button-round",
        "panel-night",
        "gauge",
        "map-lantern-lit",
        "ui-",
        "window",
    ];

    public static IEnumerable<Recipe> All(Source source)
    {
        yield return Recipe.Package("ui", 3, source.Files("ui"), Ui);
        yield return Recipe.Package("home", 1, source.Files("home"), Home);
        yield return Recipe.Package("items", 1, source.Files("items", "*.svg"), Items);
        yield return Recipe.Package("widgets", 1, source.Files("widgets"), Widgets);
        yield return new("program.ico", 1, ["ui/icons/window.svg"], ProgramIcon);
    }

    /// <summary>The picture that Windows shows for the program: an index, then a PNG of each size.</summary>
    static byte[] ProgramIcon(Source source)
    {
        var svg = source.Drawing("ui/icons/window.svg");
        int[] sizes = [16, 24, 32, 48, 64, 256];
        byte[][] pictures =
        [
            .. sizes.Select(size =>
            {
                using var pixels = svg.Draw(size / svg.Size.Width).Pixels;
                return pixels.Encode(SKEncodedImageFormat.Png, 100).ToArray();
            }),
        ];
        const int header = 6,
            entry = 16;
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        writer.Write([0, 0, 1, 0, (byte)sizes.Length, 0]);
        var at = header + entry * sizes.Length;
        foreach (var (size, picture) in sizes.Zip(pictures))
        {
            // 256 is written as 0; then no palette, one plane, 32 bits a pixel.
            writer.Write([(byte)size, (byte)size, 0, 0, 1, 0, 32, 0]);
            writer.Write(picture.Length);
            writer.Write(at);
            at += picture.Length;
        }
        foreach (var picture in pictures)
            writer.Write(picture);
        return file.ToArray();
    }

    static void Ui(PackageWriter package, Source source)
    {
        package.Add("ui/tokens", source.Text("ui/tokens.json"));
        using var tokens = source.Json("ui/tokens.json");
        Pictures(package, source, "icons", source.Files("ui/icons", "*.svg"), Scale, default);
        Pictures(package, source, "emoji", source.Files("ui/emoji", "*.svg"), Scale, default);
        Pictures(package, source, "parts", source.Files("ui/parts", "*.svg"), Scale, tokens.RootElement.GetProperty("parts"));
    }

    static void Widgets(PackageWriter package, Source source)
    {
        using var parts = source.Json("widgets/parts.json");
        // Large pictures get textures of their own, so that an item icon does not load them.
        foreach (var folder in new[] { "widgets", "widgets/large" })
        {
            string[] files = [.. source.Files(folder, "*.svg").Where(file => file == $"{folder}/{Path.GetFileName(file)}")];
            Pictures(package, source, folder, files, Scale, parts.RootElement);
        }
    }

    static void Home(PackageWriter package, Source source)
    {
        using var parts = source.Json("home/parts.json");
        // Icons, shade and launcher stay loaded in every app; what fills the screen is drawn at the size of the layout.
        foreach (var (folder, scale) in new[] { ("home", Scale), ("home/wide", Scale), ("home/large", 1) })
        {
            string[] files = [.. source.Files(folder, "*.svg").Where(file => file == $"{folder}/{Path.GetFileName(file)}")];
            Pictures(package, source, folder, files, scale, parts.RootElement);
        }
    }

    static void Items(PackageWriter package, Source source)
    {
        foreach (var folder in new[] { "icons", "stamps", "jobs", "photos" })
            Pictures(
                package,
                source,
                folder == "icons" ? "items" : "items/" + folder,
                source.Files("items/" + folder, "*.svg"),
                1,
                default
            );
    }

    internal static void Pictures(
        PackageWriter package,
        Source source,
        string folder,
        string[] files,
        int scale,
        JsonElement parts
    )
    {
        var made = new (Drawing, SKSize, SKRect, Edges)[files.Length];
        Parallel.For(0, files.Length, i =>
        {
            var svg = source.Drawing(files[i]);
            float pad = 0;
            Edges slice = default;
            if (
                parts.ValueKind == JsonValueKind.Object
                && parts.TryGetProperty(Path.GetFileNameWithoutExtension(files[i]), out var part)
            )
            {
                pad = part.GetProperty("pad").GetSingle();
                if (part.TryGetProperty("slice", out var s))
                    slice = new(s[0].GetSingle(), s[1].GetSingle(), s[2].GetSingle(), s[3].GetSingle());
            }
            var drawing = svg.Draw(scale);
            // Stretching parts keep their margins, which their edges are counted from.
            if (slice.IsEmpty)
                drawing = drawing.Trim(scale) ?? drawing;
            var box = SKRect.Create(
                (float)drawing.X / scale - pad,
                (float)drawing.Y / scale - pad,
                (float)drawing.Pixels.Width / scale,
                (float)drawing.Pixels.Height / scale
            );
            made[i] = (drawing, new(svg.Size.Width - 2 * pad, svg.Size.Height - 2 * pad), box, slice);
        });
        Atlas early = new(folder + "/first"),
            rest = new(folder);
        for (var i = 0; i < files.Length; i++)
        {
            var (drawing, size, box, slice) = made[i];
            var name = Path.GetFileNameWithoutExtension(files[i]);
            (first.Any(name.StartsWith) ? early : rest).Add($"{folder}/{name}", drawing, size, box, slice);
        }
        early.Save(package);
        rest.Save(package);
    }
}
