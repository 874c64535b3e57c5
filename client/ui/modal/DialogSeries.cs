namespace Common.Modal;

using KITRA;
using VemraUtil.Scene;

/// <summary>
/// Keeps blur and veil between dialogs that follow one another, so that the screen does not flash up in between:
/// <c>using (new DialogSeries()) foreach (var offer in offers) yield return Show(offer);</c>
/// </summary>
public sealed class DialogSeries : IDisposable
{
    /// <summary>One that a return to the title has ended may still be disposed of later.</summary>
    static readonly HashSet<DialogSeries> running = [];

    static Hold? backdrop;

    /// <param name="isBlurred">Blur and veil come at once, ahead of the first dialog.</param>
    public DialogSeries(bool isBlurred = false)
    {
        running.Add(this);
        // The blur of a dialog that is open belongs to that dialog.
        if (isBlurred && !ModalBlur.IsAnyOpen)
            KeepBackdrop();
    }

    /// <summary>No dialog is open, but the next one of a series will be.</summary>
    internal static bool IsBetween => backdrop != null;

    /// <summary>The last open dialog closes.</summary>
    internal static void KeepBackdrop()
    {
        if (running.Count == 0)
            return;
        backdrop ??= new Hold(Off.Sharpness);
        SeriesVeil.Show();
    }

    internal static void Opened()
    {
        backdrop?.Dispose();
        backdrop = null;
    }

    public void Dispose()
    {
        if (running.Remove(this) && running.Count == 0)
            Opened();
    }

    public static void Reset()
    {
        running.Clear();
        Opened();
    }
}

/// <summary>The veil between two dialogs. It takes just as much light as their own veils lack, so that nothing lights up.</summary>
public sealed class SeriesVeil : UIBase
{
    /// <summary>How long the way between darkness and full light would take.</summary>
    const float SecondsToLight = .5f,
        SecondsToDark = .2f,
        Invisible = .001f;

    static SeriesVeil? instance;

    /// <summary>Also while it fades.</summary>
    public static bool IsShown => Shown != null;

    internal static SeriesVeil? Shown => instance.Exists() ? instance : null;

    public required Canvas canvas;
    public required Group group;
    float light;

    internal static void Show()
    {
        if (instance.Exists())
            return;
        instance = Templates.Load<SeriesVeil>("ui/SeriesVeil");
        if (instance.Exists())
            Scenes.Keep(instance.Node);
    }

    protected override void OnCreate()
    {
        SceneManager.RegisterCanvas(canvas, true);
        canvas.SetCanvasCamera();
        light = ModalBlur.Light;
        group.Alpha = 0;
    }

    protected override void OnLateFrame()
    {
        if (group is not { } veil)
            return;
        var throughDialogs = ModalBlur.Light;
        var isDark = DialogSeries.IsBetween || ModalBlur.IsAnyOpen;
        var most = isDark ? Math.Min(throughDialogs, ModalBlur.LightOfOne) : throughDialogs;
        // Two dialogs that close together were darker than one: it stays so until the next has come.
        var brighter = DialogSeries.IsBetween ? 0 : Clock.UnscaledDelta / SecondsToLight;
        light = Math.Clamp(most, light - Clock.UnscaledDelta / SecondsToDark, light + brighter);
        veil.Alpha = 1 - light / throughDialogs;
        veil.BlocksTouches = DialogSeries.IsBetween;
        if (veil.Alpha < Invisible && !DialogSeries.IsBetween && !ModalBlur.IsAnyClosing)
            Node.Destroy();
    }

    protected override void OnDestroy()
    {
        if (SceneManager.IsExistInstance)
            SceneManager.UnRegisterCanvas(canvas);
        base.OnDestroy();
    }
}
