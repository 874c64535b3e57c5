namespace Engine;

using System.Numerics;

/// <summary>What a tween changes; a node has one tween for each.</summary>
public enum TweenKind : byte
{
    Position,
    Turn,
    Scale,
    Size,
    Alpha,
    Color,
    Volume,
    Call,
}

/// <summary>
/// Moves a value of a node to its end over unscaled time. A new one of the same kind takes over from where it stands.
/// Routines can wait for it.
/// </summary>
public sealed class Tween : IOperation
{
    const int Kinds = 8;

    readonly Node node;
    readonly Channel? channel;
    Action<float>? call;
    readonly float seconds;
    readonly Curve curve;
    readonly Vector4 from,
        to;
    readonly long startFrame;
    double time;
    Action? finished;
    bool isEnabled = true,
        isListed,
        hasEnded;

    public TweenKind Kind { get; }
    public bool IsFinished
    {
        get => hasEnded || !node.Exists();
        private set => hasEnded = value;
    }

    /// <summary>Running; switched off it pauses.</summary>
    public bool Enabled
    {
        get => isEnabled && !IsFinished;
        set
        {
            isEnabled = value;
            if (Enabled)
                List();
        }
    }

    /// <summary>To a local position.</summary>
    public static Tween Move(Node node, Vector2 to, float seconds, Curve? curve = null, float delay = 0)
    {
        // The parent's pivot is where local positions count from; anchors may lie elsewhere.
        var local = node.LocalPosition;
        var target = node.AnchoredPosition + to - new Vector2(local.X, local.Y);
        return new(node, TweenKind.Position, TrackKind.Pos, new(target, 0, 0), seconds, curve, delay);
    }

    public static Tween Turn(Node node, float degrees, float seconds, Curve? curve = null, float delay = 0) =>
        new(node, TweenKind.Turn, TrackKind.Turn, new(degrees), seconds, curve, delay);

    public static Tween Scale(Node node, Vector2 to, float seconds, Curve? curve = null, float delay = 0) =>
        new(node, TweenKind.Scale, TrackKind.Scale, new(to, 0, 0), seconds, curve, delay);

    public static Tween Size(Node node, Vector2 to, float seconds, Curve? curve = null, float delay = 0) =>
        new(node, TweenKind.Size, TrackKind.Size, new(to, 0, 0), seconds, curve, delay);

    /// <summary>The node's group if it has one, else its graphic.</summary>
    public static Tween Fade(Node node, float alpha, float seconds, Curve? curve = null, float delay = 0) =>
        new(node, TweenKind.Alpha, TrackKind.Alpha, new(alpha), seconds, curve, delay);

    /// <summary>Until it cannot be seen any more; then it is hidden.</summary>
    public static Tween FadeAway(Node node, float seconds, float delay = 0) =>
        Fade(node, 0, seconds, delay: delay).OnFinished(() => node.Active = false);

    public static Tween Tint(Node node, Color to, float seconds, Curve? curve = null, float delay = 0) =>
        new(node, TweenKind.Color, TrackKind.Color, new(to.R, to.G, to.B, to.A), seconds, curve, delay);

    /// <summary>Of the node's sound player.</summary>
    public static Tween Volume(Node node, float to, float seconds, Curve? curve = null, float delay = 0) =>
        new(node, TweenKind.Volume, TrackKind.Field, new(to), seconds, curve, delay);

    /// <summary>Calls with 0 to 1.</summary>
    public static Tween Run(Node node, Action<float> call, float seconds, Curve? curve = null, float delay = 0) =>
        new(node, TweenKind.Call, null, Vector4.One, seconds, curve, delay, call);

    /// <summary>The latest tween of a kind, ended or not.</summary>
    public static Tween? Of(Node node, TweenKind kind) => node.tweens?[(int)kind];

    Tween(
        Node node,
        TweenKind kind,
        TrackKind? track,
        Vector4 to,
        float seconds,
        Curve? curve,
        float delay,
        Action<float>? call = null
    )
    {
        this.node = node;
        Kind = kind;
        this.to = to;
        this.seconds = seconds;
        this.curve = curve ?? Curve.Linear;
        this.call = call;
        startFrame = Clock.Frame;
        time = -delay;
        if (!node.Exists())
            return;
        if (track is { } wanted)
            channel = Channel.ForTween(node, wanted);
        if (channel != null)
            from = channel.Read();
        var all = node.tweens ??= new Tween?[Kinds];
        if (all[(int)kind] is { } old)
            old.IsFinished = true;
        all[(int)kind] = this;
        if (seconds > 0)
            List();
        else
        {
            Apply(1);
            IsFinished = true;
        }
    }

    /// <summary>Runs after the end; at once if that is past. A tween that another one replaced calls nobody.</summary>
    public Tween OnFinished(Action action)
    {
        if (IsFinished)
            action();
        else
            finished += action;
        return this;
    }

    public void ClearFinished() => finished = null;

    /// <summary>Ends it where it stands.</summary>
    public void Stop() => IsFinished = true;

    void List()
    {
        if (isListed)
            return;
        isListed = true;
        Animations.Add(this);
    }

    void Apply(float share)
    {
        var value = share >= 1 ? 1 : curve.At(share);
        if (call != null)
        {
            try
            {
                call(value);
            }
            catch (Exception e)
            {
                // Its end still comes in time, for whoever waits for it.
                call = null;
                Log.Error($"tween of {node}", e);
            }
        }
        else if (channel is { IsAlive: true })
            channel.Write(from + (to - from) * value);
    }

    internal bool Step()
    {
        if (!Enabled)
        {
            isListed = false;
            return false;
        }
        if (Clock.Frame == startFrame)
            return true;
        time += Clock.UnscaledDelta;
        if (time < 0)
            return true;
        // Sums of frame times must not cost a frame more.
        var share = (float)((time + 1e-6) / seconds);
        Apply(share);
        if (share < 1)
            return true;
        IsFinished = true;
        if (finished != null)
            Animations.Fire(finished);
        isListed = false;
        return false;
    }
}

public sealed partial class Node
{
    internal Tween?[]? tweens;
}
