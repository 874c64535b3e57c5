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
    SKImage? icon;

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
        icon = picture;
        ShowIcon(picture);
    }

    void ShowIcon(SKImage? picture)
    {
        if (picture == null)
            return;
        using var pixels = new SKBitmap(
            new SKImageInfo(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul)
        );
        if (!picture.ReadPixels(pixels.Info, pixels.GetPixels()))
            return;
        var surface = SDL_CreateSurfaceFrom(
            pixels.Width,
            pixels.Height,
            SDL_PIXELFORMAT_RGBA32,
            pixels.GetPixels(),
            pixels.RowBytes
        );
        SDL_SetWindowIcon(window, surface);
        SDL_DestroySurface(surface);
    }

    public void ChooseFile(string folder, Action<string> chosen) => FileDialog.Open(window, folder, chosen);

    public string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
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
        var density = SDL_GetWindowPixelDensity(window);
        var corner = Screen.ToPixels(new(place.Left, Math.Max(place.Top, place.Bottom))) / density;
        var unit = Screen.PixelsPerUnit / density;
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
