namespace KITRA.SceneGacha.Sequence;

using KITRA.App;
using KITRA.Common.Loading;
using KITRA.Tutorial;
using KITRA.Util.Sequence;

/// <summary>A step that guides the first draw, below a shade with one hole.</summary>
public abstract class GachaTutorialSequence : SequenceBase<SceneGacha>
{
    /// <summary>Without it a newcomer would not find on.</summary>
    public override IEnumerator Execute() => Rescue.NeedItself(Guide());

    protected abstract IEnumerator Guide();

    public override void Exit()
    {
        TutorialManager.RemoveAll();
    }

    /// <summary>All is dark; words will stand at the board's own place for them.</summary>
    protected void CreateGuide()
    {
        Lesson.Light();
        TutorialManager.CreateMessage(null)?.StandOn(scene.gachaTop.GachaView.lessonPlace);
    }
}

/// <summary>Explains the board and lets only the ten letters be opened.</summary>
public sealed class GachaTutorialMainSequence : GachaTutorialSequence
{
    // The button lies at the screen's lower edge: the arrow is lifted to stay in view.
    const float ArrowLift = 56;

    protected override IEnumerator Guide()
    {
        scene.gachaTop.EnabledTapblocker = true;
        yield return Wait.Until(() => scene.IsIntroFinished);
        LoadingManager.SetSimpleLoading(false);
        yield return Wait.Frames(2);
        CreateGuide();
        scene.gachaTop.EnabledTapblocker = false;
        Lesson.PointAt(scene.gachaTop.GachaView.tenButton.RectTransTutorialUnmask, ArrowDir.TopRight, new(0, ArrowLift));
        yield return Lesson.Show(null, "TUTORIAL_MESSAGE_23_12_11");
    }
}

/// <summary>Shows the first results and leads home.</summary>
public sealed class GachaTutorialResultSequence : GachaTutorialSequence
{
    protected override IEnumerator Guide()
    {
        using (new Hold(Off.Taps))
            yield return scene.resultTop.Enter();
        yield return Wait.While(() => scene.resultTop.IsRead);
        // Header and shade come while the results go: the bare board would only flash up.
        scene.header.HeaderIn();
        CreateGuide();
        yield return Wait.While(() => scene.resultTop.IsOpen);
        yield return Lesson.Say(null, "TUTORIAL_MESSAGE_23_13_0", "TUTORIAL_MESSAGE_23_13_1");
        Lesson.PointAt(scene.header.ButtonHome.Node, ArrowDir.TopRight);
        var isLeaving = false;
        scene.header.onHomeTutorial = () => isLeaving = true;
        yield return Wait.Until(() => isLeaving);
        TutorialManager.SetTutorialStep(TutorialType.Prologue, TutorialStep.Home3, true);
        TutorialManager.RemoveAll();
    }
}
