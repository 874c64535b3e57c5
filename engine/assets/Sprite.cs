namespace Engine;

using SkiaSharp;

/// <summary>Margins in layout units.</summary>
public readonly record struct Edges(float Left, float Top, float Right, float Bottom)
{
    public bool IsEmpty => this == default;
}

/// <summary>One picture as screens use it: where it lies in its texture, how large it is, how it stretches.</summary>
public sealed partial class Sprite(string name, Texture texture, SKRectI source, SKSize size, SKRect box, Edges slice) : IShared
{
    static Sprite? missing;

    public Sprite(string name, Texture texture)
        : this(
            name,
            texture,
            new(0, 0, texture.Width, texture.Height),
            new(texture.Width, texture.Height),
            new(0, 0, texture.Width, texture.Height),
            default
        ) { }

    public string Name { get; } = name;
    public Texture Texture { get; } = texture;

    /// <summary>The pixels of the texture that belong to it.</summary>
    public SKRectI Source { get; } = source;

    /// <summary>Size in layout units without the free margin that light and shade need.</summary>
    public SKSize Size { get; } = size;

    /// <summary>Where <see cref="Source"/> lies, in layout units from the top left of a rectangle of <see cref="Size"/>; light reaches beyond it, cut-off clear margins make it smaller.</summary>
    public SKRect Box { get; } = box;

    /// <summary>Nine-slice edges, counted from the rectangle of <see cref="Size"/>; empty if it does not stretch so.</summary>
    public Edges Slice { get; } = slice;

    /// <summary>Texture pixels per layout unit.</summary>
    public float Resolution { get; } = box.Width > 0 ? source.Width / box.Width : 1;

    /// <summary>The picture alone, in a texture of its own.</summary>
    public Texture ToTexture() => new(Name, Source.Width, Source.Height, () => Texture.Image.Subset(Source));

    /// <summary>Loud squares that stand for a picture nobody could find.</summary>
    public static Sprite Missing => missing ??= MakeMissing();

    static Sprite MakeMissing()
    {
        using var surface = SKSurface.Create(new SKImageInfo(64, 64));
        surface.Canvas.Clear(new SKColor(0xFFD0208F));
        using var dark = new SKPaint { Color = new SKColor(0xFF20102A) };
        for (var i = 0; i < 16; i++)
            if ((i + i / 4) % 2 == 0)
                surface.Canvas.DrawRect(i % 4 * 16, i / 4 * 16, 16, 16, dark);
        return new("missing", new Texture("missing", surface.Snapshot()));
    }
}
