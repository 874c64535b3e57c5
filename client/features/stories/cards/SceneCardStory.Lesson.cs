namespace KITRA.SceneCardStory;

using KITRA.Common.Loading;
using KITRA.Tutorial;

// The prologue's lesson: over Keddo's tab into a card and back, then on to the first chapter's story. Who reads the card's
// own story comes back to the card, where the lesson goes on.
public sealed partial class SceneCardStory
{
    const float TabSettleSeconds = .5f;

    public static bool IsInLesson => TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.CardStory);

    IEnumerator PlayLesson()
    {
        key.SetButtonEnable(false);
        using var quiet = new Hold(Off.Notices);
        topVC.SetScrollable(false);
        // After the card's story, the card is open again.
        var isBack = topVC.IsOpenDetail;
        if (!isBack)
        {
            using (new Hold(Off.Taps))
            {
                yield return Explain("TUTORIAL_MESSAGE_CARDSTORY_0_*");
                yield return Explain("TUTORIAL_MESSAGE_CARDSTORY_1_*", topVC.GetTitleUpRt());
                yield return Explain("TUTORIAL_MESSAGE_CARDSTORY_2_*", topVC.GetScrollTopRt());
            }
            // Without cards there is no tab to point at; the tutorial then skips this part.
            if (topVC.GetKeddoTabRt() is { } tab)
                yield return OpenCard(tab);
        }
        if (topVC.IsOpenDetail)
            yield return LeaveCard(isBack);
        if (IsLeavingForStory)
            yield break;
        using (new Hold(Off.Taps))
        {
            yield return Explain("TUTORIAL_MESSAGE_CARDSTORY_5_*");
            yield return LoadingManager.SetScreenCaptureLoading(false);
        }
        TutorialManager.RemoveAll();
        TutorialManager.SetTutorialStep(TutorialType.Prologue, TutorialStep.Adv_1_4, true);
        yield return SceneQuest.SceneQuest.Option.StartPart_Tutorial23_18();
    }

    IEnumerator OpenCard(Node tab)
    {
        var hasChanged = false;
        topVC.OnChangeTab = () => hasChanged = true;
        yield return PointAt(tab, ArrowDir.TopLeft, () => hasChanged);
        topVC.OnChangeTab = null;
        Node? card;
        using (new Hold(Off.Taps))
        {
            yield return Wait.Seconds(TabSettleSeconds);
            card = topVC.GetLeftUpRt();
            Light(card, ArrowDir.BottomLeft);
            yield return Explain("TUTORIAL_MESSAGE_CARDSTORY_3_*", card);
        }

        var isOpen = false;
        tabWindow.SetScrollOff();
        topVC.DidOpenDetail = () => isOpen = true;
        Message.PressIfTappedAwayOn(card?.Get<Button>());
        yield return PointAt(card, ArrowDir.BottomLeft, () => topVC.IsOpenDetail);
        using (new Hold(Off.Taps))
            yield return Wait.Until(() => isOpen);
        topVC.DidOpenDetail = null;
    }

    /// <summary>The player may read the card's first story now or go back. Nothing is said after the story.</summary>
    IEnumerator LeaveCard(bool hasRead)
    {
        var isClosing = false;
        topVC.WillCloseDetail = () => isClosing = true;
        if (!hasRead)
        {
            var read = ReadButton();
            using (new Hold(Off.Taps))
            {
                Light(header.transBackScreen, ArrowDir.TopLeft, read);
                yield return Explain("TUTORIAL_MESSAGE_CARDSTORY_4_*", header.transBackScreen, read);
            }
            Message.PressIfTappedAwayOn(read?.Get<Button>());
            Message.PressIfTappedAwayOn(header.transBackScreen?.Get<Button>());
        }
        bool IsReading() => selecting is { IsRunning: true };
        while (!isClosing && !IsLeavingForStory)
        {
            yield return PointAt(header.transBackScreen, ArrowDir.TopLeft, () => isClosing || IsReading(), ReadButton());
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

    /// <summary>Dims all but the places and says every text whose key fits the pattern.</summary>
    static IEnumerator Explain(string pattern, params Node?[] lit)
    {
        string[] textKeys = [.. LocalizeManager.GetKeys(pattern).Order(StringComparer.Ordinal)];
        if (textKeys.Length == 0)
            yield break;
        TutorialManager.CreateFilter(lit);
        var message = TutorialManager.CreateMessage(null)!;
        message.Pos = Message.Position.Bottom;
        foreach (var textKey in textKeys)
        {
            yield return message.Open(LocalizeManager.Get(textKey));
            yield return message.WaitTap();
        }
        yield return message.Close();
    }

    /// <summary>Lets only the target be tapped, and what else is lit, until that has had its effect.</summary>
    static IEnumerator PointAt(Node? target, ArrowDir direction, Func<bool> isDone, Node? alsoLit = null)
    {
        Light(target, direction, alsoLit);
        yield return Wait.Until(isDone);
        TutorialManager.RemoveAll();
    }

    static void Light(Node? target, ArrowDir direction, Node? alsoLit = null)
    {
        TutorialManager.CreateArrowAndFilter(target, 0, 0);
        if (alsoLit != null)
            TutorialManager.CreateFilter(target, alsoLit);
        TutorialManager.CreateArrow(null)?.SetDir(direction);
    }
}
