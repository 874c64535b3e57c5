namespace Common.Modal;

using KITRA;

/// <summary>
/// Blurs all that lies behind the topmost dialog; without one, its camera's picture while anybody holds <see cref="Off.Sharpness"/>.
/// Of several screens the frontmost does it for all.
/// </summary>
public sealed class ScreenBlur : Component
{
    const float FullSize = 3.2f,
        Invisible = .1f;

    /// <summary>How quickly it nears its end. A page is sharp before its dialog has gone, or it would snap into focus afterwards.</summary>
    const float InPace = 14,
        OutPace = 24;

    static readonly List<ScreenBlur> shown = [];

    static float size;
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
            var end = Hold.Has(Off.Sharpness) || InFront.Top != null ? FullSize : 0;
            // Duels stop the game's time while a dialog is open.
            var left = (size - end) * MathF.Exp(-Clock.UnscaledDelta * (end > 0 ? InPace : OutPace));
            // Blurred ahead of its dialog, a header would snap back into focus with the copy that the dialog shows of it.
            if (InFront.Top?.Get<Group>() is not { Alpha: 0 })
                size = MathF.Abs(left) < Invisible ? end : end + left;
        }
        Blur(IsFrontmost() ? size : 0);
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
        // The blurred picture is renewed only now and then: a veil that changes within it would flicker.
        var front = SeriesVeil.Shown ?? InFront.Top;
        // What closes stays in front of the blur until that has gone.
        if (front != null || Hold.Has(Off.Sharpness))
            effect.Below = front?.Get<Canvas>();
        effect.Size = size;
        effect.Enabled = size > 0;
    }
}
