namespace KITRA.Common;

using System.Numerics;

/// <summary>Crops the raw picture beside it to fill its rectangle without distortion.</summary>
public sealed class CoverCrop : Component
{
    RawPicture? image;
    Vector2 fitted;

    protected override void OnCreate() => image = Node.Get<RawPicture>();

    protected override void OnLateFrame()
    {
        if (image?.Texture is not { } texture)
            return;
        var scale = Node.Size / new Vector2(texture.Width, texture.Height);
        if (scale == fitted || scale.X <= 0 || scale.Y <= 0)
            return;
        fitted = scale;
        var shown = scale / Math.Max(scale.X, scale.Y);
        image.uvRect = new((1 - shown.X) / 2, (1 - shown.Y) / 2, shown.X, shown.Y);
    }
}
