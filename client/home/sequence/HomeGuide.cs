namespace KITRA.SceneHome.Sequence;

using KITRA.SceneHome.UI;
using KITRA.Tutorial;

/// <summary>The moves that all of home's lessons are made of.</summary>
static class HomeGuide
{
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
        // A tap on the name counts, too.
        Lesson.PointAt(icon.Rect, direction, alsoLit: icon.RectAppName);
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
}
