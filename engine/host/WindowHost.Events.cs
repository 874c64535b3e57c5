namespace Engine;

using System.Numerics;
using SDL;
using static SDL.SDL3;

public sealed unsafe partial class WindowHost
{
    readonly SDL_FingerID[] fingers = new SDL_FingerID[10];
    bool enterIsOurs;

    public void ReadDevices()
    {
        SDL_Event e;
        while (SDL_PollEvent(&e))
            Take(e);
        Host.BeginFrame();
    }

    void Take(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                Quit();
                break;
            case SDL_EventType.SDL_EVENT_LOW_MEMORY:
                Host.RaiseLowMemory();
                skia!.PurgeUnlockedResources(false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                Measure();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_CHANGED:
                Pace();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                minimised = true;
                DeviceState.Post(new(DeviceEventKind.Minimised));
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED when minimised:
                minimised = false;
                DeviceState.Post(new(DeviceEventKind.Restored));
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                DeviceState.Post(new(DeviceEventKind.FocusGained));
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                // Fingers lifted over another window may never be reported.
                Array.Clear(fingers);
                DeviceState.Post(new(DeviceEventKind.FocusLost));
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE:
                DeviceState.Post(new(DeviceEventKind.PointerLeft));
                break;

            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                DeviceState.Post(new(DeviceEventKind.PointerMove) { Position = FromWindow(e.motion.x, e.motion.y) });
                break;
            // macOS also tells of presses beside the picture, as on the title bar, with the place where the mouse left it.
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when e.button.windowID == 0:
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN
            or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when e.button.button is >= 1 and <= 3:
                DeviceState.Post(
                    new(e.button.down ? DeviceEventKind.PointerDown : DeviceEventKind.PointerUp)
                    {
                        Position = FromWindow(e.button.x, e.button.y),
                        Id = e.button.button switch
                        {
                            1 => 0,
                            3 => 1,
                            _ => 2,
                        },
                    }
                );
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                DeviceState.Post(
                    new(DeviceEventKind.Wheel)
                    {
                        Position = FromWindow(e.wheel.mouse_x, e.wheel.mouse_y),
                        Delta = new(e.wheel.x, e.wheel.y),
                    }
                );
                break;

            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
                TakeFinger(e.tfinger, DeviceEventKind.TouchDown);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
                TakeFinger(e.tfinger, DeviceEventKind.TouchMove);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_UP:
                TakeFinger(e.tfinger, DeviceEventKind.TouchUp);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                TakeFinger(e.tfinger, DeviceEventKind.TouchCancelled);
                break;

            case SDL_EventType.SDL_EVENT_KEY_DOWN
            or SDL_EventType.SDL_EVENT_KEY_UP:
                TakeKey(e.key);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                DeviceState.Text(e.text.GetText() ?? "");
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                DeviceState.Post(
                    new(DeviceEventKind.Composition)
                    {
                        Text = e.edit.GetText() ?? "",
                        Start = e.edit.start,
                        Length = e.edit.length,
                    }
                );
                break;
        }
    }

    void TakeKey(in SDL_KeyboardEvent e)
    {
        var key = Keymap.Find(e.key);
        var modifiers = Keymap.Modifiers(e.mod);
        var isForFullScreen = key == Key.F11 || key == Key.Enter && (modifiers & KeyModifiers.Alt) != 0;
        if (isForFullScreen && e.down && !e.repeat)
        {
            FullScreen = !FullScreen;
            enterIsOurs = key == Key.Enter;
        }
        if (key == Key.Enter && enterIsOurs)
        {
            // Alt may be let go first; the game must not see half of the stroke.
            enterIsOurs = e.down;
            return;
        }
        DeviceState.Post(
            new(e.down ? DeviceEventKind.KeyDown : DeviceEventKind.KeyUp)
            {
                Key = key,
                Modifiers = modifiers,
                Repeat = e.repeat,
            }
        );
    }

    void TakeFinger(in SDL_TouchFingerEvent e, DeviceEventKind kind)
    {
        var finger = Array.IndexOf(fingers, e.fingerID);
        if (finger < 0)
        {
            if (kind != DeviceEventKind.TouchDown)
                return;
            finger = Array.IndexOf(fingers, default);
            if (finger < 0)
                return;
            fingers[finger] = e.fingerID;
        }
        if (kind is DeviceEventKind.TouchUp or DeviceEventKind.TouchCancelled)
            fingers[finger] = default;
        DeviceState.Post(
            new(kind) { Position = Screen.FromPixels(e.x * Screen.PixelWidth, e.y * Screen.PixelHeight), Id = finger }
        );
    }

    Vector2 FromWindow(float x, float y)
    {
        var density = SDL_GetWindowPixelDensity(window);
        return Screen.FromPixels(x * density, y * density);
    }
}
