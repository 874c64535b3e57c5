namespace Engine;

/// <summary>How a window stands on the desktop, in the system's own units.</summary>
public sealed class WindowPlace
{
    public int width,
        height;
    public bool isMaximised,
        isFullScreen;
}
