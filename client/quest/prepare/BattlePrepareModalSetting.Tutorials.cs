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

    /// <summary>The first duel: what stands where. Only the steps that have a text are shown.</summary>
    static IEnumerator Tutorial23_16(BattlePrepareModalUI dialog)
    {
        NoticeWidManager.EnableNoticeToast = false;
        IEnumerator Say(Position? position, params int[] lines) =>
            Lesson.Say(position, lines.Select(static line => $"TUTORIAL_MESSAGE_23_16_{line}"));
        IEnumerator Explain(Node? target, ArrowDir dir, Position? position, params int[] lines)
        {
            Lesson.PointAt(target, dir);
            return Say(position, lines);
        }

        Lesson.Light();
        yield return Say(null, 0);
        yield return Explain(dialog.tutorial_Mask_StageName, TopLeft, Position.Bottom, 1);
        yield return Explain(dialog.tutorial_Mask_RequireTypes, TopLeft, Position.Bottom, 2);
        yield return Explain(dialog.tutorial_Mask_DropItem, BottomLeft, Position.Top, 3);
        yield return Explain(dialog.requireAP_Rect, BottomRight, Position.Center, 4);
        Lesson.Light();
        yield return Say(Position.Center, 5);
        yield return Explain(dialog.tutorial_Mask_TeamInfo, BottomRight, Position.Center, 6);
        yield return Explain(dialog.tutorial_Mask_CharaCard, BottomLeft, Position.Bottom, 7, 8, 9);
        yield return Explain(dialog.tutorial_Mask_TotalPower, BottomRight, Position.Center, 10);
        yield return Explain(dialog.tutorial_Mask_TotalPower_Enemy, BottomLeft, Position.Bottom, 11);
        yield return Explain(dialog.prediction_Mark_Rect, BottomRight, Position.Bottom, 12);
        yield return Explain(dialog.txt_UnitName_Rect, TopLeft, Position.Center, 13);
        Lesson.Light();
        yield return Say(Position.Center, 14);
        yield return Explain(dialog.unitSettingsButton.Node, BottomRight, Position.Center, 15);
        Lesson.PointAt(dialog.buttonStartBattle.Node, BottomRight);
        yield return Lesson.Ask(Position.Top, "TUTORIAL_MESSAGE_23_16_16");
    }

    /// <summary>The second duel: glow sticks, and holding a card for its details.</summary>
    static IEnumerator Tutorial23_21(BattlePrepareModalUI dialog)
    {
        NoticeWidManager.EnableNoticeToast = false;
        Lesson.Light();
        yield return Lesson.Say(null, "TUTORIAL_MESSAGE_23_21_0");
        yield return TeachGlowStick(dialog);
        yield return Lesson.Say(Position.Top, "TUTORIAL_MESSAGE_23_21_2", "TUTORIAL_MESSAGE_23_21_3");
        if (dialog.TeamView.FirstMemory.HasCard)
            yield return TeachCardDetails(dialog);
        yield return Lesson.Say(Position.Center, "TUTORIAL_MESSAGE_23_21_7");
        Lesson.PointAt(dialog.requireAP_Rect, BottomRight);
        yield return Lesson.Say(Position.Center, "TUTORIAL_MESSAGE_23_21_8", "TUTORIAL_MESSAGE_23_21_9");
        Lesson.PointAt(dialog.buttonStartBattle.Node, BottomRight);
    }

    static IEnumerator TeachGlowStick(BattlePrepareModalUI dialog)
    {
        SupportItemInfo.SupportItemRect = null;
        Lesson.PointAt(dialog.TeamView.FirstSupportItemButton.Node, TopLeft);
        yield return Lesson.Ask(Position.Bottom, "TUTORIAL_MESSAGE_23_21_1");
        yield return Wait.Until(() => dialog.IsOpenCyalumeSelectModal);
        Lesson.Light();
        yield return Wait.Until(() => SupportItemInfo.SupportItemRect != null);
        Lesson.PointAt(SupportItemInfo.SupportItemRect, TopLeft, new(0, AboveStickDialogButtons));
        var sticks = SupportItemInfo.SupportItemRect?.GetAbove<SupportItemSelectModalUI>();
        yield return Wait.Until(() => sticks is not { IsClosing: false });
        Lesson.Light();
        yield return Wait.While(() => dialog.IsOpenCyalumeSelectModal);
    }

    static IEnumerator TeachCardDetails(BattlePrepareModalUI dialog)
    {
        Lesson.PointAt(dialog.tutorial_Mask_MemoryCard, BottomLeft);
        yield return Lesson.Show(Position.Top, "TUTORIAL_MESSAGE_23_21_4");
        yield return UpdateLongPressSlider(TutorialManager.CreateArrow(null)!, dialog);
        if (dialog.CardInfoModal() is { } details && TutorialManager.CreateFilter() is { } filter)
        {
            // The lesson must lie over the details.
            details.canvas.SortingLayer = filter.canvas.SortingLayer;
            details.canvas.Order = filter.canvas.Order - 1;
            TutorialManager.RemoveAll();
            using (new Hold(Off.Taps))
            {
                yield return Wait.While(() => details.Exists() && !dialog.IsEndInAnim_CardInfoModal());
                yield return Lesson.Say(Position.Top, "TUTORIAL_MESSAGE_23_21_5");
                yield return Wait.Seconds(CardReadingSeconds);
            }
            Lesson.PointAt(dialog.GetTutorial_Mask_SkillInfo_Rect_CardInfoModal(), BottomRight);
            yield return Lesson.Say(Position.Center, "TUTORIAL_MESSAGE_23_21_6");
            Lesson.PointAt(dialog.GetCloseBtn_Rect_CardInfoModal(), BottomRight);
            yield return Wait.While(() => details.Exists());
        }
        Lesson.Light();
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
        Lesson.PointAt(skipButton.Node, BottomRight);
        yield return Lesson.Ask(Position.Top, "TUTORIAL_MESSAGE_27_3_0");
    }

    /// <summary>The first duel that the player has danced before and may skip. Dancing it again stays as good a choice.</summary>
    static IEnumerator IntroduceSkip(BattlePrepareModalUI dialog, Engine.Button skipButton)
    {
        Lesson.PointAt(skipButton.Node, BottomRight);
        yield return Lesson.Ask(Position.Top, "TUTORIAL_MESSAGE_27_3_0");
        dialog.EndTutorial();
        TutorialManager.SetTutorialStep(TutorialType.BattleSkip, TutorialStep.End, true);
    }

    /// <summary>The first stage that favours tempers.</summary>
    static IEnumerator Tutorial_BattleType(BattlePrepareModalUI dialog, TutorialType tutorialType)
    {
        using (new Hold(Off.Taps | Off.Notices))
        {
            Lesson.Light();
            yield return Lesson.Say(null, "TUTORIAL_MESSAGE_23_26_0_*");
            // The stage's description ends close above.
            TutorialManager.CreateFilter()?.SetUnmaskRow(dialog.tutorial_Mask_RequireTypes);
            yield return Lesson.Say(Position.Bottom, "TUTORIAL_MESSAGE_23_26_1_*");
            Lesson.Light(dialog.tutorial_Mask_CharaCard);
            yield return Lesson.Say(Position.Bottom, "TUTORIAL_MESSAGE_23_26_2_*");
            Lesson.Light(dialog.GetTutorial_AttributeIcons());
            for (var time = 0f; time < TemperMarksSeconds && !Input.IsPressed(); time += Clock.Delta)
                yield return null;
            Lesson.Light();
            yield return Lesson.Say(Position.Center, "TUTORIAL_MESSAGE_23_26_3_*");
        }
        dialog.EndTutorial();
        TutorialManager.SetTutorialStep(tutorialType, TutorialStep.End, true);
    }
}
