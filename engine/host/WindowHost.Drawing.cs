using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine;

public sealed unsafe partial class WindowHost
{
    SDL_GLContextState* _gl;
    GRGlInterface? _glInterface;
    GRContext? _skia;
    GRBackendRenderTarget? _target;
    SKSurface? _windowSurface,
        _scaled;
    int _shownVersion = -1;

    /// <summary>Skia's connection to the graphics card.</summary>
    public GRContext Graphics => _skia!;

    void CreateDrawing()
    {
        _gl = SDL_GL_CreateContext(_window);
        if (_gl == null || !SDL_GL_MakeCurrent(_window, _gl))
            throw new HostException(
                $"OpenGL does not start ({SDL_GetError()}). Install the graphics driver, or start with --headless."
            );
        // Skia asks for EGL functions too, and some systems answer with stubs that crash.
        _glInterface = GRGlInterface.CreateOpenGl(name => name.StartsWith("egl") ? 0 : SDL_GL_GetProcAddress(name));
        _skia = _glInterface == null ? null : GRContext.CreateGl(_glInterface);
        if (_skia == null)
            throw new HostException(
                "This OpenGL is too old to draw the game. Install a newer graphics driver, or start with --headless."
            );
        Uploads.Start(_skia, UploadThread.Start(_window, _gl));
        Measure();
    }

    void Measure()
    {
        int width,
            height;
        SDL_GetWindowSizeInPixels(_window, &width, &height);
        Screen.Resize(width, height);
    }

    /// <summary>Runs until it is done, before each frame is drawn.</summary>
    internal ShaderWarmup? Warmup { get; set; }

    public SKCanvas? BeginDraw()
    {
        if (_minimised)
            return null;
        if (_shownVersion != Screen.Version)
            Remake();
        if (Warmup?.Run(_windowSurface!) == false)
        {
            Warmup.Dispose();
            Warmup = null;
        }
        return Screen.RenderScale == 1
            ? Host.Begin(_windowSurface!, Screen.PixelOffset, Screen.DrawScale)
            : Host.Begin(_scaled!, default, Screen.DrawScale);
    }

    public void Present()
    {
        if (_minimised || _windowSurface == null)
            return;
        var canvas = _windowSurface.Canvas;
        if (Screen.RenderScale != 1)
        {
            canvas.Clear(SKColors.Black);
            canvas.Save();
            canvas.Translate(Screen.PixelOffset.X, Screen.PixelOffset.Y);
            canvas.Scale(1 / Screen.RenderScale);
            canvas.DrawSurface(_scaled!, 0, 0, new SKSamplingOptions(SKFilterMode.Linear));
            canvas.Restore();
        }
        Uploads.FlushFrame(_skia!);
        PurgeCopies();
        SDL_GL_SwapWindow(_window);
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
        _skia!.GetResourceCacheUsage(out _, out long held);
        if (held > spare)
            _skia.PurgeUnlockedResources(held - spare, preferScratchResources: true);
    }

    public SKSurface CreateSurface(int width, int height) =>
        SKSurface.Create(_skia, true, new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul))
        ?? throw new InvalidOperationException($"No room for a picture of {width} x {height}");

    void Remake()
    {
        _shownVersion = Screen.Version;
        _windowSurface?.Dispose();
        _target?.Dispose();
        _scaled?.Dispose();
        _scaled = null;
        int samples,
            stencil;
        SDL_GL_GetAttribute(SDL_GLAttr.SDL_GL_MULTISAMPLESAMPLES, &samples);
        SDL_GL_GetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, &stencil);
        const uint rgba8 = 0x8058;
        _target = new GRBackendRenderTarget(
            Screen.PixelWidth,
            Screen.PixelHeight,
            samples,
            stencil,
            new GRGlFramebufferInfo(0, rgba8)
        );
        _windowSurface = SKSurface.Create(_skia, _target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        if (Screen.RenderScale != 1)
            _scaled = CreateSurface(
                (int)Math.Ceiling(Screen.Width * Screen.DrawScale),
                (int)Math.Ceiling(Screen.Height * Screen.DrawScale)
            );
    }

    void DisposeDrawing()
    {
        Uploads.Stop();
        Warmup?.Dispose();
        _scaled?.Dispose();
        _windowSurface?.Dispose();
        _target?.Dispose();
        _skia?.Dispose();
        _glInterface?.Dispose();
        if (_gl != null)
            SDL_GL_DestroyContext(_gl);
        _gl = null;
    }
}
