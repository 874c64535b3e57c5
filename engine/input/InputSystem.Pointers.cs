namespace Engine;

using System.Numerics;

public static partial class InputSystem
{
    /// <summary>So long something must have been in view before it takes a press.</summary>
    const float SecondsToSee = .3f;

    /// <summary>The same for what spends or decides something where the last press was, see <see cref="Control.MustBeMeant"/>.</summary>
    public const float SecondsToDecide = .7f;

    static readonly PointerEvent?[] pointers = new PointerEvent[10];
    static Vector2 lastPress;

    static PointerEvent Pointer(int id) => pointers[id] ??= new() { Id = id };

    internal static bool IsDragging(int id) => Pointer(id).IsDragging;

    /// <summary>Nobody can have seen it yet: a press now is meant for what lay there before, and does nothing.</summary>
    public static bool IsTooSoon(Node target) =>
        Clock.UnscaledTime - Math.Max(target.SeenSince, InFront.UncoveredAt(target))
        < (MayPassUnread(target) ? SecondsToDecide : SecondsToSee);

    /// <summary>Whoever clicks on and on at one spot may not read what comes there; whoever moves to it has seen it.</summary>
    static bool MayPassUnread(Node target) =>
        target.Get<Control>() is { MustBeMeant: true } && target.Rect.Contains(target.FromScreen(lastPress));

    static void UpdatePointers()
    {
        var touches = Input.Touches;
        for (var i = 0; i < touches.Count && enabled; i++)
            Follow(touches[i]);
        if (!enabled)
            return;
        var mouse = Pointer(0);
        if (!mouse.IsDown && touches.Count == 0)
        {
            if (DeviceState.PointerInside)
                MoveTo(mouse, DeviceState.Pointer);
            else
                Hover(mouse, null);
        }
        foreach (ref readonly var e in DeviceState.Events)
            if (e.Kind == DeviceEventKind.Wheel && enabled)
            {
                mouse.Wheel = e.Delta;
                PointerStep.Wheel.Send(HitTest(e.Position)?.Node, mouse);
            }
        ShowCursor(mouse);
    }

    static void ShowCursor(PointerEvent mouse)
    {
        if (Host.Current is not { Cursor: not MouseCursor.Hidden } host)
            return;
        var control = mouse.Hovered.Exists() ? mouse.Hovered.Get<Control>() : null;
        host.Cursor =
            control is not { IsInteractable: true } ? MouseCursor.Arrow
            : control is TextInput ? MouseCursor.Text
            : MouseCursor.Hand;
    }

    static void Follow(in Touch touch)
    {
        var e = Pointer(touch.Id);
        if (touch.Phase == TouchPhase.Began)
        {
            FocusRing.Hide();
            Press(e, touch.Position);
            return;
        }
        // Pressed while events were off: nobody knows of it.
        if (!e.IsDown)
            return;
        MoveTo(e, touch.Position);
        if (touch.Phase == TouchPhase.Ended && e.IsDown)
            Release(e, true);
        else if (touch.Phase == TouchPhase.Cancelled)
            Cancel(e);
    }

    internal static void Press(PointerEvent e, Vector2 place)
    {
        e.Delta = default;
        e.Position = place;
        e.PressPosition = place;
        e.PressTime = Clock.RealTime;
        e.IsDown = true;
        e.IsDragging = false;
        e.Hit = HitTest(place);
        var hit = e.Hit?.Node;
        if (TextFocus.Target is { } target && hit?.IsWithin(target.Node) != true)
            TextFocus.Set(null);
        Hover(e, hit);
        e.Clickable = PointerStep.Click.Find(hit);
        e.Dragged = PointerStep.Drag.Find(hit);
        e.Pressed = PointerStep.Down.Find(hit) ?? e.Clickable;
        if (e.Clickable != null && IsTooSoon(e.Clickable))
        {
            e.Pressed = null;
            e.Clickable = null;
        }
        lastPress = place;
        e.UseThreshold = true;
        PointerStep.Down.SendTo(e.Pressed, e);
        PointerStep.PotentialDrag.SendTo(e.Dragged, e);
    }

    static void MoveTo(PointerEvent e, Vector2 place)
    {
        e.Delta = place - e.Position;
        e.Position = place;
        e.Hit = HitTest(place);
        Hover(e, e.Hit?.Node);
        if (e.Delta == default)
            return;
        PointerStep.Move.Send(e.Hit?.Node, e);
        if (!e.IsDown || !e.Dragged.Exists())
            return;
        if (!e.IsDragging)
        {
            if (e.UseThreshold && Vector2.Distance(place, e.PressPosition) < ThresholdOf(e))
                return;
            e.IsDragging = true;
            if (e.Pressed != e.Dragged)
                LetGo(e);
            PointerStep.BeginDrag.SendTo(e.Dragged, e);
        }
        PointerStep.Drag.SendTo(e.Dragged, e);
    }

    /// <summary>A hand slips a little on the button that it presses: a list or page takes the press from it only after a longer way.</summary>
    static int ThresholdOf(PointerEvent e)
    {
        const int slip = 20;
        return e.Pressed.Exists() && e.Pressed != e.Dragged ? Math.Max(slip, DragThreshold) : DragThreshold;
    }

    /// <summary>Up, click, drop, end of the drag. What a handler ends on the way, by switching events off, is over.</summary>
    internal static void Release(PointerEvent e, bool clicks)
    {
        var hit = e.Hit?.Node;
        var clickable = e.Clickable;
        LetGo(e);
        if (clicks && enabled && clickable.Exists() && PointerStep.Click.Find(hit) == clickable)
        {
            clickedAt = Clock.Frame;
            PointerStep.Click.SendTo(clickable, e);
        }
        if (clicks && enabled && e.IsDragging)
            PointerStep.Drop.Send(hit, e);
        EndDrag(e);
        e.IsDown = false;
        // A finger that is gone is over nothing; the mouse stays.
        if (!DeviceState.PointerInside || e != pointers[0])
            Hover(e, null);
    }

    /// <summary>The pressed node gets up and will get no click.</summary>
    static void LetGo(PointerEvent e)
    {
        var pressed = e.Pressed;
        e.Pressed = null;
        e.Clickable = null;
        PointerStep.Up.SendTo(pressed, e);
    }

    static void EndDrag(PointerEvent e)
    {
        var dragged = e.Dragged;
        e.Dragged = null;
        if (e.IsDragging)
            PointerStep.EndDrag.SendTo(dragged, e);
        e.IsDragging = false;
    }

    internal static void Cancel(PointerEvent e)
    {
        Release(e, false);
        Hover(e, null);
    }

    static void CancelAll()
    {
        foreach (var pointer in pointers)
            if (pointer != null)
                Cancel(pointer);
        FocusRing.Cancel();
    }

    static void Hover(PointerEvent e, Node? hit)
    {
        var next = PointerStep.Enter.Find(hit) ?? PointerStep.Exit.Find(hit);
        if (next == e.Hovered)
            return;
        var old = e.Hovered;
        e.Hovered = next;
        PointerStep.Exit.SendTo(old, e);
        PointerStep.Enter.SendTo(next, e);
    }
}
