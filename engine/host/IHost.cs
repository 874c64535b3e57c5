namespace Engine;

using System.Numerics;
using SkiaSharp;

/// <summary>What carries the frame loop: a window or nothing but a clock.</summary>
public interface IHost : IDisposable
{
    /// <summary>True if time is counted in frames and nobody watches.</summary>
    bool Headless { get; }

    /// <summary>Runs <paramref name="frame"/> at the set rate until somebody asks to quit; gives the exit code.</summary>
    int Run(Action frame);

    /// <summary>Step 1: takes what the system reported and makes it this frame's events.</summary>
    void ReadDevices();

    /// <summary>Step 8: where to draw, in layout units from the layout's top left; null if nobody looks at this frame.</summary>
    SKCanvas? BeginDraw();

    /// <summary>Shows what was drawn since <see cref="BeginDraw"/>.</summary>
    void Present();

    /// <summary>A surface the pictures of this host can be drawn to fast; the caller disposes it.</summary>
    SKSurface CreateSurface(int width, int height);

    /// <summary>Text entry for the field at this place (layout units, from the bottom left), or off with null.</summary>
    void SetTextEntry(SKRect? field);

    /// <summary>Lets the player choose a file, from that folder on. Always answers, with an empty path when there is none.</summary>
    void ChooseFile(string folder, Action<string> chosen);

    string Clipboard { get; set; }
    bool FullScreen { get; set; }

    /// <summary>How the window stood when <see cref="Run"/> ended, for the next start.</summary>
    WindowPlace Place { get; }
    MouseCursor Cursor { get; set; }

    /// <summary>Ends <see cref="Run"/> after the present frame.</summary>
    void Quit(int exitCode = 0);
}

/// <summary>Shapes of the mouse pointer.</summary>
public enum MouseCursor
{
    Arrow,
    Hand,
    Text,
    Hidden,
}

/// <summary>The host in use, and the frames a second it keeps.</summary>
public static class Host
{
    /// <summary>Null in tests that need no host.</summary>
    public static IHost? Current { get; set; }

    /// <summary>Frames a second, 30 or 60; a faster display does not raise it.</summary>
    public static int FrameRate
    {
        get;
        set { field = value <= 30 ? 30 : 60; }
    } = 60;

    /// <summary>The game was put away (minimised): no frame comes until <see cref="Resumed"/>.</summary>
    public static event Action? Paused;
    public static event Action? Resumed;

    /// <summary>The last call before the game ends, however it was closed.</summary>
    public static event Action? Quitting;
    public static event Action? LowMemory;

    /// <summary>Makes what was posted this frame's events; being minimised, for real or by a test, means pause.</summary>
    internal static void BeginFrame()
    {
        var hadFocus = DeviceState.Focused;
        DeviceState.BeginFrame();
        if (hadFocus && !DeviceState.Focused)
            FrameLoop.LoseFocus();
        if (FrameLoop.IsPaused != DeviceState.Minimised)
            Pause(DeviceState.Minimised);
    }

    /// <summary>The computer has slept, which counts as if the game had been minimised meanwhile.</summary>
    internal static void Interrupt()
    {
        Pause(true);
        Pause(false);
    }

    static void Pause(bool on)
    {
        FrameLoop.Pause(on);
        (on ? Paused : Resumed)?.Invoke();
    }

    /// <summary>Clears what a host draws on and turns pixels into layout units.</summary>
    internal static SKCanvas Begin(SKSurface surface, Vector2 offset, float scale)
    {
        var canvas = surface.Canvas;
        canvas.RestoreToCount(1);
        canvas.ResetMatrix();
        canvas.Clear(SKColors.Black);
        canvas.Save();
        canvas.Translate(offset.X, offset.Y);
        canvas.Scale(scale);
        canvas.ClipRect(SKRect.Create(Screen.Width, Screen.Height));
        return canvas;
    }

    internal static void RaiseQuitting()
    {
        FrameLoop.Quit();
        Quitting?.Invoke();
    }

    internal static void RaiseLowMemory()
    {
        FrameLoop.LowMemory();
        LowMemory?.Invoke();
    }
}
