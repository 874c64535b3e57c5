namespace Engine;

using SDL;
using static SDL.SDL3;

// Where the window stands, and how large it is.
public sealed unsafe partial class WindowHost
{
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
            var centred = SDL_WINDOWPOS_CENTERED_DISPLAY(display);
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
        var scale = SDL_GetDisplayContentScale(display);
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
}
