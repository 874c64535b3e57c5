namespace KITRA.SceneTouch;

using KITRA.SceneTouch.Character.Collider;
using KITRA.SceneTouch.UI;
using KITRA.SceneTouch.UI.ItemMenu;
using KITRA.Tutorial;

// The first visit teaches one thing before each of its three actions.
public sealed partial class TouchSystem
{
    static int UsedActions => RimitActionMax - RimitActionCount;

    public static IEnumerator? PlayTutorial() =>
        UsedActions switch
        {
            0 => TeachStroke(),
            1 => TeachGift(),
            2 => TeachLimit(),
            _ => null,
        };

    /// <summary>Takes the first lesson's limits away once its stroke has been made.</summary>
    public static void PlayAfterTutorial()
    {
        if (UsedActions != 0)
            return;
        TutorialManager.RemoveAll();
        Character?.SetActiveHighTouchCollider(false);
        TouchManager.Allowed = Gestures.All;
    }

    static IEnumerator TeachStroke()
    {
        var filter = TutorialManager.CreateFilter();
        var arrow = TutorialManager.CreateArrow(filter?.Node);
        if (Character?.PlayerCollider is not { } areas)
            yield break;
        areas.SetActiveHighTouch(false, false, false);
        Character.SetActiveColliderParts(ColliderPartsType.PARTS_TOP, true);
        if (areas.GetPartsColliderRect(ColliderPartsType.PARTS_TOP) is not { } head)
            yield break;
        filter?.SetUnmaskOval(head.Parent!.Children);
        // From the side, where it hides no face.
        arrow?.SetPos(head, head.Rect.X, head.Rect.Centre.Y);
        arrow?.Node.Rotation = 0;
        arrow?.SetAnimation(ArrowAnimationKey.Swipe);
        TouchManager.Allowed = Gestures.None;
        // The arrow alone does not tell that a stroke goes there and back.
        yield return Lesson.Ask(Message.Position.Bottom, "TUTORIAL_MESSAGE_23_18_0_*");
        Templates.Load<TouchHint>("Touch/Hint", filter?.Node)?.Show("SKINSHIP_HINT_STROKE");
        TouchManager.Allowed = Gestures.Strokes;
    }

    /// <summary>Lets nothing be done but carrying the first item over, already while the words ask for it.</summary>
    static IEnumerator TeachGift()
    {
        if (TouchItemMenuUI.Instance?.GetTouchItemOnFirst() is not { } item)
        {
            SetMenusUsable(true);
            TouchUI.Instance?.ShowHint("SKINSHIP_HINT");
            yield break;
        }
        SetMenusUsable(false);
        var filter = TutorialManager.CreateFilter(item.IconRect);
        Arrow? arrow = null;
        void Point(bool isCarried)
        {
            arrow?.Node.Destroy();
            SetActive(filter, !isCarried);
            arrow = CreateDragArrow(item.IconRect, isCarried ? Instance.canvas2d?.Node : filter?.Node);
            SetOnlyCarrying(true);
        }
        item.OnCreateGrabItem = _ => Point(true);
        item.OnReleaseGrabItem = () => Point(false);
        item.OnUseItem = () =>
        {
            item.OnCreateGrabItem = null;
            item.OnReleaseGrabItem = null;
            item.OnUseItem = null;
            SetOnlyCarrying(false);
            arrow?.Node.Destroy();
        };
        Point(false);
        // A click on the present takes the words away and does nothing else.
        yield return Lesson.Ask(Message.Position.Bottom, "TUTORIAL_MESSAGE_23_18_1_*");
        Templates.Load<TouchHint>("Touch/Hint", filter?.Node)?.Show("SKINSHIP_HINT_GIFT");
    }

    static void SetOnlyCarrying(bool only)
    {
        TouchManager.Allowed = only ? Gestures.None : Gestures.All;
        ItemMenu.EnableScroll = !only;
        ItemMenu.EnableScrollAllItem(!only);
        ItemMenu.EnableViewItemInfoAllItem(!only);
    }

    /// <summary>An arrow beside the item that shows the way to the character.</summary>
    static Arrow? CreateDragArrow(Node target, Node? parent)
    {
        if (TutorialManager.CreateArrow2(parent) is not { } arrow)
            return null;
        arrow.SetPos(target, -15 - target.Width / 2, target.Height / 2 - 10);
        arrow.Node.Rotation = 0;
        // The arrow's drawing ends at its node and points right: mirrored and moved on, it leads away from the item.
        arrow.Node.Scale = new(-1, 1);
        arrow.Node.Shift = new(-200, -48);
        arrow.SetAnimation(ArrowAnimationKey.Swipe);
        return arrow;
    }

    static IEnumerator TeachLimit()
    {
        TutorialManager.RemoveAll();
        Lesson.Light();
        yield return Lesson.Say(
            Message.Position.Bottom,
            "TUTORIAL_MESSAGE_23_18_6",
            "TUTORIAL_MESSAGE_23_18_2_1",
            "TUTORIAL_MESSAGE_23_18_2_2"
        );
        Lesson.PointAt(TouchUI.Instance?.rimitCountUI.tutorialMask, ArrowDir.TopLeft);
        yield return Lesson.Say(Message.Position.Bottom, "TUTORIAL_MESSAGE_23_18_2_3", "TUTORIAL_MESSAGE_23_18_2_4");
        TutorialManager.RemoveAll();
        yield return null;
        SetMenusUsable(true);
        TouchUI.Instance?.ShowHint("SKINSHIP_HINT");
    }

    /// <summary>Without the disabled look, so that the lesson's item can be picked up.</summary>
    static void SetMenusUsable(bool usable)
    {
        TouchUI.Instance?.SetItemMenuInteractable(usable, false);
        TouchUI.Instance?.SetIgnoreButtonInteractable(usable, false);
    }
}
