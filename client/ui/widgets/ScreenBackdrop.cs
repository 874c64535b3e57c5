namespace KITRA.Common;

/// <summary>Shows a blurred still of the screen in the raw picture beside it, so that the screen below can stop drawing.</summary>
public sealed class ScreenBackdrop : Component
{
    const float Blur = 3.2f;
    const float Scale = .25f;

    public void Capture()
    {
        Node.Get<RawPicture>()!.Texture = new Texture("backdrop", Engine.Capture.Screen(Blur, Scale));
        Node.Active = true;
    }

    /// <summary>The still is left to the collector: the last frame may be drawn once more, for another capture.</summary>
    public void Release()
    {
        Node.Active = false;
        Node.Get<RawPicture>()?.Texture = null;
    }
}
