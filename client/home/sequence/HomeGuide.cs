namespace KITRA.SceneHome.Sequence;

using KITRA.SceneHome.UI;
using KITRA.SceneHome.UI.MenuIcon;
using KITRA.Tutorial;

/// <summary>The moves that all of home's lessons are made of.</summary>
static class HomeGuide
{
    /// <summary>Shows the texts one after another, each until a tap anywhere, then closes the window.</summary>
    public static IEnumerator Say(IEnumerable<string> texts)
    {
        if (TutorialManager.CreateMessage(null) is not { } message)
            yield break;
        // On the left it leaves the phone free, which the lessons are about.
        message.SetPos(Message.Position.Left);
        using var words = new Hold(Off.Taps);
        foreach (var text in texts)
        {
            yield return message.Open(text, false);
            yield return message.WaitTap();
        }
        yield return message.Close();
    }

    public static IEnumerator TurnToPage(int index, bool pageNoSave)
    {
        AppMenuManager.MovePage(index, pageNoSave);
        yield return Wait.Until(static () => AppMenuManager.IsPageMoveFinished);
    }

    /// <summary>Leaves one icon to press. Without that icon the lesson is removed and the answer is false.</summary>
    public static bool PointAt(HomeIcon app, ArrowDir direction, Action? onPressed)
    {
        if (AppMenuManager.GetIcon(app) is not { } icon)
        {
            TutorialManager.RemoveAll();
            return false;
        }
        AppMenuManager.ShowPageOf(icon);
        var filter = TutorialManager.CreateFilter(LitParts(icon));
        var arrow = TutorialManager.CreateArrow(filter?.Node);
        arrow?.SetDir(direction);
        arrow?.SetTarget(icon.Rect, 0, 0);
        icon.EnableLongPress = false;
        void Pressed()
        {
            TutorialManager.RemoveAll();
            icon.EnableLongPress = true;
            onPressed?.Invoke();
        }
        icon.RegistPressAction(Pressed, false, true, true);
        return true;
    }

    /// <summary>The icon and its name: both stay lit, and a tap on either counts.</summary>
    static Node[] LitParts(MenuIconBase icon) => icon.RectAppName is { } name ? [icon.Rect, name] : [icon.Rect];

    /// <summary>Says what to do with the icon that is left to press. Who taps the words away on it has pressed it.</summary>
    public static IEnumerator SayOf(HomeIcon app, IEnumerable<string> texts)
    {
        yield return Say(texts);
        AppMenuManager.GetIcon(app)?.StartRoutine(PressIfTapped(app));
    }

    static IEnumerator PressIfTapped(HomeIcon app)
    {
        if (AppMenuManager.GetIcon(app) is not { } icon || !LitParts(icon).Any(Message.WasTappedAwayOn))
            yield break;
        // The sequence that gives the lesson ends first.
        yield return null;
        icon.Press();
    }
}
