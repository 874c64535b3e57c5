namespace Engine;

public static partial class Input
{
    /// <summary>Stands for the mouse where fingers have their numbers.</summary>
    const int Mouse = -1;

    /// <summary>Who clicks faster than frames come would else see the game click on by itself.</summary>
    const int MostWaitingPresses = 2;

    static List<DeviceEvent> waiting = [],
        due = [];

    /// <summary>The touches of which more waits for the next frame; bit n stands for touch n.</summary>
    static int full;

    /// <summary>The finger or mouse that began touch 0, and alone moves and ends it.</summary>
    static int holder;
    static bool mirrored;

    /// <summary>Brings the touches one frame further. One that begins and ends between two frames is shown in both states, one frame each.</summary>
    internal static void Read()
    {
        for (var i = touches.Count - 1; i >= 0; i--)
            if (touches[i].Phase is TouchPhase.Ended or TouchPhase.Cancelled)
                touches.RemoveAt(i);
            else
                touches[i] = touches[i] with { Phase = TouchPhase.Stationary, Delta = default };
        full = 0;
        (waiting, due) = (due, waiting);
        foreach (var e in due)
            Take(e);
        due.Clear();
        foreach (ref readonly var e in DeviceState.Events)
            Take(e);
        // The latest ones are meant for what is on the screen now.
        while (waiting.Count(IsPress) > MostWaitingPresses)
            waiting.RemoveAt(waiting.FindIndex(IsPress));
        Mirror();
        if (!MultiTouch)
            for (var i = 0; i < touches.Count; i++)
                if (touches[i].Id > 0 && touches[i].Phase != TouchPhase.Ended)
                    touches[i] = touches[i] with { Phase = TouchPhase.Cancelled };
        Shake();
    }

    static bool IsPress(DeviceEvent e) =>
        e is { Kind: DeviceEventKind.TouchDown } or { Kind: DeviceEventKind.PointerDown, Id: 0 };

    static void Take(in DeviceEvent e)
    {
        switch (e.Kind)
        {
            case DeviceEventKind.PointerDown when e.Id == 0:
                Change(e, Mouse, TouchPhase.Began);
                break;
            case DeviceEventKind.PointerMove:
                Change(e, Mouse, TouchPhase.Moved);
                break;
            case DeviceEventKind.PointerUp when e.Id == 0:
                Change(e, Mouse, TouchPhase.Ended);
                break;
            case DeviceEventKind.TouchDown:
                Change(e, e.Id, TouchPhase.Began);
                break;
            case DeviceEventKind.TouchMove:
                Change(e, e.Id, TouchPhase.Moved);
                break;
            case DeviceEventKind.TouchUp:
                Change(e, e.Id, TouchPhase.Ended);
                break;
            case DeviceEventKind.TouchCancelled:
                Change(e, e.Id, TouchPhase.Cancelled);
                break;
            case DeviceEventKind.FocusLost or DeviceEventKind.Minimised:
                CancelAll();
                break;
        }
    }

    static void Change(in DeviceEvent e, int by, TouchPhase to)
    {
        var id = MultiTouch && by > 0 ? by : 0;
        var at = IndexOf(id);
        if ((full & 1 << id) != 0)
            waiting.Add(e);
        else if (to == TouchPhase.Began)
            Begin(e, by, id, at);
        else if (at >= 0 && (id > 0 || by == holder))
            GoOn(e, to, at);
    }

    static void Begin(in DeviceEvent e, int by, int id, int at)
    {
        if (at < 0)
        {
            if (id == 0)
                holder = by;
            touches.Add(new(id, TouchPhase.Began, e.Position, default));
            return;
        }
        var before = touches[at];
        // A press may be reported twice, as one of a finger and as one of the mouse.
        if (before.Phase == TouchPhase.Began && (by == Mouse || holder == Mouse))
            return;
        Delay(e, id);
        // What is carried has not been let go.
        if (before.Phase is TouchPhase.Moved or TouchPhase.Stationary)
            touches[at] = before with { Phase = InputSystem.IsDragging(id) ? TouchPhase.Cancelled : TouchPhase.Ended };
    }

    static void GoOn(in DeviceEvent e, TouchPhase to, int at)
    {
        var touch = touches[at];
        if (touch.Phase == TouchPhase.Began)
            Delay(e, touch.Id);
        else if (
            touch.Phase is TouchPhase.Moved or TouchPhase.Stationary
            && (to != TouchPhase.Moved || e.Position != touch.Position)
        )
            touches[at] = new(touch.Id, to, e.Position, touch.Delta + e.Position - touch.Position);
    }

    /// <summary>Each frame shows one state of a touch: a press, and the end of the one before it, are seen by themselves.</summary>
    static void Delay(in DeviceEvent e, int id)
    {
        full |= 1 << id;
        waiting.Add(e);
    }

    static int IndexOf(int id)
    {
        for (var i = 0; i < touches.Count; i++)
            if (touches[i].Id == id)
                return i;
        return -1;
    }

    /// <summary>What is let go over another window is never reported.</summary>
    static void CancelAll()
    {
        waiting.Clear();
        for (var i = 0; i < touches.Count; i++)
            touches[i] = touches[i] with { Phase = TouchPhase.Cancelled, Delta = default };
    }

    static void Mirror()
    {
        var first = Find(0);
        var wanted =
            MultiTouch
            && holder == Mouse
            && first is { Phase: not (TouchPhase.Ended or TouchPhase.Cancelled) }
            && DeviceState.IsHeld(Key.Control);
        if (!wanted && !mirrored)
            return;
        var place = first is { } f ? Screen.Size - f.Position : Find(1)?.Position ?? default;
        var e = new DeviceEvent(DeviceEventKind.TouchMove) { Position = place, Id = 1 };
        if (wanted != mirrored)
            e = e with { Kind = wanted ? DeviceEventKind.TouchDown : DeviceEventKind.TouchUp };
        mirrored = wanted;
        Take(e);
    }

    internal static void Reset()
    {
        touches.Clear();
        waiting.Clear();
        MultiTouch = false;
        mirrored = false;
        Acceleration = Rest;
    }
}
