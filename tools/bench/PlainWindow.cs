/*
 * Opens an SDL window and has Skia clear a single frame in it through OpenGL, as the baseline that
 * the game's start is timed against.
 */
namespace Bench;

using SDL;
using SkiaSharp;
using static SDL.SDL3;

/// <summary>The least that shows a picture with SDL and Skia: opens, draws one frame, says so, closes.</summary>
static unsafe class PlainWindow
{
    public static int Run()
    {
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            return 3;
        var window = SDL_CreateWindow("Plain", 1334, 750, SDL_WindowFlags.SDL_WINDOW_OPENGL);
        var gl = SDL_GL_CreateContext(window);
        using var functions = GRGlInterface.CreateOpenGl(name => name.StartsWith("egl") ? 0 : SDL_GL_GetProcAddress(name));
        using var context = GRContext.CreateGl(functions);
        using var target = new GRBackendRenderTarget(1334, 750, 0, 8, new GRGlFramebufferInfo(0, 0x8058));
        using var surface = SKSurface.Create(context, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        surface.Canvas.Clear(SKColors.DarkBlue);
        context.Flush();
        SDL_GL_SwapWindow(window);
        // Processes.CompareStart stops its clock at a line that begins with this word, so it has
        // to come after the swap and keep its wording.
        Console.WriteLine("drawn");
        return 0;
    }
}
