namespace Engine;

using System.Numerics;

/// <summary>A state: the clip that it plays, and the state that follows.</summary>
public sealed class MachineState
{
    public string name = "",
        clip = "",
        next = "";

    /// <summary>Of states with one name that of the machine's set counts.</summary>
    public string set = "";
    public float speed = 1;
}

/// <summary>Plays the clips of states; a state without a next one stays in its last pose. Starts in the first when shown.</summary>
public sealed class StateMachine : Component
{
    [Field]
    internal ClipSet clips = ClipSet.Empty;

    [Field]
    internal List<MachineState> state = [];

    [Field]
    internal bool unscaled;

    [Field]
    internal string set = "";

    [Field]
    internal float speed = 1;
    readonly Dictionary<string, bool> flags = [];
    MachineState? current;
    ClipState? clip;
    Vector4[]? fadeFrom;
    float fadeTime,
        fadeLength;
    long startFrame;
    bool atEnd;

    public string Current => current?.name ?? "";
    public int CurrentId => IdOf(Current);

    /// <summary>Share of the state's clip that has passed; 1 at the end, more in later rounds of a loop.</summary>
    public float NormalizedTime => atEnd || clip == null ? 1 : clip.Rounds + clip.NormalizedTime;

    /// <summary>0 stops it.</summary>
    public float Speed
    {
        get => speed;
        set => speed = value;
    }

    /// <summary>The set of states in use; another one starts it anew.</summary>
    public string Set
    {
        get => set;
        set
        {
            if (set == value)
                return;
            set = value;
            if (IsOn)
                Restart();
        }
    }

    /// <summary>A number for a state's name, the same in every run.</summary>
    public static int IdOf(string name)
    {
        var id = 2166136261u;
        foreach (var letter in name)
            id = (id ^ letter) * 16777619;
        return (int)id;
    }

    /// <summary>Plays a state from a share of its time; without one a running state goes on.</summary>
    public void Play(string name, float? from = null) => Enter(Find(name), name, from, 0);

    public void Play(int id, float? from = null) =>
        Enter(state.Find(s => IdOf(s.name) == id) is { } one ? Find(one.name) : null, id.ToString(), from, 0);

    /// <summary>Goes over from the present pose in so many seconds.</summary>
    public void CrossFade(string name, float seconds, float from = 0) => Enter(Find(name), name, from, seconds);

    public bool GetFlag(string name) => flags.GetValueOrDefault(name);

    /// <summary>A flag that is named like a state leads into it.</summary>
    public void SetFlag(string name, bool on)
    {
        flags[name] = on;
        if (on && (Find(name) ?? Find(name + " 0")) is { } wanted && wanted != current)
            Enter(wanted, name, 0, 0);
    }

    MachineState? Find(string name) =>
        state.Find(s => s.name == name && s.set == set) ?? state.Find(s => s.name == name && s.set == "");

    void Enter(MachineState? next, string name, float? from, float fade)
    {
        if (next == null)
        {
            Log.Once($"{Node.Origin} has no state {name}");
            return;
        }
        if (!this.Exists() || !enabled || !Node.ActiveInTree || (next == current && from == null && !atEnd))
            return;
        var index = clips.IndexOf(next.clip);
        var all = index >= 0 ? clips : Node.Get<ClipPlayer>()?.clips ?? clips;
        index = all.IndexOf(next.clip);
        if (index < 0 && next.clip.Length > 0)
            Log.Once($"{Node.Origin} has no clip {next.clip}");
        current = next;
        atEnd = index < 0;
        startFrame = Clock.Frame;
        clip = index < 0 ? null : new(this, all.All[index]) { Speed = next.speed };
        if (clip == null)
            return;
        fadeFrom = fade > 0 ? clip.Pose() : null;
        fadeTime = 0;
        fadeLength = fade;
        clip.NormalizedTime = from ?? 0;
        clip.Apply(0, fadeFrom);
        if (fadeFrom == null)
            clip.Sample();
        Animations.Add(this);
    }

    /// <summary>One frame's step; false once it stands in a last pose.</summary>
    internal bool Step()
    {
        if (clip == null || atEnd)
            return false;
        if (Clock.Frame > startFrame && !Veils.Covers(Node))
        {
            var seconds = (unscaled ? Clock.UnscaledDelta : Clock.Delta) * speed;
            fadeTime += seconds;
            atEnd = clip.Advance(seconds);
        }
        if (fadeFrom != null && fadeTime >= fadeLength)
            fadeFrom = null;
        clip.Apply(fadeFrom != null ? fadeTime / fadeLength : 1, fadeFrom);
        if (atEnd && current!.next.Length > 0)
            Enter(Find(current.next), current.next, 0, 0);
        return !atEnd;
    }

    void Restart()
    {
        current = null;
        clip = null;
        atEnd = false;
        if (state.Count > 0)
            Play(state[0].name, 0);
    }

    protected internal override void OnEnable() => Restart();

    protected internal override void OnDisable()
    {
        current = null;
        clip = null;
        atEnd = false;
    }
}
