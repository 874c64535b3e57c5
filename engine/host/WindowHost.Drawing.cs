namespace Engine;

using System.Numerics;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

public sealed unsafe partial class WindowHost
{
    SDL_GLContextState* gl;
    GRGlInterface? glInterface;
    GRContext? skia;
    GRBackendRenderTarget? target;
    SKSurface? windowSurface,
        scaled;

    /// <summary>Size of the surface that is drawn on in a lower picture quality.</summary>
    SKSizeI drawn;
    int shownVersion = -1;

    /// <summary>Skia's connection to the graphics card.</summary>
    public GRContext Graphics => skia!;

    void CreateDrawing()
    {
        gl = SDL_GL_CreateContext(window);
        if (gl == null || !SDL_GL_MakeCurrent(window, gl))
            throw new HostException(
                $"OpenGL does not start ({SDL_GetError()}). Restart the computer; if that does not help, install its graphics driver."
            );
        glInterface = GRGlInterface.CreateOpenGl(Find);
        // With a stencil buffer Skia uses shaders that need OpenGL 3; small computers and old laptops have 2.1.
        skia = glInterface == null ? null : GRContext.CreateGl(glInterface, new() { AvoidStencilBuffers = true });
        if (skia == null)
            throw new HostException(
                "This OpenGL is too old to draw the game. Install a newer graphics driver, or play without a remote desktop."
            );
        Uploads.Start(skia, UploadThread.Start(window, gl));
        Measure();
    }

    static nint Find(string function)
    {
        // Skia asks for EGL functions too, and some systems answer with stubs that crash.
        if (function.StartsWith("egl"))
            return 0;
        // Before OpenGL 3.1 Windows knows some only by the name that they had as extensions.
        return SDL_GL_GetProcAddress(function) is not 0 and var found ? found : SDL_GL_GetProcAddress(function + "ARB");
    }

    void Measure()
    {
        int width,
            height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        Screen.Resize(width, height);
    }

    /// <summary>Runs until it is done, before each frame is drawn.</summary>
    internal ShaderWarmup? Warmup { get; set; }

    public SKCanvas? BeginDraw()
    {
        if (minimised)
            return null;
        if (shownVersion != Screen.Version)
            Remake();
        if (Warmup?.Run(windowSurface!) == false)
        {
            Warmup.Dispose();
            Warmup = null;
        }
        return Screen.RenderScale == 1
            ? Host.Begin(windowSurface!, Screen.PixelOffset, Screen.DrawScale)
            : Host.Begin(scaled!, default, Screen.DrawScale);
    }

    public void Present()
    {
        if (minimised || windowSurface == null)
            return;
        var canvas = windowSurface.Canvas;
        if (Screen.RenderScale != 1)
        {
            canvas.Clear(SKColors.Black);
            canvas.Save();
            canvas.Translate(Screen.PixelOffset.X, Screen.PixelOffset.Y);
            canvas.Scale(Filled.X / drawn.Width, Filled.Y / drawn.Height);
            canvas.DrawSurface(scaled!, 0, 0, new SKSamplingOptions(SKFilterMode.Linear));
            canvas.Restore();
        }
        Uploads.FlushFrame(skia!);
        PurgeCopies();
        SDL_GL_SwapWindow(window);
    }

    /// <summary>
    /// Frees the graphics card's copies of released pictures, which would else fill a quarter of a gigabyte. The latest
    /// render targets stay: every person who fades in needs one, and making it anew takes longer than the frame.
    /// </summary>
    void PurgeCopies()
    {
        const int interval = 30;
        const long spare = 48 << 20;
        if (Clock.Frame % interval != 0)
            return;
        Uploads.FreeUnused();
        skia!.GetResourceCacheUsage(out _, out var held);
        if (held > spare)
            skia.PurgeUnlockedResources(held - spare, preferScratchResources: true);
    }

    public SKSurface CreateSurface(int width, int height) =>
        SKSurface.Create(skia, true, new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul))
        ?? throw new InvalidOperationException($"No room for a picture of {width} x {height}");

    void Remake()
    {
        shownVersion = Screen.Version;
        windowSurface?.Dispose();
        target?.Dispose();
        scaled?.Dispose();
        scaled = null;
        const uint rgba8 = 0x8058;
        target = new GRBackendRenderTarget(
            Screen.PixelWidth,
            Screen.PixelHeight,
            sampleCount: 0,
            stencilBits: 0,
            new GRGlFramebufferInfo(0, rgba8)
        );
        windowSurface = SKSurface.Create(skia, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        if (Screen.RenderScale == 1)
            return;
        // Only whole pixels: one that the layout covers in part would be a dark line at the window's edge.
        var size = Filled * Screen.RenderScale + new Vector2(.01f);
        drawn = new(Math.Max(1, (int)size.X), Math.Max(1, (int)size.Y));
        scaled = CreateSurface(drawn.Width, drawn.Height);
    }

    /// <summary>Real pixels of the window that the layout fills.</summary>
    static Vector2 Filled => Vector2.Min(Screen.Size * Screen.PixelsPerUnit, new(Screen.PixelWidth, Screen.PixelHeight));

    void DisposeDrawing()
    {
        Uploads.Stop();
        Warmup?.Dispose();
        scaled?.Dispose();
        windowSurface?.Dispose();
        target?.Dispose();
        skia?.Dispose();
        glInterface?.Dispose();
        if (gl != null)
            SDL_GL_DestroyContext(gl);
        gl = null;
    }
}
