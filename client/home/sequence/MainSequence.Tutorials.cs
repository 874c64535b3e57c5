namespace KITRA.SceneHome.Sequence;

using KITRA.SceneHome.UI;
using KITRA.SceneHome.UI.NoticeWid;
using KITRA.Tutorial;

// The guides that come after the opening.
public sealed partial class MainSequence
{
    /// <summary>The guide to the post or the quest that a new chapter brings, if one is due.</summary>
    IEnumerator? GetChapterGuide()
    {
        isReleaseChapter = SceneHome.HasPassed(ServerSettingType.ChapterReleaseDatetime);
        if (isReleaseChapter)
        {
            // Skip the lesson about new chapters for players who have already been shown home.
            var knowsHome =
                At(TutorialType.Home, TutorialStep.EndIntroTutorial_Home_FromQuest)
                || At(TutorialType.Home, TutorialStep.EndIntroTutorial);
            if (knowsHome && !At(TutorialType.ReleaseChapter, TutorialStep.End))
                TutorialManager.SetTutorialStep(TutorialType.ReleaseChapter, TutorialStep.End, true);
            if (At(TutorialType.ReleaseChapter, TutorialStep.Start))
                return Tutorial27_1();
        }
        return At(TutorialType.ReleaseChapter, TutorialStep.PostReceive) || At(TutorialType.ReleaseChapter, TutorialStep.Adv1_7)
            ? Tutorial27_2()
            : null;
    }

    IEnumerator PlayMessageTutorial()
    {
        var isReleased = At(TutorialType.ReleaseChapter, TutorialStep.End);
        if (
            At(TutorialType.Home, TutorialStep.EndIntroTutorial_Home_FromQuest)
            || isReleased && At(TutorialType.Home, TutorialStep.Start)
        )
        {
            using (new Hold(Off.Notices))
                yield return Tutorial23_14();
            TutorialManager.SetTutorialStep(TutorialType.Home, TutorialStep.EndIntroTutorial, true);
        }
        else if (
            isReleased
            && At(TutorialType.HomeExtension, TutorialStep.Start)
            // Else there is nowhere to swipe to.
            && SaveData.Instance.layoutMng.MaxRightPageNo() > 1
        )
        {
            using (new Hold(Off.Notices))
                yield return TutorialHomeExtension();
            TutorialManager.SetTutorialStep(TutorialType.HomeExtension, TutorialStep.End, true);
        }
    }

    /// <summary>Comes after all that opens by itself, or that would take the player away from the new page.</summary>
    IEnumerator TellOfNewPage()
    {
        var user = SaveData.Instance.userData;
        var lastPage = SaveData.Instance.layoutMng.MaxRightPageNo();
        if (user.HomeLastPageNo >= 2 && user.HomeLastPageNo < lastPage)
            yield return ReTutorialHomeExtension(lastPage);
        // Pages come and go with events; each number of them is news only once.
        user.HomeLastPageNo = Math.Max(user.HomeLastPageNo, lastPage);
    }

    IEnumerator Tutorial23_14()
    {
        scene.Sharpen();
        Lesson.Light();
        yield return Lesson.Say(Message.Position.Left, "TUTORIAL_MESSAGE_23_14_0");
        TutorialManager.RemoveAll();
    }

    IEnumerator ReTutorialHomeExtension(int pageNo)
    {
        scene.Sharpen();
        Lesson.Light(HomeUI.GetMaskTutorial());
        yield return Lesson.Ask(Message.Position.Left, "TUTORIAL_MESSAGE_25_2_0", pageNo);
        TutorialManager.RemoveAll();
    }

    public static IEnumerator Tutorial27_1()
    {
        if (PointAt(HomeIcon.Mail))
            yield return Lesson.Ask(Message.Position.Left, "TUTORIAL_MESSAGE_27_1_1");
    }

    public static IEnumerator Tutorial27_2()
    {
        if (!TutorialManager.IsLastPartCleared && At(TutorialType.Quest, TutorialStep.End))
            TutorialManager.SetTutorialStep(TutorialType.Quest, TutorialStep.Start, true);
        if (PointAt(HomeIcon.Quest) && TutorialManager.IsLastPartCleared)
            yield return Lesson.Ask(Message.Position.Left, "TUTORIAL_MESSAGE_27_2_0");
    }

    static bool PointAt(HomeIcon app)
    {
        static void Finish() => NoticeWidManager.Enable = true;

        var isThere = HomeGuide.PointAt(app, ArrowDir.BottomLeft, Finish);
        if (!isThere)
            Finish();
        return isThere;
    }

    IEnumerator TutorialHomeExtension()
    {
        scene.Sharpen();
        AppMenuManager.MovePage(0, false);
        var phone = HomeUI.GetMaskTutorial();
        var shade = TutorialManager.CreateFilter(phone)?.Node;
        SweepLeft(TutorialManager.CreateArrow(shade), HomeUI.GetTutorialPos());
        SweepLeft(TutorialManager.CreateArrow2(shade), HomeUI.GetTutorial2Pos());
        AppMenuManager.IsEnablePressIcon = false;
        AppMenuManager.IsEnableLongPressIcon = false;
        SetTouchEnable(true);
        yield return AskForSwipe();
        Lesson.Light(phone);
        using (new Hold(Off.Taps))
            yield return Wait.Until(static () => AppMenuManager.IsPageMoveFinished);
        yield return Lesson.Say(Message.Position.Left, "TUTORIAL_MESSAGE_25_1_*");
        TutorialManager.RemoveAll();
        using (new Hold(Off.Taps))
            yield return HomeGuide.TurnToPage(0, false);
        AppMenuManager.IsEnablePressIcon = true;
        AppMenuManager.IsEnableLongPressIcon = true;
    }

    /// <summary>Whoever only clicks, as in every other lesson, is told how to swipe.</summary>
    static IEnumerator AskForSwipe()
    {
        for (var words = "TUTORIAL_MESSAGE_25_0_*"; AppMenuManager.CurrentPageIndex == 0; words = "TUTORIAL_MESSAGE_HOME_SWIPE")
        {
            yield return Lesson.Ask(Message.Position.Left, words);
            yield return Wait.While(static () => Input.IsHeld());
            yield return Wait.Until(static () => AppMenuManager.CurrentPageIndex != 0 || Input.IsPressed());
            // While the finger is down, it may still take the page back.
            yield return Wait.While(static () => Input.IsHeld());
        }
    }

    /// <summary>Shows the way that the finger has to go to turn the page.</summary>
    static void SweepLeft(Arrow? arrow, Node? place)
    {
        const int left = 180;
        arrow?.Node.Rotation = left;
        arrow?.SetAnimation(ArrowAnimationKey.Swipe);
        arrow?.SetPos(place, 0, 0);
    }
}
