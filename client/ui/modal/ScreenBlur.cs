namespace Common.Modal;

using KITRA;

/// <summary>Blurs its camera's picture while anybody holds <see cref="Off.Sharpness"/>. Of several screens the frontmost does it for all.</summary>
public sealed class ScreenBlur : Component
{
    const float FullSize = 3.2f,
        InSeconds = .28f,
        OutSeconds = .24f;

    static readonly List<ScreenBlur> shown = [];

    /// <summary>The way from sharp to blurred, from 0 to 1.</summary>
    static float share;
    static long reckoned;

    protected override void OnEnable() => shown.Add(this);

    protected override void OnDisable()
    {
        shown.Remove(this);
        Blur(0);
    }

    protected override void OnLateFrame()
    {
        if (reckoned != Clock.Frame)
        {
            reckoned = Clock.Frame;
            // Duels stop the game's time while a dialog is open.
            var step = Clock.UnscaledDelta / (Hold.Has(Off.Sharpness) ? InSeconds : -OutSeconds);
            share = Math.Clamp(share + step, 0, 1);
        }
        Blur(share > 0 && IsFrontmost() ? FullSize * (1 - (1 - share) * (1 - share)) : 0);
    }

    bool IsFrontmost()
    {
        var front = this;
        foreach (var screen in shown)
            if (screen.Get<Camera>()!.Depth >= front.Get<Camera>()!.Depth)
                front = screen;
        return front == this;
    }

    void Blur(float size)
    {
        if (Get<BlurEffect>() is not { } effect)
            return;
        effect.Size = size;
        effect.Enabled = size > 0;
    }
}
