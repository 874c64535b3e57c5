namespace KITRA.SceneQuest.UI;

using KITRA.SceneHome.UI.NoticeWid;
using KITRA.SceneQuest.SupportItemInfo;
using KITRA.Tutorial;
using static KITRA.Tutorial.ArrowDir;
using Position = KITRA.Tutorial.Message.Position;

// The guided tours of the dialog.
public sealed partial class BattlePrepareModalSetting
{
    const float CardReadingSeconds = 1;
    const float TemperMarksSeconds = 2;
    const float AboveStickDialogButtons = 90;

    void StartTutorial(BattlePrepareModalUI dialog, int partID)
    {
        var isMainQuest = MapId.OfPart(partID).IsMain;
        var temperLesson = isMainQuest ? TutorialType.BattleSin : TutorialType.BattleType;
        // Either gives the same lesson.
        var knowsTempers =
            !TutorialManager.IsTutorial(TutorialType.BattleSin, TutorialStep.Start)
            || !TutorialManager.IsTutorial(TutorialType.BattleType, TutorialStep.Start);
        var tour =
            PrepareTutorials.IsFirstTour ? Tutorial23_16(dialog)
            : PrepareTutorials.IsStickTour ? Tutorial23_21(dialog)
            : PrepareTutorials.IsSkipLesson ? Tutorial27_3_0(dialog)
            : dialog.SkipButton is { } skipButton
            && QuestClearDataManager.GetPartClearInfo(partID) is { is_clear: 1 }
            && TutorialManager.IsTutorial(TutorialType.BattleSkip, TutorialStep.Start)
                ? IntroduceSkip(dialog, skipButton)
            : dialog.BattleType > 0 && !knowsTempers ? Tutorial_BattleType(dialog, temperLesson)
            : null;
        if (tour == null)
            return;
        dialog.IsInTutorial = true;
        dialog.StartRoutine(tour);
    }

    /// <summary>The first duel: what stands where.</summary>
    static IEnumerator Tutorial23_16(BattlePrepareModalUI dialog)
    {
        dialog.SetAllInteractableButton(false);
        dialog.SetInteractableMemoryCard(false);
        NoticeWidManager.EnableNoticeToast = false;
        var guide = new TourGuide();
        IEnumerator Say(int line, Position? position = null) => guide.Say($"TUTORIAL_MESSAGE_23_16_{line}", position);
        IEnumerator Explain(int line, Node? target, ArrowDir dir, Position? position = null)
        {
            guide.PointAt(target, dir);
            return Say(line, position);
        }

        yield return Say(0);
        yield return Explain(1, dialog.tutorial_Mask_StageName, TopLeft, Position.Bottom);
        yield return Explain(2, dialog.tutorial_Mask_RequireTypes, TopLeft);
        yield return Explain(3, dialog.tutorial_Mask_DropItem, BottomLeft, Position.Top);
        yield return Explain(4, dialog.requireAP_Rect, BottomRight, Position.Center);
        guide.StopPointing();
        yield return Say(5);
        yield return guide.Message.Close();
        guide.PointAt(dialog.tutorial_Mask_TeamInfo, BottomRight);
        yield return guide.Message.WaitTap();
        guide.StopPointing();
        yield return Say(6);
        yield return guide.Message.Close();
        yield return Explain(7, dialog.tutorial_Mask_CharaCard, BottomLeft, Position.Bottom);
        yield return Say(8);
        yield return Say(9);
        yield return Explain(10, dialog.tutorial_Mask_TotalPower, BottomRight, Position.Center);
        yield return Explain(11, dialog.tutorial_Mask_TotalPower_Enemy, BottomLeft, Position.Bottom);
        yield return Explain(12, dialog.prediction_Mark_Rect, BottomRight, Position.Bottom);
        yield return Explain(13, dialog.txt_UnitName_Rect, TopLeft, Position.Center);
        guide.StopPointing();
        yield return Say(14);
        yield return Explain(15, dialog.unitSettingsButton.Node, BottomRight);
        dialog.SetAllInteractableButton(true);
        yield return guide.Offer(dialog.buttonStartBattle, BottomRight, "TUTORIAL_MESSAGE_23_16_16", Position.Top);
    }

    /// <summary>The second duel: glow sticks, and holding a card for its details.</summary>
    static IEnumerator Tutorial23_21(BattlePrepareModalUI dialog)
    {
        dialog.SetAllInteractableButton_NotCylaume(false);
        dialog.SetInteractableMemoryCard(false);
        NoticeWidManager.EnableNoticeToast = false;
        var guide = new TourGuide();
        IEnumerator Say(int line, Position? position = null) => guide.Say($"TUTORIAL_MESSAGE_23_21_{line}", position);

        yield return Say(0);
        yield return TeachGlowStick(dialog, guide);
        yield return Say(2);
        yield return guide.Message.Close();
        yield return Say(3, Position.Top);
        if (dialog.TeamView.FirstMemory.HasCard)
            yield return TeachCardDetails(dialog, guide);
        yield return Say(7, Position.Center);
        guide.PointAt(dialog.requireAP_Rect, BottomRight);
        yield return Say(8);
        yield return Say(9);
        yield return guide.Message.Close();
        dialog.SetAllInteractableButton(true);
        guide.PointAt(dialog.buttonStartBattle.Node, BottomRight);
    }

