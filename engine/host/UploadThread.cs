namespace Engine;

using System.Collections.Concurrent;
using SDL;
using static SDL.SDL3;

/// <summary>Writes textures through a second OpenGL context, which shares them with the window's.</summary>
sealed unsafe class UploadThread : IDisposable
{
    public const uint Texture2D = 0x0DE1,
        Rgba8 = 0x8058;
    const uint Rgba = 0x1908,
        Bgra = 0x80E1,
        Bytes = 0x1401,
        MinFilter = 0x2801,
        Linear = 0x2601;
    static readonly TimeSpan longestFrame = TimeSpan.FromMilliseconds(50);

    readonly SDL_Window* window;
    readonly SDL_GLContextState* context;
    readonly BlockingCollection<CardCopy?> queue = [];
    readonly Thread thread;
    readonly int mainThread = Environment.CurrentManagedThreadId;
    readonly object progress = new();
    readonly ManualResetEventSlim turn = new(true);
    long added,
        done;
    volatile bool isReady;

    UploadThread(SDL_Window* window, SDL_GLContextState* context)
    {
        this.window = window;
        this.context = context;
        thread = new(Run) { Name = "Uploads", IsBackground = true };
        thread.Start();
    }

    /// <summary>Null if the driver has no second context. To be called where the window's own is current, which it is again afterwards.</summary>
    public static UploadThread? Start(SDL_Window* shown, SDL_GLContextState* current)
    {
        // Two threads must not share one window.
        var window = SDL_CreateWindow("", 16, 16, SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        if (window == null)
            return null;
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_SHARE_WITH_CURRENT_CONTEXT, 1);
        var context = SDL_GL_CreateContext(window);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_SHARE_WITH_CURRENT_CONTEXT, 0);
        SDL_GL_MakeCurrent(shown, current);
        if (context != null)
            return new(window, context);
        SDL_DestroyWindow(window);
        return null;
    }

    public void Add(CardCopy copy)
    {
        Interlocked.Increment(ref added);
        queue.Add(copy);
    }

    /// <summary>The main thread never waits.</summary>
    public void WaitUntilDone(TimeSpan longest)
    {
        if (Environment.CurrentManagedThreadId == mainThread)
            return;
        long until = Volatile.Read(ref added),
            end = Environment.TickCount64 + (long)longest.TotalMilliseconds;
        lock (progress)
            while (done < until && end - Environment.TickCount64 is > 0 and var left)
                Monitor.Wait(progress, (int)left);
    }

    /// <summary>
    /// Until the main thread has drawn, no further picture is begun: the driver's lock is unfair,
    /// and a frame would wait for all that are queued.
    /// </summary>
    public void GiveWay(bool on)
    {
        if (on)
            turn.Reset();
        else
            turn.Set();
    }

    void Run()
    {
        isReady = SDL_GL_MakeCurrent(window, context);
        while (queue.Take() is { } copy)
        {
            turn.Wait(longestFrame);
            copy.Write(isReady ? Upload : static _ => 0);
            lock (progress)
            {
                done++;
                Monitor.PulseAll(progress);
            }
        }
        SDL_GL_MakeCurrent(null, null);
    }

    static uint Upload(CardCopy copy)
    {
        uint texture;
        genTextures(1, &texture);
        bindTexture(Texture2D, texture);
        texParameter(Texture2D, MinFilter, (int)Linear);
        texImage(Texture2D, 0, (int)Rgba8, copy.Width, copy.Height, 0, copy.IsBgra ? Bgra : Rgba, Bytes, copy.Pixels);
        bindTexture(Texture2D, 0);
        // Only what is finished is sure to be seen by the other context.
        finish();
        if (getError() == 0)
            return texture;
        // Too large for the card: Skia draws such a picture in pieces.
        deleteTextures(1, &texture);
        return 0;
    }

    static readonly delegate* unmanaged<int, uint*, void> genTextures = (delegate* unmanaged<
        int,
        uint*,
        void>)SDL_GL_GetProcAddress("glGenTextures");
    static readonly delegate* unmanaged<int, uint*, void> deleteTextures = (delegate* unmanaged<
        int,
        uint*,
        void>)SDL_GL_GetProcAddress("glDeleteTextures");
    static readonly delegate* unmanaged<uint, uint, void> bindTexture = (delegate* unmanaged<
        uint,
        uint,
        void>)SDL_GL_GetProcAddress("glBindTexture");
    static readonly delegate* unmanaged<uint, uint, int, void> texParameter = (delegate* unmanaged<
        uint,
        uint,
        int,
        void>)SDL_GL_GetProcAddress("glTexParameteri");
    static readonly delegate* unmanaged<uint, int, int, int, int, int, uint, uint, nint, void> texImage = (delegate* unmanaged<
        uint,
        int,
        int,
        int,
        int,
        int,
        uint,
        uint,
        nint,
        void>)SDL_GL_GetProcAddress("glTexImage2D");
    static readonly delegate* unmanaged<void> finish = (delegate* unmanaged<void>)SDL_GL_GetProcAddress("glFinish");

    static readonly delegate* unmanaged<uint> getError = (delegate* unmanaged<uint>)SDL_GL_GetProcAddress("glGetError");

    public void Dispose()
    {
        isReady = false;
        queue.Add(null);
        thread.Join();
        SDL_GL_DestroyContext(context);
        SDL_DestroyWindow(window);
    }
}
