using SkiaSharp;

namespace Engine;

/// <summary>Draws the frame: cameras by depth, canvases by sorting layer and order.</summary>
public static class Renderer
{
    static readonly DrawList frame = new();
    static readonly StillPicture still = new();

    /// <summary>Graphics that were in view in the last frame.</summary>
    public static int Count => frame.Count;

    internal static void Draw()
    {
        frame.Collect();
        if (Host.Current is not { } host || host.BeginDraw() is not { } canvas) return;
        frame.DrawKeeping(DrawTarget.Of(canvas), still);
        host.Present();
    }

    /// <summary>Draws the last frame once more, as it was, whatever has happened to its nodes since.</summary>
    internal static void Replay(SKCanvas canvas) => frame.Draw(DrawTarget.Of(canvas) with { Again = true });

    internal static void Reset()
    {
        frame.Clear();
        still.Dispose();
        DrawOrder.Reset();
    }
}
