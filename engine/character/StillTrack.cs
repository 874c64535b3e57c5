namespace Engine;

/// <summary>A clip that plays, waits or has ended on a track of an <see cref="AnimatedStill"/>.</summary>
public sealed class StillTrack
{
    internal readonly StillClip Clip;
    internal StillTrack? Next;

    /// <summary>Seconds after which the queued one takes over; 0 means when this one has been played once.</summary>
    internal float NextAt;

    internal StillTrack(StillClip clip, bool loop)
    {
        Clip = clip;
        Loop = loop;
    }

    public string Name => Clip.Name;
    public bool Loop { get; set; }
    public float Length => Clip.Length;
    public float Time { get; internal set; }

    /// <summary>Seconds in which it comes out of the clip before; counts from its first frame.</summary>
    public float MixTime { get; set; } = .28f;

    /// <summary>Played through at least once.</summary>
    public bool IsComplete { get; private set; }

    /// <summary>Raised each time it has been played through.</summary>
    public event Action<StillTrack>? Completed;

    internal void Advance(float seconds)
    {
        var before = Time;
        Time += seconds;
        if (IsComplete && !Loop || (int)(Time / Length) == (int)(before / Length))
            return;
        IsComplete = true;
        Completed?.Invoke(this);
    }
}
