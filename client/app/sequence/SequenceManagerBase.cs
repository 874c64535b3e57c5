namespace KITRA.Util.Sequence;

using KITRA.App;
using VemraUtil.Scene;

/// <summary>Runs a scene as steps: leaves the old one, then enters a new one. Their routines live on the scene loader.</summary>
public abstract class SequenceManagerBase<T>
{
    /// <summary>Step number to step class; filled before the first switch.</summary>
    protected Dictionary<int, Type> seqs = [];
    protected internal T scene = default!;
    int prevSeq,
        switches;
    Routine? coSeq;

    /// <summary>The number asked for last.</summary>
    public int CurrentSequence { get; private set; }
    public SequenceBase<T>? CurrentSeqObj { get; private set; }
    public SequenceOptionBase? CurrentSeqOption { get; private set; }

    public virtual void Start(T _scene) => Start(_scene, 0, null);

    public virtual void Start(T _scene, int seq, SequenceOptionBase? _option)
    {
        scene = _scene;
        Execute(seq, _option);
    }

    /// <summary>Ends the running step's routine, which would outlive its scene.</summary>
    public void StopStep() => coSeq?.Stop();

    public virtual void Execute(int seq, SequenceOptionBase? _option)
    {
        CurrentSequence = seq;
        var own = ++switches;
        coSeq?.Stop();
        coSeq = null;
        CurrentSeqObj?.Exit();
        CurrentSeqOption = _option ?? new();
        CurrentSeqOption.prevSeq = prevSeq;
        if (!seqs.TryGetValue(seq, out var type))
            return;
        var step = (SequenceBase<T>)Activator.CreateInstance(type, true)!;
        CurrentSeqObj = step;
        prevSeq = seq;
        step.Init(this, CurrentSeqOption);
        var started = SceneManager.StartCoroutineByInstance(Run(step.Execute(), own));
        // A step may switch to the next one before its first wait; then coSeq already holds the newer routine.
        if (own == switches)
            coSeq = started;
        else
            started.Stop();
    }

    IEnumerator Run(IEnumerator step, int own)
    {
        yield return step;
        // An app can still be closed. Elsewhere the step is all there is.
        if (step.Failure() != null && own == switches && scene is not SceneBase { CanBeClosed: true })
            Rescue.StartOver();
    }
}