    static IEnumerator TeachGlowStick(BattlePrepareModalUI dialog, TourGuide guide)
    {
        SupportItemInfo.SupportItemRect = null;
        yield return guide.Offer(dialog.TeamView.FirstSupportItemButton, TopLeft, "TUTORIAL_MESSAGE_23_21_1", Position.Bottom);
        yield return Wait.Until(() => dialog.IsOpenCyalumeSelectModal);
        guide.StopPointing();
        yield return Wait.Until(() => SupportItemInfo.SupportItemRect != null);
        guide.PointAt(SupportItemInfo.SupportItemRect, TopLeft);
        guide.Arrow.SetTarget(SupportItemInfo.SupportItemRect, 0, AboveStickDialogButtons);
        var sticks = SupportItemInfo.SupportItemRect?.GetAbove<SupportItemSelectModalUI>();
        yield return Wait.Until(() => sticks is not { IsClosing: false });
        guide.StopPointing();
        yield return Wait.While(() => dialog.IsOpenCyalumeSelectModal);
    }

    static IEnumerator TeachCardDetails(BattlePrepareModalUI dialog, TourGuide guide)
    {
        guide.PointAt(dialog.tutorial_Mask_MemoryCard, BottomLeft);
        yield return guide.Show("TUTORIAL_MESSAGE_23_21_4");
        dialog.SetInteractableMemoryCard(true);
        yield return UpdateLongPressSlider(guide.Arrow, dialog);
        guide.StopPointing();
        if (dialog.CardInfoModal() is not { } details)
            yield break;
        // The shade and the message must lie over the details.
        details.canvas.SortingLayer = guide.Filter.canvas.SortingLayer;
        details.canvas.Order = guide.Filter.canvas.Order - 1;
        yield return guide.Message.Close();
        yield return Wait.While(() => details.Exists() && !dialog.IsEndInAnim_CardInfoModal());
        // Lifting the finger from the long press is no tap on the next message.
        yield return Wait.While(static () => Input.IsHeld());
        yield return guide.Say("TUTORIAL_MESSAGE_23_21_5");
        yield return guide.Message.Close();

        using (new Hold(Off.Taps))
        {
            guide.Filter.Node.Active = false;
            yield return Wait.Seconds(CardReadingSeconds);
            guide.Filter.Node.Active = true;
            guide.PointAt(dialog.GetTutorial_Mask_SkillInfo_Rect_CardInfoModal(), BottomRight);
            yield return guide.Show("TUTORIAL_MESSAGE_23_21_6", Position.Center);
            yield return Wait.While(static () => Input.IsHeld());
        }
        yield return guide.Message.WaitTap();
        yield return guide.Message.Close();
        guide.PointAt(dialog.GetCloseBtn_Rect_CardInfoModal(), BottomRight);
        yield return Wait.While(() => details.Exists());
        guide.StopPointing();
    }

    /// <summary>Fills the arrow's gauge while the card is held, until its details open.</summary>
    static IEnumerator UpdateLongPressSlider(Arrow arrow, BattlePrepareModalUI dialog)
    {
        arrow.SetAnimation(ArrowAnimationKey.LongTap);
        var pressed = 0f;
        while (!dialog.TeamView.FirstMemory.WasHeld)
        {
            pressed = dialog.IsMemoryCardPressing() ? pressed + Clock.Delta : 0;
            arrow.SetSliderValue(pressed / dialog.GetRequireCardLongPressTime());
            yield return null;
        }
    }

    /// <summary>The guide to a new chapter ends by skipping its duel. A team that is too weak to skip gets no lesson, as it would have no way on.</summary>
    static IEnumerator Tutorial27_3_0(BattlePrepareModalUI dialog)
    {
        TutorialManager.RemoveAll();
        if (dialog.SkipButton is not { } skipButton)
        {
            dialog.EndTutorial();
            yield break;
        }
        var guide = new TourGuide();
        yield return guide.Offer(skipButton, BottomRight, "TUTORIAL_MESSAGE_27_3_0", Position.Top);
    }

    /// <summary>The first duel that the player has danced before and may skip. Dancing it again stays as good a choice.</summary>
    static IEnumerator IntroduceSkip(BattlePrepareModalUI dialog, Engine.Button skipButton)
    {
        var guide = new TourGuide();
        guide.PointAt(skipButton.Node, BottomRight);
        yield return guide.Say("TUTORIAL_MESSAGE_27_3_0", Position.Top);
        dialog.EndTutorial();
        TutorialManager.SetTutorialStep(TutorialType.BattleSkip, TutorialStep.End, true);
    }

    /// <summary>The first stage that favours tempers.</summary>
    static IEnumerator Tutorial_BattleType(BattlePrepareModalUI dialog, TutorialType tutorialType)
    {
        var guide = new TourGuide();
        IEnumerator SayGroup(int group, Position? position = null)
        {
            foreach (var key in LocalizeManager.GetKeys($"TUTORIAL_MESSAGE_23_26_{group}_*").Order(StringComparer.Ordinal))
                yield return guide.Say(key, position);
            yield return guide.Message.Close();
        }

        // Its words take a touch anywhere, also with taps off.
        using (new Hold(Off.Taps | Off.Notices))
        {
            yield return SayGroup(0);
            // The stage's description ends close above.
            guide.Filter.SetUnmaskRow(dialog.tutorial_Mask_RequireTypes);
            yield return SayGroup(1, Position.Bottom);
            guide.Filter.SetUnmask(dialog.tutorial_Mask_CharaCard);
            yield return SayGroup(2, Position.Bottom);
            guide.Filter.SetUnmask(dialog.GetTutorial_AttributeIcons());
            yield return Wait.Seconds(TemperMarksSeconds);
            guide.Filter.RemoveUnmask();
            yield return SayGroup(3, Position.Center);
        }
        dialog.EndTutorial();
        TutorialManager.SetTutorialStep(tutorialType, TutorialStep.End, true);
    }
}
