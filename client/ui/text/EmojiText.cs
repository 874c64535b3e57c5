namespace UI;

using System.Numerics;
using KITRA.App;
using SkiaSharp;

/// <summary>A text that may hold small pictures, as &lt;img id=gem&gt;, and shaking passages between &lt;shake&gt; and &lt;/shake&gt;.</summary>
public sealed partial class EmojiText : Text
{
    const float Tremble = 2;
    static readonly SKPaint paint = new();

    readonly List<ImageData> images = [];
    readonly List<ShakeData> shakes = [];
    bool areImagesHidden;
    int parses;

    /// <summary>Reads as shown, its own tags taken out; takes them when set.</summary>
    public override string Value
    {
        get => base.Value;
        set
        {
            if (value == base.Value)
                return;
            areImagesHidden = false;
            parses++;
            base.Value = ParseText(value, images, shakes);
        }
    }

    /// <summary>Another picture in the same place leaves the letters as they are.</summary>
    protected override int Look => HashCode.Combine(base.Look, areImagesHidden, parses) | 1;

    // A template writes the text without a call.
    protected override void OnCreate()
    {
        var written = base.Value;
        if (images.Count == 0 && shakes.Count == 0)
            base.Value = ParseText(written, images, shakes);
    }

    protected override void OnFrame()
    {
        foreach (var range in shakes)
            SetOffset(
                range.startTextIndex,
                range.endTextIndex,
                new Vector2(Luck.Range(-Tremble, Tremble), Luck.Range(-Tremble, Tremble))
            );
    }

    protected override void Draw(Painter painter)
    {
        base.Draw(painter);
        if (areImagesHidden)
            return;
        foreach (var image in images)
        {
            if (Laid.Quad(image.textIndex) is not { } place || Find(image.generalImageId) is not { } sprite)
                continue;
            paint.Color = SKColors.White.WithAlpha((byte)(255 * Math.Clamp(place.Alpha * Color.A * painter.Alpha, 0, 1)));
            sprite.Draw(painter.Canvas, SKRect.Create(place.Left, place.Middle - place.Size / 2, place.Size, place.Size), paint);
        }
    }

    /// <summary>Pictures made for texts, else any icon of the interface.</summary>
    static Sprite? Find(string name)
    {
        foreach (var folder in (ReadOnlySpan<string>)["emoji/", "icons/"])
            if (Assets.Has(folder + name, AssetKind.Sprite))
                return Assets.Sprite(folder + name);
        return null;
    }
}
