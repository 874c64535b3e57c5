namespace KITRA.SceneHome.UI;

using System.Numerics;
using Engine;

/// <summary>The trapdoor that shows while an icon is carried; it opens under the icon.</summary>
public sealed class AppUninstallZone : UIBase
{
    public HitArea? collider2d;
    public Node? doorOpen;

    /// <summary>Clock and options, whose place it takes.</summary>
    public Node? covered;

    public bool IsOpen
    {
        set => SetActive(doorOpen, value);
    }

    public void SetShown(bool shown)
    {
        IsOpen = false;
        SetActive(this, shown);
        SetActive(covered, !shown);
        PhoneUIManager.Instance?.IsActiveUI = !shown;
    }

    public bool Contains(Node icon) => collider2d is { IsActive: true } && collider2d.Contains(icon.ToWorld(Vector2.Zero));
}
