namespace Engine;

public static partial class InputSystem
{
    /// <summary>Hands typing to the focused text and keys to the focus ring; true if the back key was pressed.</summary>
    static bool ReadKeys()
    {
        var back = false;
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
                    if (enabled && TextFocus.Target is { } target && target.Press(e.Key, e.Modifiers))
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
}
