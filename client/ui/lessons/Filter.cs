namespace KITRA.Tutorial;

/// <summary>Shades the screen but for the controls that the player may use now.</summary>
public sealed class Filter : UIBase
{
    const float FadeSeconds = .2f;

    /// <summary>The last one, as long as it lets the screen light up again.</summary>
    static Filter? leaving;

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
        var group = Node.Need<Group>();
        group.Alpha = 0;
        // Between two lessons the screen must not flash up.
        if (leaving.Exists())
        {
            group.Alpha = leaving.Node.Need<Group>().Alpha;
            leaving.Node.Destroy();
        }
        Tween.Fade(Node, 1, FadeSeconds);
    }

    /// <summary>Lets the screen light up and goes; all of it can be touched at once.</summary>
    public void Leave()
    {
        leaving = this;
        raycastFilter.TakesTouches = false;
        Tween.Fade(Node, 0, FadeSeconds).OnFinished(Node.Destroy);
    }

    /// <summary>Without any place, every touch is blocked.</summary>
    public void SetUnmask(params Node?[] transforms)
    {
        raycastFilter.IsOval = false;
        raycastFilter.IsNarrow = false;
        raycastFilter.SetHoles(transforms);
    }

    /// <summary>Leaves one row of a list free, and none of its neighbours' edges.</summary>
    public void SetUnmaskRow(Node row)
    {
        SetUnmask(row);
        raycastFilter.IsNarrow = true;
    }

    /// <summary>Leaves parts of somebody, or a round thing, free in one oval light.</summary>
    public void SetUnmaskOval(params IEnumerable<Node?> parts)
    {
        SetUnmask([.. parts]);
        raycastFilter.IsOval = true;
    }

    public void RemoveUnmask() => SetUnmask();
}
