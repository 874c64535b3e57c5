namespace KITRA.SceneCardStory;

using KITRA.Common.Loading;
using KITRA.Tutorial;

// The prologue's lesson: over Keddo's tab into a card and back, then on to the first chapter's story. Who reads the card's
// own story comes back to the card, where the lesson goes on.
public sealed partial class SceneCardStory
{
    const float TabSettleSeconds = .5f;

    public static bool IsInLesson => TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.CardStory);

    public override IEnumerator AfterPrepare()
    {
        // The lesson begins when the cover has gone: the shelf would be bright until then.
        if (IsInLesson)
            Lesson.Light();
        yield break;
    }

    IEnumerator PlayLesson()
    {
        key.SetButtonEnable(false);
        using var quiet = new Hold(Off.Notices);
        // After the card's story, the card is open again.
        var isBack = topVC.IsOpenDetail;
        if (!isBack)
        {
            Lesson.Light();
            yield return Lesson.Say(Message.Position.Bottom, "TUTORIAL_MESSAGE_CARDSTORY_0_*");
            Lesson.Light(topVC.GetTitleUpRt());
            yield return Lesson.Say(Message.Position.Bottom, "TUTORIAL_MESSAGE_CARDSTORY_1_*");
            Lesson.Light(topVC.GetScrollTopRt());
            yield return Lesson.Say(Message.Position.Bottom, "TUTORIAL_MESSAGE_CARDSTORY_2_*");
            // Without cards there is no tab to point at; the tutorial then skips this part.
            if (topVC.GetKeddoTabRt() is { } tab)
                yield return OpenCard(tab);
        }
        if (topVC.IsOpenDetail)
            yield return LeaveCard(isBack);
        if (IsLeavingForStory)
            yield break;
        Lesson.Light();
        yield return Lesson.Say(Message.Position.Bottom, "TUTORIAL_MESSAGE_CARDSTORY_5_*");
        using (new Hold(Off.Taps))
            yield return LoadingManager.SetScreenCaptureLoading(false);
        TutorialManager.RemoveAll();
        TutorialManager.SetTutorialStep(TutorialType.Prologue, TutorialStep.Adv_1_4, true);
        yield return SceneQuest.SceneQuest.Option.StartPart_Tutorial23_18();
    }

    IEnumerator OpenCard(Node tab)
    {
        var hasChanged = false;
        topVC.OnChangeTab = () => hasChanged = true;
        Lesson.PointAt(tab, ArrowDir.TopLeft);
        yield return Wait.Until(() => hasChanged);
        topVC.OnChangeTab = null;
        TutorialManager.RemoveAll();
        using (new Hold(Off.Taps))
            yield return Wait.Seconds(TabSettleSeconds);

        var isOpen = false;
        topVC.DidOpenDetail = () => isOpen = true;
        Lesson.PointAt(topVC.GetLeftUpRt(), ArrowDir.BottomLeft);
        yield return Lesson.Ask(Message.Position.Bottom, "TUTORIAL_MESSAGE_CARDSTORY_3_*");
        yield return Wait.Until(() => topVC.IsOpenDetail);
        TutorialManager.RemoveAll();
        using (new Hold(Off.Taps))
            yield return Wait.Until(() => isOpen);
        topVC.DidOpenDetail = null;
    }

    /// <summary>The player may read the card's first story now or go back. Nothing is said after the story.</summary>
    IEnumerator LeaveCard(bool hasRead)
    {
        var isClosing = false;
        topVC.WillCloseDetail = () => isClosing = true;
        bool IsReading() => selecting is { IsRunning: true };
        while (!isClosing && !IsLeavingForStory)
        {
            Lesson.PointAt(header.transBackScreen, ArrowDir.TopLeft, alsoLit: ReadButton());
            if (!hasRead)
                yield return Lesson.Ask(Message.Position.Bottom, "TUTORIAL_MESSAGE_CARDSTORY_4_*");
            hasRead = true;
            yield return Wait.Until(() => isClosing || IsReading());
            // The next scene follows at once, so the shelf does not light up for it.
            if (isClosing)
                Lesson.Light();
            else
                TutorialManager.RemoveAll();
            // The server may refuse to open the story.
            yield return Wait.While(IsReading);
        }
        topVC.WillCloseDetail = null;
        using (new Hold(Off.Taps))
            yield return Wait.While(() => topVC.IsOpenDetail && !IsLeavingForStory);
    }

    /// <summary>The button of the open card's first story, if the player may read that.</summary>
    Node? ReadButton() =>
        sequenceManager.CurrentSeqOption is Sequence.OptionDetail { cardData: { } card }
        && (card.IsOpenable1() || card.Story(0) is { is_get: not 0 })
        && topVC.RowOf(card)?.messageBars[0] is { } story
            ? (story.buttonUnread.Node.Active ? story.buttonUnread : story.buttonMore).Node
            : null;
}
