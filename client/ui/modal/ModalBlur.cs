namespace Common.Modal;

using KITRA;
using VemraUtil;

/// <summary>Blurs what lies behind a dialog. Of several dialogs only the topmost stays sharp.</summary>
public sealed class ModalBlur : ObjectSetBase
{
    /// <summary>As strong as at the end of the cameras' clips.</summary>
    const float FullSize = 3.2f;
    const float InSeconds = .28f,
        OutSeconds = .24f;

    /// <summary>The share of light that a dialog's veil lets through.</summary>
    internal const float LightOfOne = .45f;

    static readonly List<ModalBlur> list = [];

    /// <summary>Open dialogs and those that are closing.</summary>
    static readonly HashSet<ModalBlur> shown = [];

    /// <summary>Blurs that fade out: the next dialog takes them over from where they stand.</summary>
    static readonly HashSet<BlurEffect> leaving = [];

    /// <summary>Hide the launcher's button while this dialog is open.</summary>
    public bool isDisableLauncher = true;

    /// <summary>Fade the blur when this is the last dialog to close.</summary>
    public bool bPlayBlurAnim = true;

    Canvas[] canvases = [];
    Hold? hidesLauncher;
    bool isBlur;

    protected override void OnEnable()
    {
        canvases = [.. Node.GetAll<Canvas>()];
        MoveTo(Layer.Modal);
        isBlur = true;
        FadeIn();
        if (list.Count > 0 && list[^1].Exists())
            list[^1].MoveTo(Layer.UI);
        if (isDisableLauncher)
            hidesLauncher = new Hold(Off.Launcher);
        list.Add(this);
        shown.Add(this);
        DialogSeries.Opened();
        FocusRing.MainButton = DialogKeys.MainButton;
        StartRoutine(DialogKeys.GiveCaret(this));
    }

    protected override void OnDisable()
    {
        shown.Remove(this);
        Close();
    }

    /// <summary>Dialogs call it as they begin to close, so that blur and dialog go together.</summary>
    public void Close()
    {
        if (!isBlur)
            return;
        isBlur = false;
        list.Remove(this);
        if (list.Count == 0)
        {
            if (!DialogSeries.KeepsBackdrop())
                FadeOut(bPlayBlurAnim);
        }
        else if (list[^1].Exists())
            list[^1].MoveTo(Layer.Modal);
        hidesLauncher?.Dispose();
    }

    public static bool IsAnyOpen => list.Count > 0;

    /// <summary>The dialog that lies over all others.</summary>
    internal static ModalBlur? Top => list.FindLast(static dialog => dialog.Exists());

    internal static bool IsAnyClosing => shown.Count > list.Count;

    /// <summary>What the veils of all dialogs together let through at this moment.</summary>
    internal static float Light =>
        shown.Aggregate(1f, (light, dialog) => light * (1 - (1 - LightOfOne) * (dialog.Node.Get<Group>()?.Alpha ?? 1)));

    public static void ResetList()
    {
        list.Clear();
        shown.Clear();
        leaving.Clear();
    }

    void MoveTo(Layer layer)
    {
        Node.SetLayer(layer);
        foreach (var canvas in canvases)
            canvas.SetCanvasCamera((int)layer);
    }

    /// <summary>A blur without clips belongs to a screen effect, not to dialogs.</summary>
    static BlurEffect[] Shared() =>
        [.. BlurEffect.All.Where(effect => effect.Get<ClipPlayer>() != null && effect.Get<OwnBlur>() == null)];

    /// <summary>Of cameras that draw the same layers the frontmost one blurs.</summary>
    static List<BlurEffect> Choose()
    {
        var chosen = new List<BlurEffect>();
        foreach (var effect in Shared())
        {
            if (!effect.Exists() || effect.Camera == null)
                continue;
            if (effect.Enabled && effect.Size > 0 && !leaving.Contains(effect))
                continue;
            var rival = chosen.Find(other => (other.Camera!.Layers & effect.Camera.Layers) != 0);
            if (rival != null)
            {
                if (rival.Camera!.Depth >= effect.Camera.Depth && rival.Node.Scene == effect.Node.Scene)
                    continue;
                chosen.Remove(rival);
            }
            chosen.Add(effect);
        }
        return chosen;
    }

    /// <summary>Blurs what is not blurred yet.</summary>
    internal static void FadeIn()
    {
        foreach (var effect in Choose())
        {
            leaving.Remove(effect);
            if (!effect.Enabled)
                effect.Size = 0;
            effect.Enabled = true;
            Change(effect, FullSize, InSeconds);
        }
    }

    /// <summary>Clears the screen after the last dialog.</summary>
    internal static void FadeOut(bool isSmooth = true)
    {
        leaving.RemoveWhere(static effect => !effect.Exists());
        foreach (var effect in Shared())
            if (isSmooth && effect.IsActive)
            {
                leaving.Add(effect);
                Change(effect, 0, OutSeconds)
                    .OnFinished(() =>
                    {
                        leaving.Remove(effect);
                        effect.Enabled = false;
                    });
            }
            else
                effect.Enabled = false;
    }

    static Tween Change(BlurEffect effect, float size, float seconds)
    {
        effect.Get<ClipPlayer>()?.Stop();
        var from = effect.Size;
        return Tween.Run(effect.Node, share => effect.Size = from + (size - from) * share, seconds, Curve.Out);
    }
}

/// <summary>Marks the blur beside it as one that its screen switches itself: dialogs leave it alone.</summary>
public sealed class OwnBlur : Component;
