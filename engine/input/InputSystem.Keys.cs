namespace Engine;

public static partial class InputSystem
{
    /// <summary>Hands typing to the focused text and keys to the focus ring; true if the back key was pressed.</summary>
    static bool ReadKeys()
    {
        var back = false;
        // The system lets go of all keys before it tells that another window has the focus.
        if (!DeviceState.Focused)
            FocusRing.Cancel();
        foreach (ref readonly var e in DeviceState.Events)
            switch (e.Kind)
            {
                case DeviceEventKind.Text when enabled:
                    TextFocus.Target?.Type(e.Text ?? "");
                    break;
                case DeviceEventKind.Composition when enabled:
                    TextFocus.Target?.Compose(e.Text ?? "", e.Start);
                    break;
                case DeviceEventKind.KeyDown:
                    if (enabled && TextFocus.Target is { } target && PressIn(target, e))
                        break;
                    if (e.Key == Key.Escape)
                        back |= !e.Repeat;
                    else if (enabled && TextFocus.Target == null)
                        FocusRing.Press(e.Key, e.Modifiers, e.Repeat);
                    break;
                case DeviceEventKind.KeyUp when enabled:
                    FocusRing.LetGo(e.Key);
                    break;
            }
        return back;
    }

    /// <summary>Enter that ends the typing also presses the dialog's main button. What it opens must not get that stroke.</summary>
    static bool PressIn(ITextTarget target, in DeviceEvent e)
    {
        var main = e.Key == Key.Enter ? FocusRing.MainButton?.Invoke() : null;
        if (!target.Press(e.Key, e.Modifiers))
            return false;
        if (TextFocus.Target == null && !e.Repeat)
            FocusRing.Tap(main, e.Key);
        return true;
    }
}
