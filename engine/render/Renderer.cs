namespace Engine;

using SkiaSharp;

/// <summary>Draws the frame: cameras by depth, canvases by sorting layer and order.</summary>
public static class Renderer
{
    static readonly DrawList frame = new();
    static readonly StillPicture below = new(DrawLayer.Below),
        above = new(DrawLayer.Above);
    static long shown = -1;
    static bool isWarm;

    /// <summary>Graphics that were in view in the last frame.</summary>
    public static int Count => frame.Count;

    internal static void Draw()
    {
        frame.Collect();
        if (Host.Current is not { } host || host.BeginDraw() is not { } canvas)
            return;
        shown = Clock.Frame;
        frame.DrawKeeping(DrawTarget.Of(canvas), below, above);
        host.Present();
    }

    /// <summary>Compiles the shaders that screens need, a few in each of the next frames; a second call does nothing. Belongs where the player rests.</summary>
    public static void WarmUp()
    {
        if (isWarm || Host.Current is not WindowHost window)
            return;
        isWarm = true;
        window.Warmup = new(window.Graphics, frame);
    }

    /// <summary>Draws the last frame once more, as it was, whatever has happened to its nodes since.</summary>
    internal static void Replay(SKCanvas canvas) => frame.Draw(DrawTarget.Of(canvas) with { Again = true });

    /// <summary>Processor time that each graphic of the last frame takes, the dearest first: tells most where there is no graphics card.</summary>
    public static List<(string Name, double Milliseconds)> Costs(WindowHost host)
    {
        using var surface = host.CreateSurface(Screen.PixelWidth, Screen.PixelHeight);
        surface.Canvas.Scale(Screen.DrawScale);
        var costs = frame.Costs(surface, () => host.Graphics.Flush(submit: true, synchronous: true));
        costs.Sort((a, b) => b.Milliseconds.CompareTo(a.Milliseconds));
        return costs;
    }

    /// <summary>Has all that is on the screen ask for its pictures; what is kept as one does not do so by itself.</summary>
    internal static void AskForPictures()
    {
        if (Clock.Frame <= shown + 1)
            frame.AskForPictures();
    }

    internal static void Reset()
    {
        shown = -1;
        frame.Clear();
        below.Dispose();
        above.Dispose();
        DrawOrder.Reset();
    }
}
