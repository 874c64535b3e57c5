namespace KITRA.ScenePhone.Sequence;

using KITRA.Util.Sequence;

/// <summary>Which call of the history is returned.</summary>
public sealed class OptionCalling : SequenceOptionBase
{
    public int charaNo;
    public string scenarioCode = "";
}

/// <summary>Plays a call of the history, then goes back.</summary>
public sealed class SequenceCalling : SequenceBase<ScenePhone>
{
    public override IEnumerator Execute()
    {
        if (option is OptionCalling { scenarioCode: not "" } call)
            yield return scene.PlayCall(call.charaNo, call.scenarioCode);
        NextSeq(option.prevSeq);
    }

    public override void Exit() => SetTouchEnable(false);
}
