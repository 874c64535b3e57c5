namespace Engine;

/// <summary>Plays clips on its node and those below, one at a time. Routines can wait for it: it is finished while nothing plays.</summary>
public sealed class ClipPlayer : Component, IOperation
{
    [Field]
    internal ClipSet clips = ClipSet.Empty;

    [Field]
    internal string auto = "";

    [Field]
    internal bool unscaled;
    ClipState?[] states = [];
    long startFrame;

    /// <summary>The clip that plays.</summary>
    public ClipState? Current { get; private set; }
    public bool IsPlaying => Current != null;
    bool IOperation.IsFinished => Current == null;

    public IReadOnlyList<Clip> Clips => clips.All;

    /// <summary>The clip that starts when the node is shown; empty for none.</summary>
    public string Auto
    {
        get => auto;
        set => auto = value;
    }

    /// <summary>Ignores the time scale.</summary>
    public bool Unscaled
    {
        get => unscaled;
        set => unscaled = value;
    }

    public ClipState? this[string name] => StateAt(clips.IndexOf(name));
    public ClipState? this[int index] => StateAt(index);

    /// <summary>Adds a clip, or replaces the one of its name.</summary>
    public void Add(Clip clip)
    {
        Stop();
        clips = new(
            clips.IndexOf(clip.Name) >= 0 ? clips.All.Select(c => c.Name == clip.Name ? clip : c) : clips.All.Append(clip)
        );
        states = [];
    }

    /// <summary>
    /// Starts a clip, the first if none is named, at its present time; a running one goes on. If there is none, or the
    /// player is hidden or disabled, nothing plays and whoever waits for the answer goes on at once.
    /// </summary>
    public IOperation Play(string? name = null)
    {
        if (StateAt(clips.IndexOf(name)) is { } state)
        {
            Switch(state, true);
            if (Current == state)
                return this;
        }
        else if (this.Exists())
            Log.Once($"{Node.Origin} has no clip {name}");
        return Routine.Empty;
    }

    public bool IsPlayingClip(string name) => Current?.Name == name;

    public void Stop()
    {
        Current?.Rewind();
        Current = null;
    }

    /// <summary>Shows the pose of the running clip, else of the first, at the time that code has set.</summary>
    public void Sample() => (Current ?? StateAt(0))?.Sample();

    internal void Switch(ClipState state, bool on)
    {
        if (!on)
        {
            if (Current == state)
                Current = null;
            return;
        }
        if (Current == state || !this.Exists() || !enabled || !Node.ActiveInTree)
            return;
        Current?.Rewind();
        Current = state;
        startFrame = Clock.Frame;
        state.Refresh();
        state.Sample();
        Animations.Add(this);
    }

    ClipState? StateAt(int index)
    {
        if ((uint)index >= (uint)clips.All.Length)
            return null;
        if (states.Length != clips.All.Length)
            states = new ClipState?[clips.All.Length];
        return states[index] ??= new(this, clips.All[index]);
    }

    /// <summary>One frame's step; false once nothing plays.</summary>
    internal bool Step()
    {
        if (Current is not { } state)
            return false;
        // The frame in which it starts shows the first pose.
        var ended =
            Clock.Frame > startFrame && !Veils.Covers(Node) && state.Advance(unscaled ? Clock.UnscaledDelta : Clock.Delta);
        state.Sample();
        if (ended && Current == state)
            Stop();
        return Current != null;
    }

    protected internal override void OnEnable()
    {
        if (auto.Length > 0 && Current == null)
            Play(auto);
    }

    protected internal override void OnDisable() => Stop();
}
