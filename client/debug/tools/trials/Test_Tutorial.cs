/*
 * Plays the tutorial helpers in a fixed order from one routine: shades, arrow, message window,
 * then modals of one, two and four pages. The shades wait for a click on one of the listed
 * buttons, which set a shared flag, while the arrow and the messages take a release anywhere.
 * These three stages each end with RemoveAll, so that nothing of theirs is left over the next. The
 * list needs at least two buttons, as the shades index the second directly.
 */
namespace KITRA.Debug;

using KITRA.Tutorial;

/// <summary>Walks through shade, arrow, message window and pages, a tap each.</summary>
public sealed class Test_Tutorial : UIBase
{
    public required Text text;
    public List<Engine.Button> buttons = [];

    bool isClicked;

    protected override void OnCreate()
    {
        buttons.ForEach(button => SetButtonListener(button, () => isClicked = true));
        StartRoutine(Run());
    }

    IEnumerator Run()
    {
        yield return null;
        yield return ShowShades();
        yield return ShowArrow();
        yield return ShowMessages();
        // Without cached metadata the code is null, and the image path becomes "_01_English.png".
        var code = Network.ResponseCache.MetaGetData?.GetTutorialsByTutorialType((int)Network.TutorialType.Home)?.code;
        foreach (var count in new[] { 1, 2, 4 })
        {
            var pages = Enumerable
                .Range(1, count)
                .Select(page => new Tutorial.Modal.Data
                {
                    imagePath = $"{code}_01_English.png",
                    text = $"Page {page} of {count}",
                });
            yield return TutorialManager.OpenModal([.. pages], null);
        }
        text.Value = "Done";
    }

    IEnumerator ShowShades()
    {
        foreach (var button in buttons.Take(2))
        {
            TutorialManager.CreateArrowAndFilter(button.Node, 0, 0);
            yield return Click();
            TutorialManager.RemoveAll();
        }
        // One filter serves three steps: it is made for the first button, moved to the second,
        // then given up to three at once.
        var filter = TutorialManager.CreateFilter(buttons[0].Node)!;
        yield return Click();
        filter.SetUnmask(buttons[1].Node);
        yield return Click();
        filter.SetUnmask([.. buttons.Take(3).Select(button => button.Node)]);
        yield return Click();
        TutorialManager.RemoveAll();
    }

    IEnumerator ShowArrow()
    {
        var arrow = TutorialManager.CreateArrow(null)!;
        arrow.SetTarget(text.Node, 0, 0);
        foreach (var direction in new[] { ArrowDir.BottomLeft, ArrowDir.TopRight, ArrowDir.TopLeft })
        {
            arrow.SetDir(direction);
            yield return Tap();
        }
        TutorialManager.RemoveAll();
    }

    static IEnumerator ShowMessages()
    {
        var message = TutorialManager.CreateMessage(null)!;
        Message.Position?[] places =
        [
            null,
            Message.Position.Bottom,
            Message.Position.Top,
            Message.Position.Right,
            Message.Position.Left,
        ];
        foreach (var place in places)
        {
            // The null entry leaves the window where it was created, so it must come first: no
            // later round undoes SetPos.
            if (place is { } position)
                message.SetPos(position);
            yield return message.Open($"Place: {place?.ToString() ?? "default"}");
            yield return Tap();
            yield return message.Close();
        }
        TutorialManager.RemoveAll();
    }

    IEnumerator Click()
    {
        // Cleared first, so that a click made before this step does not count.
        isClicked = false;
        yield return Wait.Until(() => isClicked);
        yield return null;
    }

    static IEnumerator Tap()
    {
        yield return Wait.Until(() => Input.IsReleased());
        // Without this frame the same release could satisfy the next Tap at once and skip a step.
        yield return null;
    }
}
