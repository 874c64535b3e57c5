namespace KITRA.Common;

using Engine;
using SkiaSharp;

/// <summary>Shows a blurred still of the screen in the raw picture beside it, so that the screen below can stop drawing.</summary>
public sealed class ScreenBackdrop : Component
{
    const float Blur = 3.2f;
    const float Scale = .25f;

    SKImage? still;

    public void Capture()
    {
        Release();
        still = Engine.Capture.Screen(Blur, Scale);
        Node.Get<RawPicture>()!.Texture = new Texture("backdrop", still);
        Node.Active = true;
    }

    public void Release()
    {
        Node.Active = false;
        Node.Get<RawPicture>()?.Texture = null;
        still?.Dispose();
        still = null;
    }

    protected override void OnDestroy() => still?.Dispose();
}
