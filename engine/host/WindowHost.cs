namespace Engine;

using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

/// <summary>How the window opens.</summary>
public sealed record WindowOptions
{
    public string Title { get; init; } = "";

    /// <summary>Name the system groups windows by, such as "org.example.game".</summary>
    public string AppId { get; init; } = "";

    /// <summary>Size in layout units, before the display's own scale.</summary>
    public int Width { get; init; } = Screen.MinWidth;
    public int Height { get; init; } = Screen.Height;

    /// <summary>How the window stood when it was last closed, which goes before the size.</summary>
    public WindowPlace? Place { get; init; }
}

/// <summary>The game in a window: SDL for the system, OpenGL and Skia for the picture.</summary>
public sealed unsafe partial class WindowHost : IHost
{
    readonly SDL_Window* window;
    readonly string title;
    readonly FramePacer pacer = new(SDL_DelayPrecise);
    Notification? announced;
    int exitCode,
        pacedFor;
    bool quit,
        isClosing,
        minimised;

    public bool Headless => false;

    public WindowHost(WindowOptions options)
    {
        title = options.Title;
        Place = options.Place ?? new();
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition"u8);
        // Otherwise the number pad's arrows would not be arrows while Num Lock is off. The other two are SDL's own choice.
        SDL_SetHint(SDL_HINT_KEYCODE_OPTIONS, "hide_numpad,french_numbers,latin_letters"u8);
        SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0"u8);
        // SDL would keep the screen awake from the start; only Device.KeepAwake does.
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1"u8);
        // Else the window of a program that is no bundle opens behind the terminal on macOS, and gets no keys.
        SDL_SetHint(SDL_HINT_MAC_BACKGROUND_APP, "0"u8);
        // Asked for a Wayland desktop that is not there, its library complains to the player.
        if (OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") is null or "")
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "x11"u8);
        SDL_SetAppMetadata(options.Title, "1", options.AppId);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new HostException($"No display was found ({SDL_GetError()}). Start the game on a desktop, or with --headless.");
        if (SDL_GetCurrentVideoDriver() == "x11")
            HandleX11Errors(&GoOnAfterX11Error);
        try
        {
            window = Open(options);
            CreateDrawing();
            Pace();
        }
        catch
        {
            Dispose();
            throw;
        }
        SDL_ShowWindow(window);
        SDL_StopTextInput(window);
        Host.Paused += Device.ApplyKeepAwake;
        Host.Resumed += Device.ApplyKeepAwake;
    }

