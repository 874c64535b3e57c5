namespace KITRA.Tutorial;

/// <summary>Shades the screen but for the controls that the player may use now.</summary>
public sealed class Filter : UIBase
{
    const float FadeSeconds = .2f;

    /// <summary>When the last one went. One that follows at once is there at once, or the screen would flash up between two lessons.</summary>
    static double goneAt = double.NegativeInfinity;

    public required Canvas canvas;
    public required HoleShade raycastFilter;

    /// <summary>The shade itself was tapped.</summary>
    [Runtime]
    public Action? OnClick;

    public IReadOnlyList<Node> Unmasks => raycastFilter.Holes;

    protected override void OnCreate()
    {
        canvas.SetCanvasCamera();
        raycastFilter.Clicked.Add(() => OnClick?.Invoke());
        if (Clock.UnscaledTime < goneAt + FadeSeconds)
            return;
        Node.Need<Group>().Alpha = 0;
        Tween.Fade(Node, 1, FadeSeconds);
    }

    protected override void OnDestroy()
    {
        goneAt = Clock.UnscaledTime;
        base.OnDestroy();
    }

    /// <summary>Without any place, every touch is blocked.</summary>
    public void SetUnmask(params Node?[] transforms)
    {
        raycastFilter.IsOval = false;
        raycastFilter.SetHoles(transforms);
    }

    /// <summary>Leaves parts of somebody, or a round thing, free in one oval light.</summary>
    public void SetUnmaskOval(params IEnumerable<Node?> parts)
    {
        SetUnmask([.. parts]);
        raycastFilter.IsOval = true;
    }

    public void RemoveUnmask() => SetUnmask();
}
