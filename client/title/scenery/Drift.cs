namespace KITRA.SceneTitle;

/// <summary>Carries fog and clouds sideways; what has left on one side comes back on the other.</summary>
public sealed class Drift : Component
{
    /// <summary>Units a second, to the right.</summary>
    public float speed = 8;

    /// <summary>Units until it starts over, counted around its place in the template.</summary>
    public float range = 2000;

    protected override void OnFrame()
    {
        var way = (float)((Node.AnchoredPosition.X + range / 2 + Clock.Time * speed) % range);
        if (way < 0)
            way += range;
        Node.Shift = new(way - range / 2 - Node.AnchoredPosition.X, 0);
    }
}
