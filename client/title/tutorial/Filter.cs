namespace KITRA.Tutorial;

using Engine;

/// <summary>Shades the screen but for the controls that the player may use now.</summary>
public sealed class Filter : UIBase
{
    public Canvas? canvas;
    public HoleShade? raycastFilter;

    /// <summary>The shade itself was tapped.</summary>
    [Runtime]
    public Action? OnClick;

    public IReadOnlyList<Node> Unmasks => raycastFilter?.Holes ?? [];

    protected override void OnCreate()
    {
        canvas.SetCanvasCamera();
        raycastFilter?.Clicked.Add(() => OnClick?.Invoke());
    }

    /// <summary>Without any place, every touch is blocked.</summary>
    public void SetUnmask(params Node?[] transforms) => raycastFilter?.SetHoles(transforms);

    public void RemoveUnmask() => SetUnmask();
}
