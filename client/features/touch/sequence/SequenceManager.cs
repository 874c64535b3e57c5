namespace KITRA.SceneTouch.Sequence;

using KITRA.Common.Loading;
using KITRA.SceneTouch.UI;
using KITRA.Util.Sequence;

/// <summary>The steps of a visit.</summary>
public enum SequenceType
{
    BEGIN,
    INTRO,
    INTRO_SKIP,
    MAIN,
    REACTION,
    RETURN_PRESENT,
    RESULT,
    END_REACTION,
    END,
    INVALID,
}

/// <summary>Runs a visit from its loading to its end.</summary>
public sealed class SequenceManager : SequenceManagerBase<SceneTouch>
{
    public override void Start(SceneTouch _scene)
    {
        seqs = new()
        {
            [(int)SequenceType.BEGIN] = typeof(BeginSequence),
            [(int)SequenceType.INTRO] = typeof(IntroSequence),
            [(int)SequenceType.INTRO_SKIP] = typeof(IntroSkipSequence),
            [(int)SequenceType.MAIN] = typeof(MainSequence),
            [(int)SequenceType.REACTION] = typeof(ReactionSequence),
            [(int)SequenceType.RETURN_PRESENT] = typeof(ReturnPresentSequence),
            [(int)SequenceType.RESULT] = typeof(ResultSequence),
            [(int)SequenceType.END_REACTION] = typeof(EndReactionSequence),
            [(int)SequenceType.END] = typeof(EndSequence),
        };
        Start(_scene, (int)SequenceType.BEGIN, null);
    }
}

/// <summary>What the steps of a visit share.</summary>
public abstract class TouchSequenceBase : SequenceBase<SceneTouch>
{
    protected static TouchUI Screen => TouchUI.Instance!;

    public override void Exit() { }

    protected void Next(SequenceType step) => NextSeq((int)step, option);

    protected static void SetMenusUsable(bool usable)
    {
        Screen.SetItemMenuInteractable(usable, true);
        Screen.SetIgnoreButtonInteractable(usable, true);
    }

    protected static void SetMenusShown(bool shown)
    {
        Screen.SetActiveUI(TouchUINumber.ITEM_MENU, shown);
        Screen.SetActiveUI(TouchUINumber.IGNORE_BUTTON, shown);
        Screen.SetActiveUI(TouchUINumber.RIMIT_COUNT, shown);
    }

    protected static void SetCaption(string key) => LoadingManager.SetProgressText(LocalizeManager.Get(key));

    /// <summary>The character says what is queued, and the player taps it away.</summary>
    protected static IEnumerator Talk()
    {
        if (!Screen.HasMessage)
            yield break;
        yield return Screen.PlayFadeInMessageBox();
        yield return Screen.DrawMessageProc(TouchSystem.GetMsgBeginEvents());
        yield return Wait.Until(TouchSystem.IsNextAction);
        yield return Screen.PlayFadeOutMessageBox();
    }
}
