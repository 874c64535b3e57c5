namespace KITRA.SceneHome.UI.MenuIcon;

using System.Numerics;
using WholeInput;
using Touch = WholeInput.MultiInputSystem.MultiTouchInfo;

// A held icon follows the finger: to another slot of its grid, or onto the uninstall zone.
public abstract partial class MenuIconBase
{
    const float longPressTime = .3f;
    const float LiftTime = .1f,
        LiftScale = 1.1f,
        LiftTilt = 6;

    /// <summary>Seconds that the icon must rest on another before they change places.</summary>
    const float SwapTime = .25f;

    /// <summary>World units within which it counts as resting there: under half a slot, or the two would swap back and forth.</summary>
    const float SwapDistance = .62f;
    const float GlideSpeed = 15;

    [Runtime]
    public Action<MenuIconBase>? OnLongPressStart,
        OnLongPressEnd;

    Routine? longPressProc,
        glideProc;
    bool exeUninstall;

    public bool EnableLongPress { private get; set; } = true;
    public bool IsActiveUninstallProc { get; set; } = true;
    public AppScrollRect? AppScroll { private get; set; }
    public AppGridUI? Grid { private get; set; }

    void LongPress()
    {
        // A held key carries nothing.
        if (!EnableLongPress || Grid == null || !Input.IsHeld())
            return;
        if (AppScroll is not { IsDragging: true } && longPressProc is not { IsRunning: true })
            longPressProc = StartRoutine(LongPressProc());
    }

    IEnumerator LongPressProc()
    {
        // The frame lets the caller store this routine's handle before the press ends.
        yield return null;
        glideProc?.Stop();
        OnLongPressStart?.Invoke(this);
        AppMenuManager.EnableUnInstallZone = IsActiveUninstallProc;
        SePlayer.PlaySE(SeId.IconLifted, false);
        Tween.Scale(Node, new(LiftScale), LiftTime);
        Tween.Turn(Node, LiftTilt, LiftTime);
        try
        {
            yield return FollowFinger();
            if (exeUninstall)
                yield return DropThrough();
        }
        finally
        {
            OnLongPressEnd?.Invoke(this);
            AppMenuManager.EnableUnInstallZone = false;
        }
        if (exeUninstall)
        {
            AppMenuManager.UnInstallAppIcon(this);
            yield break;
        }
        SePlayer.PlaySE(SeId.IconPut, false);
        Tween.Scale(Node, Vector2.One, LiftTime);
        Tween.Turn(Node, 0, LiftTime);
        Tween.Move(Node, Vector2.Zero, LiftTime);
    }

    IEnumerator FollowFinger()
    {
        var grip = WorldPosition - Finger;
        MenuIconBase? restingOn = null;
        float iconCollideTime = 0;
        BringToFront();
        while (MultiInputSystem.GetTouchInfo() is Touch.MOVED or Touch.HOLD_DOWN)
        {
            Node.Position = new(Finger + grip, Node.Position.Z);
            exeUninstall = AppMenuManager.UninstallZone?.Contains(Node) ?? false;
            AppMenuManager.UninstallZone?.IsOpen = exeUninstall;

            var other = FindIconBelow();
            iconCollideTime = other == restingOn ? iconCollideTime + Clock.Delta : 0;
            restingOn = other;
            if (other != null && iconCollideTime > SwapTime)
            {
                AppMenuManager.ReOrderAppIcon(this, other);
                BringToFront();
                restingOn = null;
            }
            yield return null;
        }
    }

    IEnumerator DropThrough()
    {
        SePlayer.PlaySE(SeId.Cancel, false);
        Tween.Turn(Node, 90, .18f, Curve.Fall);
        yield return Tween.Scale(Node, Vector2.Zero, .18f, Curve.Fall);
    }

    Vector2 WorldPosition => Node.ToWorld(Vector2.Zero);

    static Vector2 Finger => SceneHome.Camera2d?.ScreenToWorld(MultiInputSystem.GetTouchPosition().AsVector2()) ?? default;

    MenuIconBase? FindIconBelow() =>
        Grid?.Icons.FirstOrDefault(other =>
            other != this
            && other.glideProc is not { IsRunning: true }
            && Vector2.Distance(other.WorldPosition, WorldPosition) <= SwapDistance
        );

    /// <summary>Draws it over the other icons, those of the other grid too.</summary>
    void BringToFront()
    {
        for (var node = Node.Parent; node != null && node.Get<AppMenuManager>() == null; node = node.Parent)
            node.SetLast();
    }

    /// <summary>Starts its way to the middle of its slot.</summary>
    public void Glide()
    {
        glideProc?.Stop();
        glideProc = StartRoutine(MoveDefaultPos());
    }

    public IEnumerator MoveDefaultPos()
    {
        try
        {
            while (Node.AnchoredPosition.LengthSquared() > .01f)
            {
                Node.AnchoredPosition *= 1 - Math.Clamp(Clock.Delta * GlideSpeed, 0, 1);
                yield return null;
            }
        }
        finally
        {
            Node.AnchoredPosition = Vector2.Zero;
        }
    }

    /// <summary>Puts it upright into its slot, as if it had never been carried.</summary>
    public void InitializeStatus()
    {
        Tween.Turn(Node, 0, 0);
        Tween.Scale(Node, Vector2.One, 0);
        Node.AnchoredPosition = Vector2.Zero;
        Parts.button?.Initialize();
        exeUninstall = false;
    }
}
