namespace Common.Modal;

using KITRA;
using VemraUtil;

/// <summary>Keeps what lies behind a dialog blurred. Of several dialogs only the topmost stays sharp.</summary>
public sealed class ModalBlur : ObjectSetBase
{
    /// <summary>The share of light that a dialog's veil lets through.</summary>
    internal const float LightOfOne = .45f;

    /// <summary>Open dialogs and those that are closing, the latest last.</summary>
    static readonly List<ModalBlur> shown = [];

    /// <summary>Hide the launcher's button while this dialog is open.</summary>
    public bool isDisableLauncher = true;

    Canvas[] canvases = [];
    Hold? hold;

    protected override void OnEnable()
    {
        canvases = [.. Node.GetAll<Canvas>()];
        MoveTo(Layer.Modal);
        Top?.MoveTo(Layer.UI);
        hold = new Hold(isDisableLauncher ? Off.Sharpness | Off.Launcher : Off.Sharpness);
        shown.Add(this);
        InFront.Add(this);
        DialogSeries.Opened();
        FocusRing.MainButton = DialogKeys.MainButton;
        StartRoutine(DialogKeys.GiveCaret(Node));
    }

    protected override void OnDisable()
    {
        shown.Remove(this);
        Close();
    }

    /// <summary>Dialogs call it as they begin to close, so that blur and dialog go together.</summary>
    public void Close()
    {
        if (hold == null)
            return;
        hold.Dispose();
        hold = null;
        InFront.Remove(this);
        if (Top is not { } below)
            DialogSeries.KeepBackdrop();
        else
        {
            below.MoveTo(Layer.Modal);
            if (below.Node.ActiveInTree)
                below.StartRoutine(DialogKeys.GiveCaret(below.Node));
        }
    }

    public static bool IsAnyOpen => Top != null;

    static ModalBlur? Top => InFront.Latest<ModalBlur>();

    /// <summary>The latest one, even if it is closing.</summary>
    internal static ModalBlur? Latest => shown.FindLast(static dialog => dialog.Exists());

    internal static bool IsAnyClosing => shown.Exists(static dialog => dialog.hold == null);

    /// <summary>What the veils of all dialogs together let through at this moment.</summary>
    internal static float Light =>
        shown.Aggregate(1f, (light, dialog) => light * (1 - (1 - LightOfOne) * (dialog.Node.Get<Group>()?.Alpha ?? 1)));

    public static void ResetList()
    {
        shown.ForEach(InFront.Remove);
        shown.Clear();
    }

    void MoveTo(Layer layer)
    {
        Node.SetLayer(layer);
        foreach (var canvas in canvases)
            canvas.SetCanvasCamera((int)layer);
    }
}
