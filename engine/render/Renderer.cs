namespace Engine;

/// <summary>Draws the frame: cameras by depth, canvases by sorting layer and order.</summary>
public static class Renderer
{
    internal static void Draw() { }
    internal static void Reset() { }
}
