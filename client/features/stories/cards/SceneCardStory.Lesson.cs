namespace KITRA.SceneCardStory;

using KITRA.Common.Loading;
using KITRA.Tutorial;

// The prologue's lesson: over Keddo's tab into a card and back, then on to the first chapter's story.
public sealed partial class SceneCardStory
{
    const float TabSettleSeconds = .5f;

    public static bool IsInLesson => TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.CardStory);

    IEnumerator PlayLesson()
    {
        key.SetButtonEnable(false);
        using var quiet = new Hold(Off.Notices);
        topVC.SetScrollable(false);
        using (new Hold(Off.Taps))
        {
            yield return Explain("TUTORIAL_MESSAGE_CARDSTORY_0_*");
            yield return Explain("TUTORIAL_MESSAGE_CARDSTORY_1_*", topVC.GetTitleUpRt());
            yield return Explain("TUTORIAL_MESSAGE_CARDSTORY_2_*", topVC.GetScrollTopRt());
        }
        // Without cards there is no tab to point at; the tutorial then skips this part.
        if (topVC.GetKeddoTabRt() is { } tab)
            yield return VisitCard(tab);
        using (new Hold(Off.Taps))
        {
            yield return Explain("TUTORIAL_MESSAGE_CARDSTORY_5_*");
            yield return LoadingManager.SetScreenCaptureLoading(false);
        }
        TutorialManager.RemoveAll();
        TutorialManager.SetTutorialStep(TutorialType.Prologue, TutorialStep.Adv_1_4, true);
        yield return SceneQuest.SceneQuest.Option.StartPart_Tutorial23_18();
    }

    IEnumerator VisitCard(Node tab)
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
        {
            yield return Wait.Until(() => isOpen);
            topVC.DidOpenDetail = null;
            // Not the card's golden "Read": a lit button wants to be pressed, and this story is for later.
            Light(header.transBackScreen, ArrowDir.TopLeft);
            yield return Explain("TUTORIAL_MESSAGE_CARDSTORY_4_*", header.transBackScreen);
        }

        var isClosing = false;
        topVC.WillCloseDetail = () => isClosing = true;
        Message.PressIfTappedAwayOn(header.transBackScreen?.Get<Button>());
        yield return PointAt(header.transBackScreen, ArrowDir.TopLeft, () => isClosing);
        topVC.WillCloseDetail = null;
        using (new Hold(Off.Taps))
            yield return Wait.While(() => topVC.IsOpenDetail);
    }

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

    /// <summary>Lets only the target be tapped, until that has had its effect.</summary>
    static IEnumerator PointAt(Node? target, ArrowDir direction, Func<bool> isDone)
    {
        Light(target, direction);
        yield return Wait.Until(isDone);
        TutorialManager.RemoveAll();
    }

    static void Light(Node? target, ArrowDir direction)
    {
        TutorialManager.CreateArrowAndFilter(target, 0, 0);
        TutorialManager.CreateArrow(null)?.SetDir(direction);
    }
}
