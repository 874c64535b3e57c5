namespace Common.Modal;

using KITRA;

/// <summary>
/// Blurs all that lies below its canvas, the phone's frame too, for a dialog that stays in its screen: a header may lie over
/// it, and messages still come. Other dialogs have a <see cref="ModalBlur"/>.
/// </summary>
public sealed class BlurBelow : Component
{
    /// <summary>Puts the phone's frame behind a dialog, and returns what puts it back.</summary>
    public static Func<Action>? MoveFrameBehind { get; set; }

    Hold? hold;
    Action? restorePhoneFrame;

    protected override void OnEnable()
    {
        InFront.Add(this);
        hold = new Hold(Off.Launcher);
        restorePhoneFrame = MoveFrameBehind?.Invoke();
        FocusRing.MainButton = DialogKeys.MainButton;
    }

    /// <summary>Dialogs switch it off as they begin to close, so that blur and dialog go together.</summary>
    protected override void OnDisable()
    {
        InFront.Remove(this);
        hold?.Dispose();
        restorePhoneFrame?.Invoke();
    }
}
