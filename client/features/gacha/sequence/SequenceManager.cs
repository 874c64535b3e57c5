namespace KITRA.SceneGacha.Sequence;

using KITRA.Network.Response;
using KITRA.Util.Sequence;

/// <summary>The steps of the fortune app.</summary>
public enum Sequence
{
    Setting,
    Main,
    Direction,
    Result,
    TutorialMain,
    TutorialResult,
    Invalid,
}

/// <summary>The board on which the menu is built anew; at first it is the one that the app opens on.</summary>
public sealed class OptionSetting(int gachaId) : SequenceOptionBase
{
    public readonly int gachaId = gachaId;
}

/// <summary>What the presentation shows: the result, and the board with its place in the list. isVirtual: it is paid in tokens.</summary>
public sealed class OptionDirection(int gachaId, int gachaIndex, GachaResult response, bool isVirtual) : SequenceOptionBase
{
    public readonly int gachaId = gachaId,
        gachaIndex = gachaIndex;
    public readonly GachaResult response = response;
    public readonly bool isVirtual = isVirtual;
}

/// <summary>Leads from the page through the presentation to the results and back.</summary>
public sealed class SequenceManager : SequenceManagerBase<SceneGacha>
{
    /// <summary>The tutorial's steps exist only if the app was opened for the first draw.</summary>
    public bool HasTutorial => seqs.ContainsKey((int)Sequence.TutorialResult);

    public override void Start(SceneGacha _scene)
    {
        seqs[(int)Sequence.Setting] = typeof(GachaSettingSequence);
        seqs[(int)Sequence.Main] = typeof(GachaMainSequence);
        seqs[(int)Sequence.Direction] = typeof(GachaDirectionSequence);
        seqs[(int)Sequence.Result] = typeof(GachaResultSequence);
        if (SceneGacha.IsTutorial)
        {
            seqs[(int)Sequence.TutorialMain] = typeof(GachaTutorialMainSequence);
            seqs[(int)Sequence.TutorialResult] = typeof(GachaTutorialResultSequence);
        }
        base.Start(_scene);
    }

    /// <summary>Ends the running step, whose routine would outlive the scene. The main step has none, and its Exit would hide the next screen's launcher.</summary>
    public void Stop()
    {
        if (CurrentSequence != (int)Sequence.Main)
            Execute((int)Sequence.Invalid, null);
    }
}
