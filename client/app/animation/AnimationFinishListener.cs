namespace VemraUtil.Animation;

/// <summary>Routines wait on it until the clip has ended, or what plays it has gone.</summary>
public sealed class Operation(ClipPlayer? animation, Action? action) : IOperation
{
    bool bFinished;

    public bool IsFinished => bFinished || !animation.Exists();

    /// <summary>Another clip took its place, so what was to follow its end does not come.</summary>
    public bool IsAbandoned { get; private set; }

    internal void OnAnimationFinished()
    {
        if (bFinished)
            return;
        bFinished = true;
        action?.Invoke();
    }

    internal void Abandon() => IsAbandoned = !bFinished;
}

/// <summary>Watches a clip player and tells when its clip ends.</summary>
public class AnimationFinishListener : BehaviourBase
{
    public ClipPlayer? cachedAnm;
    readonly Listeners onFinished = new();
    Operation? latest;
    bool bPlay;

    protected override void OnCreate() => cachedAnm ??= Node.Get<ClipPlayer>();

    protected override void OnFrame()
    {
        if (!cachedAnm.Exists())
            return;
        if (bPlay && !cachedAnm.IsPlaying)
        {
            bPlay = false;
            onFinished.Invoke();
        }
        else if (!bPlay && cachedAnm.IsPlaying)
            bPlay = true;
    }

    /// <summary>Stays until the next clip is played through this component.</summary>
    public void AddEventListener(Action action) => onFinished.Add(action);

    public bool IsPlaying => cachedAnm.Exists() && cachedAnm.IsPlaying;

    /// <summary>Plays a clip; with nothing to play the operation has ended at once, and nobody waits for ever.</summary>
    protected Operation Start(string name, Action? action, bool isImmediate, float speed)
    {
        var operation = new Operation(cachedAnm, action);
        var state = cachedAnm.Exists() ? cachedAnm[name] : null;
        if (isImmediate && state != null)
            ShowEnd(state);
        else if (IsActive && state != null && name != "")
        {
            onFinished.Clear();
            latest?.Abandon();
            latest = operation;
            onFinished.Add(operation.OnAnimationFinished);
            state.Speed = speed;
            cachedAnm!.Stop();
            // One that was shown at its end would still stand there.
            state.Time = 0;
            cachedAnm.Play(name);
            // Seen as playing from now on, so that even a clip of one frame is seen to end.
            bPlay = cachedAnm.IsPlaying;
            if (bPlay)
                return operation;
        }
        operation.OnAnimationFinished();
        return operation;
    }

    protected static void ShowEnd(ClipState state)
    {
        state.Time = state.Length;
        state.Sample();
    }
}

/// <summary>Plays any named clip.</summary>
public class AnimationBase : AnimationFinishListener
{
    public Operation Play(string name, Action? action = null, bool isImmediate = false) =>
        Start(name, action, isImmediate && IsActive, 1);

    /// <summary>Shows the clip's last frame.</summary>
    public void Skip(string name)
    {
        if (cachedAnm.Exists() && cachedAnm[name] is { } state)
            ShowEnd(state);
    }
}
