namespace KITRA.SceneHome.UI;

using System.Numerics;

/// <summary>The trapdoor that shows while an icon is carried; it opens under the icon.</summary>
public sealed class AppUninstallZone : UIBase
{
    public required HitArea collider2d;
    public required Node doorOpen;

    /// <summary>Clock and options, whose place it takes.</summary>
    public required Node covered;

    public bool IsOpen
    {
        set => doorOpen.Active = value;
    }

    public void SetShown(bool shown)
    {
        IsOpen = false;
        SetActive(this, shown);
        covered.Active = !shown;
        PhoneUIManager.Instance?.IsActiveUI = !shown;
    }

    public bool Contains(Node icon) => collider2d is { IsActive: true } && collider2d.Contains(icon.ToWorld(Vector2.Zero));
}
