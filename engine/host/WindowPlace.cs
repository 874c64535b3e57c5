namespace Engine;

/// <summary>How a window stands on the desktop, in the system's own units.</summary>
public sealed class WindowPlace
{
    public int width,
        height;

    /// <summary>Its middle, which tells the screen that it is on.</summary>
    public int middleX,
        middleY;
    public bool isMaximised,
        isFullScreen;
}
