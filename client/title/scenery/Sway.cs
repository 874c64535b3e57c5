namespace KITRA.SceneTitle;

/// <summary>Rocks what hangs or floats about its pivot. Neighbours never move as one.</summary>
public sealed class Sway : Component
{
    /// <summary>Degrees to each side.</summary>
    public float turn = 2;

    /// <summary>Units up and down.</summary>
    public float rise;
    public float seconds = 5;
    float phase;

    protected override void OnCreate() => phase = Node.AnchoredPosition.X * .013f;

    protected override void OnFrame()
    {
        var t = (float)(Clock.Time / seconds % 1024) * MathF.Tau + phase;
        Node.Rotation = turn * MathF.Sin(t);
        if (rise != 0)
            Node.Shift = new(0, rise * MathF.Sin(t * .5f + 1));
    }
}
