namespace KITRA.Common;

/// <summary>Lets the layers of a place slide against each other: slowly by themselves, and a little with the pointer.</summary>
public sealed class Parallax : Component
{
    /// <summary>From the farthest to the nearest; the last moves the whole way.</summary>
    public List<Node> layers = [];

    /// <summary>Units that the nearest layer moves to each side.</summary>
    public float reach = 16;
    public float seconds = 48;
    float lean;

    protected override void OnFrame()
    {
        var pointer = Math.Clamp(Input.Pointer.X / Screen.Width * 2 - 1, -1, 1);
        lean += (pointer - lean) * Math.Min(1, Clock.Delta * 2);
        var way = reach * (.5f * MathF.Sin((float)(Clock.Time / seconds % 1) * MathF.Tau) - .5f * lean);
        for (var i = 0; i < layers.Count; i++)
            layers[i].Shift = new(way * (i + 1) / layers.Count, 0);
    }
}
