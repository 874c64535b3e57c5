namespace Engine;

using System.Numerics;

/// <summary>How a control's face sinks under a finger, springs back and shakes when it refuses. Its rectangle stays.</summary>
sealed class PressMotion
{
    const float DownTime = .08f,
        UpTime = .22f,
        ShakeTime = .24f,
        PressedScale = .97f,
        Sink = 3,
        ShakeWidth = 4;

    static readonly List<PressMotion> running = [];

    readonly Node node;
    float time,
        from,
        depth;
    bool down,
        shakes,
        sinks;

    PressMotion(Node node) => this.node = node;

    /// <summary>Size of the face, and how far it stands beside its place.</summary>
    public float Scale => 1 - (1 - PressedScale) * depth;
    public Vector2 Shift { get; private set; }

    /// <summary>What lies on the face sinks with it where the pressed picture does.</summary>
    public Vector2 ContentShift => sinks ? new(0, -Sink * depth) : default;

    /// <param name="sinks">The pressed picture's face lies lower, so its label must follow.</param>
    public static void Press(Node node, bool down, bool sinks)
    {
        if (node.press == null && !down)
            return;
        var motion = Of(node);
        motion.down = down;
        motion.sinks = sinks;
        motion.from = motion.depth;
        motion.time = 0;
        motion.shakes = false;
    }

    public static void Shake(Node node)
    {
        var motion = Of(node);
        motion.shakes = true;
        motion.time = 0;
    }

    /// <summary>Puts the face back at once, as for a control that is hidden.</summary>
    public static void Stop(Node node)
    {
        if (node.press == null)
            return;
        running.Remove(node.press);
        node.press = null;
        node.Invalidate(false);
    }

    static PressMotion Of(Node node)
    {
        var motion = node.press ??= new(node);
        if (!running.Contains(motion))
            running.Add(motion);
        return motion;
    }

    public static void Update()
    {
        for (var i = running.Count - 1; i >= 0; i--)
            if (!running[i].Step())
                running.RemoveAt(i);
    }

    bool Step()
    {
        if (!node.Exists())
            return false;
        time += Clock.UnscaledDelta;
        var length =
            shakes ? ShakeTime
            : down ? DownTime
            : UpTime;
        var t = Math.Min(time / length, 1);
        if (shakes)
            Shift = new(MathF.Sin(t * MathF.PI * 4) * ShakeWidth * (1 - t), 0);
        else
            depth = from + ((down ? 1 : 0) - from) * (down ? Curve.Out : Curve.Spring).At(t);
        node.Invalidate(false);
        if (t < 1)
            return true;
        Shift = default;
        if (!down)
            node.press = null;
        return false;
    }

    public static void Reset() => running.Clear();
}
