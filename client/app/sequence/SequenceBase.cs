namespace KITRA.Util.Sequence;

using VemraUtil;

/// <summary>What one step hands to the next.</summary>
public class SequenceOptionBase
{
    /// <summary>Number of the step that ran before.</summary>
    public int prevSeq;
}

/// <summary>One step of a scene: a fresh object each time it is entered.</summary>
public abstract class SequenceBase<T>
{
    protected internal SequenceManagerBase<T> manager = null!;
    protected internal SequenceOptionBase option = null!;
    protected internal T scene = default!;

    public virtual void Init(SequenceManagerBase<T> mng, SequenceOptionBase _option)
    {
        manager = mng;
        option = _option;
        scene = mng.scene;
    }

    public abstract IEnumerator Execute();

    /// <summary>When the machine leaves the step.</summary>
    public abstract void Exit();

    /// <summary>Moves on; the caller's own routine ends at its next wait.</summary>
    protected void NextSeq(int sequence, SequenceOptionBase? option = null) => manager.Execute(sequence, option);

    protected static void SetTouchEnable(bool flag) => EventSystemInstance.Enabled = flag;
}