    static SDL_Window* Open(WindowOptions options)
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 0);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DOUBLEBUFFER, 1);
        // All others open the newest that they have by themselves, macOS version 2.1.
        if (OperatingSystem.IsMacOS())
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GL_CONTEXT_PROFILE_CORE);
        var display = DisplayOf(options.Place);
        SDL_Rect free;
        if (!SDL_GetDisplayUsableBounds(display, &free) || free.w <= 0)
            free = new() { w = int.MaxValue, h = int.MaxValue };
        var (width, height) = SizeIn(free, display, options);
        var flags =
            SDL_WindowFlags.SDL_WINDOW_OPENGL
            | SDL_WindowFlags.SDL_WINDOW_RESIZABLE
            | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY
            | SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        if (options.Place is { isMaximised: true })
            flags |= SDL_WindowFlags.SDL_WINDOW_MAXIMIZED;
        if (options.Place is { isFullScreen: true })
            flags |= SDL_WindowFlags.SDL_WINDOW_FULLSCREEN;
        var window = SDL_CreateWindow(options.Title, width, height, flags);
        if (window == null)
            throw new HostException($"No window with OpenGL could be opened ({SDL_GetError()}). Install the graphics driver.");
        SDL_SetWindowMinimumSize(window, 480, 270);
        int top,
            left,
            bottom,
            right;
        // Windows puts the title bar above the screen if there is no room for it. It alone tells of a frame that is not shown yet.
        if (SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right) && top > 0)
        {
            free = new()
            {
                x = free.x + left,
                y = free.y + top,
                w = free.w - left - right,
                h = free.h - top - bottom,
            };
            (width, height) = SizeIn(free, display, options);
            SDL_SetWindowSize(window, width, height);
            SDL_SetWindowPosition(window, free.x + (free.w - width) / 2, free.y + (free.h - height) / 2);
        }
        // On the main screen the system finds a place for it.
        else if (display != SDL_GetPrimaryDisplay())
        {
            int centred = SDL_WINDOWPOS_CENTERED_DISPLAY(display);
            SDL_SetWindowPosition(window, centred, centred);
        }
        return window;
    }

    /// <summary>As the window was left, or as asked for at the display's own scale, but no larger than there is room.</summary>
    static (int Width, int Height) SizeIn(in SDL_Rect room, SDL_DisplayID display, WindowOptions options)
    {
        // The display may have become smaller since.
        if (options.Place is { width: > 0, height: > 0 } place)
            return (Math.Min(place.width, room.w), Math.Min(place.height, room.h));
        float scale = SDL_GetDisplayContentScale(display);
        if (scale <= 0)
            scale = 1;
        scale = Math.Min(scale, Math.Min((float)room.w / options.Width, (float)room.h / options.Height));
        return ((int)(options.Width * scale), (int)(options.Height * scale));
    }

    /// <summary>The screen on which the window was left, or the nearest one if that has gone.</summary>
    static SDL_DisplayID DisplayOf(WindowPlace? place)
    {
        if (place is null or { middleX: 0, middleY: 0 })
            return SDL_GetPrimaryDisplay();
        SDL_Point middle = new() { x = place.middleX, y = place.middleY };
        return SDL_GetDisplayForPoint(&middle);
    }

    /// <summary>A message of the system's own, also before there is a window; without a display nothing happens.</summary>
    public static void ShowError(string title, string message)
    {
        const uint error = 0x10;
        // Whoever starts the game inside an archive there has only the program itself, without SDL.
        if (OperatingSystem.IsWindows())
            _ = MessageBox(0, message, title, error);
        else
            SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, message, null);
    }

    [LibraryImport("user32", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBox(nint owner, string text, string title, uint kind);

    /// <summary>Without a handler X11 ends the game, so that nobody would read why its graphics do not start.</summary>
    [LibraryImport("libX11.so.6", EntryPoint = "XSetErrorHandler")]
    private static partial nint HandleX11Errors(delegate* unmanaged<nint, nint, int> handler);

    [UnmanagedCallersOnly]
    static int GoOnAfterX11Error(nint display, nint error) => 0;

    /// <summary>Has the sound card opened meanwhile, so that the first sound need not wait for it.</summary>
    public static void OpenSound() => AudioOutput.Connect();

    /// <summary>Shows a picture in the title and the task bar.</summary>
    public void SetIcon(SKImage picture)
    {
        using var icon = new SKBitmap(new SKImageInfo(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        if (!picture.ReadPixels(icon.Info, icon.GetPixels()))
            return;
        var surface = SDL_CreateSurfaceFrom(icon.Width, icon.Height, SDL_PIXELFORMAT_RGBA32, icon.GetPixels(), icon.RowBytes);
        SDL_SetWindowIcon(window, surface);
        SDL_DestroySurface(surface);
    }

    public int Run(Action frame)
    {
        // .NET alone would end the game at once, without anything that is kept when it closes.
        using var sessionEnd = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Leave);
        using var closedTerminal = PosixSignalRegistration.Create(PosixSignal.SIGHUP, Leave);
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Leave);
        // Skia gives up drawing for good when the card's memory is full, and after some faults of drivers.
        while (!quit && !skia!.IsAbandoned)
        {
            if (minimised)
            {
                SleepUntilRestored();
                continue;
            }
            if (pacedFor != WantedRate)
                Pace();
            frame();
            if (IsCovered)
                RestWhileCovered();
            else
                pacer.Wait();
        }
        isClosing = true;
        NotePlace();
        // Saving and stopping may take a moment, which nobody should have to watch.
        SDL_HideWindow(window);
        Host.RaiseQuitting();
        if (!quit)
            throw new HostException(
                "The graphics driver has stopped, or its memory is full. Close other programs and start the game again; if that does not help, install a newer driver."
            );
        return exitCode;
    }

    public WindowPlace Place { get; }

    void NotePlace()
    {
        Place.isFullScreen = FullScreen;
        Place.isMaximised = (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) != 0;
        int x,
            y,
            width,
            height;
        SDL_GetWindowPosition(window, &x, &y);
        SDL_GetWindowSize(window, &width, &height);
        (Place.middleX, Place.middleY) = (x + width / 2, y + height / 2);
        // Otherwise the size is the display's: the one to come back to stays.
        if (!Place.isFullScreen && !Place.isMaximised)
            (Place.width, Place.height) = (width, height);
    }

    /// <summary>Behind another window half the frames will do: few systems tell whether anything is still seen.</summary>
    static int WantedRate => DeviceState.Focused ? Host.FrameRate : Math.Min(Host.FrameRate, 30);

    void Pace()
    {
        pacedFor = WantedRate;
        var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window));
        int interval = pacer.Match(mode == null ? 0 : mode->refresh_rate, pacedFor);
        // Some drivers know only 0 and 1; the clock then keeps the rate.
        if (!SDL_GL_SetSwapInterval(interval))
            SDL_GL_SetSwapInterval(Math.Min(interval, 1));
    }

    /// <summary>Nothing of the window is seen, as other windows lie over it. Not every system tells.</summary>
    bool IsCovered => (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_OCCLUDED) != 0;

    /// <summary>The game goes on, but with as few frames as its clock allows, which counts a tenth of a second at most.</summary>
    void RestWhileCovered()
    {
        const int milliseconds = 80;
        var end = Environment.TickCount64 + milliseconds;
        while (IsCovered && !quit && end - Environment.TickCount64 is > 0 and var left)
        {
            SDL_Event e;
            if (SDL_WaitEventTimeout(&e, (int)left))
                Take(e);
        }
    }

    void SleepUntilRestored()
    {
        while (minimised && !quit)
        {
            SDL_Event e;
            if (SDL_WaitEventTimeout(&e, 1000))
                Take(e);
            else if (Platform.Notifications.TakeDue() is { } due)
                Announce(due);
        }
        if (announced is not { } seen)
            return;
        announced = null;
        SDL_SetWindowTitle(window, title);
        Background.Post(() => Platform.Notifications.Clicked.Invoke(seen.Id));
    }

    /// <summary>The task bar shows the notification in place of the game's name and asks for attention.</summary>
    void Announce(Notification due)
    {
        announced = due;
        SDL_SetWindowTitle(window, $"{due.Title} | {due.Text}");
        SDL_FlashWindow(window, SDL_FlashOperation.SDL_FLASH_UNTIL_FOCUSED);
    }

    public void Quit(int exitCode = 0)
    {
        this.exitCode = exitCode;
        quit = true;
    }

    void Leave(PosixSignalContext signal)
    {
        Quit();
        // A game that hangs would hold up the logout, and Ctrl+C would not end it.
        signal.Cancel = SpinWait.SpinUntil(() => isClosing, TimeSpan.FromSeconds(5));
    }

    public void ChooseFile(string folder, Action<string> chosen) => FileDialog.Open(window, folder, chosen);

    public string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    public bool FullScreen
    {
        get => (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
        set
        {
            // The size to come back to, should the game end in full screen.
            NotePlace();
            SDL_SetWindowFullscreen(window, value);
        }
    }

    public MouseCursor Cursor
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (value == MouseCursor.Hidden)
            {
                SDL_HideCursor();
                return;
            }
            SDL_ShowCursor();
            ref var made = ref cursors[(int)value];
            if (made == 0)
                made = (nint)SDL_CreateSystemCursor(
                    value switch
                    {
                        MouseCursor.Hand => SDL_SystemCursor.SDL_SYSTEM_CURSOR_POINTER,
                        MouseCursor.Text => SDL_SystemCursor.SDL_SYSTEM_CURSOR_TEXT,
                        _ => SDL_SystemCursor.SDL_SYSTEM_CURSOR_DEFAULT,
                    }
                );
            SDL_SetCursor((SDL_Cursor*)made);
        }
    }
    readonly nint[] cursors = new nint[4];

    public void SetTextEntry(SKRect? field)
    {
        if (field is not { } place)
        {
            if (SDL_TextInputActive(window))
                SDL_StopTextInput(window);
            return;
        }
        // The system puts its list of candidates beside this rectangle, in window units from the top left.
        float density = SDL_GetWindowPixelDensity(window);
        var corner = Screen.ToPixels(new(place.Left, Math.Max(place.Top, place.Bottom))) / density;
        float unit = Screen.PixelsPerUnit / density;
        SDL_Rect area = new()
        {
            x = (int)corner.X,
            y = (int)corner.Y,
            w = (int)(place.Width * unit),
            h = (int)(Math.Abs(place.Height) * unit),
        };
        SDL_SetTextInputArea(window, &area, 0);
        if (!SDL_TextInputActive(window))
            SDL_StartTextInput(window);
    }

    public void Dispose()
    {
        DisposeDrawing();
        foreach (var cursor in cursors)
            if (cursor != 0)
                SDL_DestroyCursor((SDL_Cursor*)cursor);
        Array.Clear(cursors);
        if (window != null)
            SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }
}
