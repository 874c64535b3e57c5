namespace KITRA.SceneTouch.Sequence;

using KITRA.Common.Loading;
using KITRA.Sale;
using KITRA.SceneTouch.ItemEffect;
using KITRA.SceneTouch.ReAction;
using KITRA.SceneTouch.UI;
using KITRA.SceneTouch.UI.ItemMenu;
using KITRA.Tutorial;
using Analytics = KITRA.Util.Ad.Event.Manager;

/// <summary>Waits for the player's action and reports it.</summary>
public sealed class MainSequence : TouchSequenceBase
{
    public override IEnumerator Execute()
    {
        var isLesson = SceneTouch.IsPlayingProlpgueTutorial();
        if (isLesson)
            yield return TouchSystem.PlayTutorial();
        yield return OfferSales();
        Invite(isLesson);
        TouchManager.BeginTurn();

        InputAllInfo info;
        while (!(info = TouchSystem.CheckTouchCharacter()).isInput)
        {
            if (APIManager.IsRefused)
            {
                scene.EndSceneCommand();
                yield break;
            }
            yield return null;
        }

        Screen.HideHint();
        if (info.inputType == InputType.SHAKE)
            Screen.ShakeRoom();
        yield return Report(info, isLesson && TouchSystem.RimitActionCount == 1);
        if (APIManager.IsRefused)
        {
            scene.EndSceneCommand();
            yield break;
        }
        if (isLesson)
            TouchSystem.PlayAfterTutorial();
        Next(SequenceType.REACTION);
    }

    static IEnumerator OfferSales()
    {
        var sales = SceneTouch.Option.guerillaSales;
        if (sales.Length == 0 || !TutorialManager.IsTutorial(TutorialType.Quest, TutorialStep.End))
            yield break;
        SceneTouch.Option.ResetGuerillaSales();
        yield return GuerillaSaleController.Execute(sales);
        Screen.UpdateViews();
    }

    static void Invite(bool isLesson)
    {
        // The raised hand may lie under the button, which is locked meanwhile anyway.
        Screen.SetActiveUI(TouchUINumber.IGNORE_BUTTON, !TouchSystem.IsEnableHighTouch);
        if (TouchSystem.IsEnableHighTouch)
        {
            TouchSystem.Character?.PlayHighTouchFx();
            Screen.ShowHint("SKINSHIP_HINT_HIGH_FIVE");
            return;
        }
        if (!isLesson)
        {
            SetMenusUsable(true);
            Screen.ShowHint("SKINSHIP_HINT");
        }
        TouchSystem.Character?.ResetReaction();
    }

    /// <summary>Only a gift waits for the server, which may answer it with a present.</summary>
    static IEnumerator Report(InputAllInfo info, bool endsLesson)
    {
        APIManager.TouchSuggestionInput(
            SceneTouch.SuggestionID,
            (int)info.inputType,
            (int)info.touchedCharaPartType,
            info.itemID,
            ReActionSystem.GetFacialPath(info),
            ReActionSystem.GetRelationPoint(info),
            endsLesson
        );
        if (info.inputType != InputType.USE_ITEM)
            yield break;
        LoadingManager.SetSimpleLoading(true);
        yield return APIManager.LastSuggestionTouchOpe;
        LoadingManager.SetSimpleLoading(false);
        if (APIManager.IsRefused)
            ItemMenu.TakeBackUse();
    }
}

/// <summary>The character answers the action.</summary>
public sealed class ReactionSequence : TouchSequenceBase
{
    public override IEnumerator Execute()
    {
        TouchSystem.Character?.StopHighTouchFx();
        SetMenusUsable(false);
        yield return Wait.Until(ItemEffectCreator.IsFinishSpecialItemEffect);
        TouchSystem.ActionCharacter();
        yield return Talk();
        TouchSystem.HighTouchColliderControl();
        if (TouchSystem.IsReturnPresent)
            Next(SequenceType.RETURN_PRESENT);
        else if (TouchSystem.IsRestActionCount())
            Next(SequenceType.MAIN);
        else
            yield return AfterLastAction();
    }

    IEnumerator AfterLastAction()
    {
        yield return APIManager.WaitLastSuggestionTouch();
        if (APIManager.IsRefused)
        {
            scene.EndSceneCommand();
            yield break;
        }
        CardGetEventTracking();
        Next(TouchSystem.IsCreateReturnPresent() ? SequenceType.RETURN_PRESENT : SequenceType.END_REACTION);
    }

    static void CardGetEventTracking()
    {
        if (ResponseCache.SuggestionTouch?.suggestion_result.last_present.card_result.card_id is > 0 and var cardId)
            Analytics.GetCard(cardId);
    }
}

/// <summary>The character hands a present over.</summary>
public sealed class ReturnPresentSequence : TouchSequenceBase
{
    public override IEnumerator Execute()
    {
        LoadingManager.SetSimpleLoading(true);
        yield return TouchSystem.CreateReturnPresent();
        LoadingManager.SetSimpleLoading(false);
        yield return Talk();
        yield return Screen.PlayOpenPresentAnimation();
        Screen.UpdateViews();
        yield return Wait.Until(TouchSystem.IsNextAction);
        yield return Screen.ReleaseReturnPresent();

        // A present for the last action may be followed by the one for the whole visit.
        var isOver = !TouchSystem.IsRestActionCount();
        if (isOver && TouchSystem.IsReturnPresent && TouchSystem.IsCreateReturnPresent())
        {
            TouchSystem.IsReturnPresent = false;
            Next(SequenceType.RETURN_PRESENT);
            yield break;
        }
        TouchSystem.InitReturnPresentInfo();
        Next(isOver ? SequenceType.END_REACTION : SequenceType.MAIN);
    }
}
