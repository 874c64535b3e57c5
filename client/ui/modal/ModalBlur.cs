namespace Common.Modal;

using KITRA;
using VemraUtil;

/// <summary>Keeps what lies behind a dialog blurred. Of several dialogs only the topmost stays sharp.</summary>
public sealed class ModalBlur : ObjectSetBase
{
    /// <summary>The share of light that a dialog's veil lets through.</summary>
    internal const float LightOfOne = .45f;

    static readonly List<ModalBlur> list = [];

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
        if (list.Count > 0 && list[^1].Exists())
            list[^1].MoveTo(Layer.UI);
        hold = new Hold(isDisableLauncher ? Off.Sharpness | Off.Launcher : Off.Sharpness);
        list.Add(this);
        shown.Add(this);
        Openings++;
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
        list.Remove(this);
        if (list.Count == 0)
            DialogSeries.KeepBackdrop();
        else if (list[^1] is var below && below.Exists())
        {
            below.MoveTo(Layer.Modal);
            if (below.Node.ActiveInTree)
                below.StartRoutine(DialogKeys.GiveCaret(below.Node));
        }
    }

    /// <summary>How many dialogs have opened so far, those with a <see cref="BlurBelow"/> too.</summary>
    internal static int Openings { get; set; }

    public static bool IsAnyOpen => list.Count > 0;

    /// <summary>A dialog lies open below another.</summary>
    internal static bool IsAnyCovered => list.Count > 1;

    /// <summary>The dialog that lies over all others.</summary>
    internal static ModalBlur? Top => list.FindLast(static dialog => dialog.Exists());

    /// <summary>The topmost dialog still waits for its pictures.</summary>
    internal static bool IsTopUnseen => Top?.Node.Get<Group>() is { Alpha: 0 };

    /// <summary>The latest one, even if it is closing.</summary>
    internal static ModalBlur? Latest => shown.FindLast(static dialog => dialog.Exists());

    internal static bool IsAnyClosing => shown.Count > list.Count;

    /// <summary>What the veils of all dialogs together let through at this moment.</summary>
    internal static float Light =>
        shown.Aggregate(1f, (light, dialog) => light * (1 - (1 - LightOfOne) * (dialog.Node.Get<Group>()?.Alpha ?? 1)));

    public static void ResetList()
    {
        list.Clear();
        shown.Clear();
    }

    void MoveTo(Layer layer)
    {
        Node.SetLayer(layer);
        foreach (var canvas in canvases)
            canvas.SetCanvasCamera((int)layer);
    }
}
