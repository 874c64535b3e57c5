namespace KITRA.SceneTouch.Sequence;

using KITRA.Common.Loading;
using KITRA.Relation;
using KITRA.Tutorial;
using VemraUtil.Scene;

/// <summary>The character's closing words.</summary>
public sealed class EndReactionSequence : TouchSequenceBase
{
    public override IEnumerator Execute()
    {
        TouchSystem.SetEndReactionWordAndMotion();
        yield return Talk();
        Next(SequenceType.RESULT);
    }
}

/// <summary>Shows the bond that was gained.</summary>
public sealed class ResultSequence : TouchSequenceBase
{
    public override IEnumerator Execute()
    {
        TouchSystem.CheckMinusTotalRelationPoint();
        TouchSystem.AddBondParams();
        var before = TouchSystem.Character?.RelationInfo ?? default;
        RelationInfoUI.Create(
            SceneTouch.CharaID,
            TouchSystem.TotalRelationPoint,
            before.relationGaugeValue,
            before.relationLevel
        );
        if (SceneTouch.IsPlayingProlpgueTutorial() && RelationInfoUI.Instance is { } toast)
        {
            var isExplained = false;
            toast.extraRoutines.Add(() => TutorialCommand(toast));
            toast.endExtraRoutinesAction = () => isExplained = true;
            // A toast that drops the gain never runs its end action.
            yield return Wait.Until(() => isExplained || !toast.Exists());
        }
        Next(SequenceType.END);
    }

    static IEnumerator TutorialCommand(RelationInfoUI toast)
    {
        Lesson.PointAt(toast.IconBaseRect, ArrowDir.TopRight);
        yield return Lesson.Say(Message.Position.Bottom, "TUTORIAL_MESSAGE_23_18_3_*");
        TutorialManager.RemoveAll();
    }
}

/// <summary>Leaves under a picture of the screen, which the next scene takes down.</summary>
public sealed class EndSequence : TouchSequenceBase
{
    const int LoadingSteps = 2;

    public override IEnumerator Execute()
    {
        if (SceneTouch.IsPlayingProlpgueTutorial())
        {
            // A visit that ends early leaves its lesson's guides behind, and its step unsent.
            TutorialManager.RemoveAll();
            TutorialManager.SetTutorialStep(TutorialType.Prologue, TutorialStep.CardStory, APIManager.IsRefused);
        }
        LoadingManager.SetProgressCurrent(0);
        LoadingManager.SetProgressMax(LoadingSteps);
        SetCaption("LOADING_TEXT_TOUCH_CARDGET");
        yield return LoadingManager.SetScreenCaptureLoading(true);

        LoadingManager.AddProgressCount();
        SetCaption("LOADING_TEXT_TOUCH_SCENE");
        SceneTouch.LoadNextScene();
        yield return Wait.While(static () => SceneManager.IsLoading);
        SceneManager.SetCamera();
        LoadingManager.AddProgressCount();
    }
}
