namespace Engine;

public static partial class Input
{
    static List<DeviceEvent> waiting = [],
        due = [];

    /// <summary>Touches that have changed all they may in this frame; bit n stands for touch n.</summary>
    static int full;
    static bool byMouse,
        mirrored;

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
        Mirror();
        if (!MultiTouch)
            for (var i = 0; i < touches.Count; i++)
                if (touches[i].Id > 0 && touches[i].Phase != TouchPhase.Ended)
                    touches[i] = touches[i] with { Phase = TouchPhase.Cancelled };
        Shake();
    }

    static void Take(in DeviceEvent e)
    {
        switch (e.Kind)
        {
            case DeviceEventKind.PointerDown when e.Id == 0:
                Change(e, 0, TouchPhase.Began);
                break;
            case DeviceEventKind.PointerMove:
                Change(e, 0, TouchPhase.Moved);
                break;
            case DeviceEventKind.PointerUp when e.Id == 0:
                Change(e, 0, TouchPhase.Ended);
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

    static void Change(in DeviceEvent e, int id, TouchPhase to)
    {
        if ((full & 1 << id) != 0)
        {
            waiting.Add(e);
            return;
        }
        var at = IndexOf(id);
        if (at < 0)
        {
            if (to != TouchPhase.Began || id > 0 && !MultiTouch)
                return;
            byMouse = e.Kind == DeviceEventKind.PointerDown || byMouse && id > 0;
            touches.Add(new(id, TouchPhase.Began, e.Position, default));
            return;
        }
        var old = touches[at];
        var over = old.Phase is TouchPhase.Ended or TouchPhase.Cancelled;
        if (over ? to != TouchPhase.Began : to == TouchPhase.Began)
            return;
        if (over || old.Phase == TouchPhase.Began)
        {
            full |= 1 << id;
            waiting.Add(e);
            return;
        }
        if (to == TouchPhase.Moved && e.Position == old.Position)
            return;
        touches[at] = new(id, to, e.Position, old.Delta + e.Position - old.Position);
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
            && byMouse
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
        byMouse = false;
        mirrored = false;
        Acceleration = Rest;
    }
}
