namespace Pack;

using System.Xml.Linq;
using global::Svg.Skia;
using SkiaSharp;

/// <summary>A drawn picture and where its first pixel lies in the whole drawing.</summary>
sealed record Drawing(SKBitmap Pixels, int X, int Y)
{
    /// <summary>Cuts clear margins off, in steps of <paramref name="grid"/> pixels; null if nothing is left.</summary>
    public Drawing? Trim(int grid = 1)
    {
        var pixels = System.Runtime.InteropServices.MemoryMarshal.Cast<byte, uint>(Pixels.GetPixelSpan());
        int w = Pixels.Width,
            h = Pixels.Height,
            left = w,
            top = h,
            right = 0,
            bottom = 0;
        for (var y = 0; y < h; y++)
        {
            var row = pixels.Slice(y * w, w);
            var first = row.IndexOfAnyExceptInRange(0u, 0x01FFFFFFu);
            if (first < 0)
                continue;
            var last = row.LastIndexOfAnyExceptInRange(0u, 0x01FFFFFFu);
            left = Math.Min(left, first);
            right = Math.Max(right, last + 1);
            top = Math.Min(top, y);
            bottom = y + 1;
        }
        if (right == 0)
            return null;
        left = left / grid * grid;
        top = top / grid * grid;
        right = Math.Min(w, (right + grid - 1) / grid * grid);
        bottom = Math.Min(h, (bottom + grid - 1) / grid * grid);
        var cut = new SKBitmap(Svg.Info(right - left, bottom - top));
        for (var y = top; y < bottom; y++)
            pixels
                .Slice(y * w + left, right - left)
                .CopyTo(
                    System.Runtime.InteropServices.MemoryMarshal.Cast<byte, uint>(cut.GetPixelSpan())[((y - top) * cut.Width)..]
                );
        return new(cut, X + left, Y + top);
    }
}

/// <summary>An SVG source that can be drawn whole or by its named top groups.</summary>
sealed class Svg
{
    readonly XElement root;

    public Svg(XElement root)
    {
        this.root = root;
        var box = (this.root.Attribute("viewBox") ?? throw new InvalidDataException("it has no viewBox"))
            .Value.Split(' ')
            .Select(float.Parse)
            .ToArray();
        Size = new(box[2], box[3]);
    }

    public SKSize Size { get; }
    public IEnumerable<string> Groups => root.Elements().Select(e => (string?)e.Attribute("id")).OfType<string>();

    public static SKImageInfo Info(int width, int height) => new(width, height, SKColorType.Bgra8888, SKAlphaType.Premul);

    public Drawing Draw(float scale) => Draw(root, scale, Size);

    /// <summary>What a top group consists of, from back to front.</summary>
    public IEnumerable<XElement> ElementsOf(string group) =>
        root.Elements().Where(e => (string?)e.Attribute("id") == group).Elements();

    /// <summary>Draws only these elements of top groups.</summary>
    public Drawing Draw(float scale, IEnumerable<XElement> elements) =>
        Draw(
            new XElement(root.Name, root.Attributes(), root.Elements().Where(e => e.Name.LocalName == "defs"), elements),
            scale,
            Size
        );

    /// <summary>Draws only these top groups, shown or not in the file.</summary>
    public Drawing Draw(float scale, params string[] groups)
    {
        var part = new XElement(root.Name, root.Attributes());
        foreach (var e in root.Elements())
        {
            var id = (string?)e.Attribute("id");
            if (e.Name.LocalName == "defs")
                part.Add(e);
            else if (id != null && groups.Contains(id))
            {
                var shown = new XElement(e);
                shown.Attribute("display")?.Remove();
                part.Add(shown);
            }
        }
        return Draw(part, scale, Size);
    }

    /// <summary>Draws all that lies in no named top group.</summary>
    public Drawing DrawUngrouped(float scale) =>
        Draw(new XElement(root.Name, root.Attributes(), root.Elements().Where(e => e.Attribute("id") == null)), scale, Size);

    /// <summary>Whether an element at any depth has this id.</summary>
    public bool Has(string id) => root.Descendants().Any(e => (string?)e.Attribute("id") == id);

    /// <summary>The same drawing without these elements, wherever they lie.</summary>
    public Svg Without(params string[] ids)
    {
        var copy = new XElement(root);
        copy.Descendants().Where(e => ids.Contains((string?)e.Attribute("id"))).Remove();
        return new(copy);
    }

    /// <summary>The same drawing with an element shown that the file hides.</summary>
    public Svg Shown(string id)
    {
        var copy = new XElement(root);
        copy.Descendants().First(e => (string?)e.Attribute("id") == id).Attribute("display")?.Remove();
        return new(copy);
    }

    /// <summary>Only this element, in its place: the groups around it keep their transforms.</summary>
    public Svg Only(string id)
    {
        var copy = new XElement(root);
        var kept = copy.Descendants().First(e => (string?)e.Attribute("id") == id);
        foreach (var level in kept.AncestorsAndSelf().SkipLast(1).ToList())
            level.Parent!.Elements().Where(e => e != level && e.Name.LocalName != "defs").Remove();
        return new(copy);
    }

    static Drawing Draw(XElement svg, float scale, SKSize size)
    {
        using var drawing = new SKSvg();
        var picture = drawing.FromSvg(svg.ToString(SaveOptions.DisableFormatting))
            ?? throw new InvalidDataException("nothing to draw");
        var pixels = new SKBitmap(Info((int)MathF.Ceiling(size.Width * scale), (int)MathF.Ceiling(size.Height * scale)));
        using var canvas = new SKCanvas(pixels);
        canvas.Clear(SKColors.Transparent);
        canvas.Scale(scale);
        canvas.DrawPicture(picture);
        return new(pixels, 0, 0);
    }
}
