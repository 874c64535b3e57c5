namespace KITRA.ScenePhone.Sequence;

using KITRA.Util.Sequence;

/// <summary>The steps of the phone app.</summary>
public enum Sequence
{
    Top,
    CallList,
    Calling,
    Invalid,
}

/// <summary>Runs the phone's steps and notes the present one for a restore.</summary>
public sealed class SequenceManager : SequenceManagerBase<ScenePhone>
{
    public SequenceManager() =>
        seqs = new()
        {
            [(int)Sequence.Top] = typeof(SequenceTop),
            [(int)Sequence.CallList] = typeof(SequenceCallList),
            [(int)Sequence.Calling] = typeof(SequenceCalling),
        };

    public override void Execute(int seq, SequenceOptionBase? _option)
    {
        scene.state.seq = seq;
        scene.state.sequenceOption = _option;
        base.Execute(seq, _option);
    }
}
