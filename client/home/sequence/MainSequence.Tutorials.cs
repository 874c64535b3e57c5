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
        else if (isReleased && At(TutorialType.HomeExtension, TutorialStep.Start))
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

    IEnumerator Tutorial23_14() => Tell(LocalizeManager.Get("TUTORIAL_MESSAGE_23_14_0"));

    IEnumerator ReTutorialHomeExtension(int pageNo)
    {
        yield return Tell(LocalizeManager.Format("TUTORIAL_MESSAGE_25_2_0", pageNo));
        if (!Message.WasSwipedAwayLeft)
            yield break;
        using (new Hold(Off.Taps))
            yield return HomeGuide.TurnToPage(pageNo - 1, false);
    }

    IEnumerator Tell(string text)
    {
        scene.Sharpen();
        TutorialManager.CreateFilter();
        yield return HomeGuide.Say([text]);
        TutorialManager.RemoveAll();
    }

    public static IEnumerator Tutorial27_1()
    {
        AppMenuManager.IsEnableScroll = false;
        if (PointAt(HomeIcon.Mail))
            yield return HomeGuide.SayOf(HomeIcon.Mail, [LocalizeManager.Get("TUTORIAL_MESSAGE_27_1_1")]);
    }

    public static IEnumerator Tutorial27_2()
    {
        AppMenuManager.IsEnableScroll = false;
        if (!TutorialManager.IsLastPartCleared && At(TutorialType.Quest, TutorialStep.End))
            TutorialManager.SetTutorialStep(TutorialType.Quest, TutorialStep.Start, true);
        if (PointAt(HomeIcon.Quest) && TutorialManager.IsLastPartCleared)
            yield return HomeGuide.SayOf(HomeIcon.Quest, [LocalizeManager.Get("TUTORIAL_MESSAGE_27_2_0")]);
    }

    static bool PointAt(HomeIcon app)
    {
        static void Finish()
        {
            AppMenuManager.IsEnableScroll = true;
            NoticeWidManager.Enable = true;
        }

        var isThere = HomeGuide.PointAt(app, ArrowDir.BottomLeft, Finish);
        if (!isThere)
            Finish();
        return isThere;
    }

    IEnumerator TutorialHomeExtension()
    {
        scene.Sharpen();
        var filter = TutorialManager.CreateFilter();
        AppMenuManager.MovePage(0, false);
        filter?.SetUnmask(HomeUI.GetMaskTutorial());
        var arrow = TutorialManager.CreateArrow(filter?.Node);
        SweepLeft(arrow, HomeUI.GetTutorialPos());
        var arrow2 = TutorialManager.CreateArrow2(filter?.Node);
        SweepLeft(arrow2, HomeUI.GetTutorial2Pos());
        yield return HomeGuide.Say(Family("TUTORIAL_MESSAGE_25_0_*"));
        AppMenuManager.IsEnablePressIcon = false;
        AppMenuManager.IsEnableLongPressIcon = false;
        SetTouchEnable(true);
        // With a single page there is nowhere to swipe to.
        if (SaveData.Instance.layoutMng.MaxRightPageNo() > 1)
            yield return AwaitSwipe();
        arrow?.Leave();
        arrow2?.Leave();
        using (new Hold(Off.Taps))
            yield return Wait.Until(static () => AppMenuManager.IsPageMoveFinished);
        yield return HomeGuide.Say(Family("TUTORIAL_MESSAGE_25_1_*"));
        TutorialManager.RemoveAll();
        using (new Hold(Off.Taps))
            yield return HomeGuide.TurnToPage(0, false);
        AppMenuManager.IsEnablePressIcon = true;
        AppMenuManager.IsEnableLongPressIcon = true;
    }

    /// <summary>Whoever only clicks, as in every other lesson, is told how to swipe.</summary>
    static IEnumerator AwaitSwipe()
    {
        while (true)
        {
            if (Message.WasSwipedAwayLeft)
                AppMenuManager.MovePage(1, false);
            yield return Wait.Until(static () => AppMenuManager.CurrentPageIndex != 0 || Input.IsPressed());
            // While the finger is down, it may still take the page back.
            yield return Wait.While(static () => Input.IsHeld());
            if (AppMenuManager.CurrentPageIndex != 0)
                yield break;
            yield return HomeGuide.Say([LocalizeManager.Get("TUTORIAL_MESSAGE_HOME_SWIPE")]);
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

    static IEnumerable<string> Family(string pattern) =>
        LocalizeManager.GetKeys(pattern).Order(StringComparer.Ordinal).Select(key => LocalizeManager.Get(key));
}
