namespace KITRA.Common.Loading;

using SkiaSharp;
using UI;

/// <summary>The one loading overlay: spinner, step counter, picture of the present screen, or just a touch block. The last call wins.</summary>
public sealed class LoadingManager : BehaviourSingleton<LoadingManager>
{
    bool isWanted,
        hasLantern,
        isDimmed;
    LoadingUI? loadingUI;
    LoadingProgressBarUI? progressUI;
    SKImage? textureScreen;

    /// <summary>The splash uses the overlay as its cover: it cannot be hidden meanwhile.</summary>
    public static bool IsSplash { get; set; }

    /// <summary>Around a picture of the screen: what must not be in it hides.</summary>
    public static event Action? WillCapture,
        DidCapture;

    public static int MaxProgress { get; private set; }
    public static int CurrentProgress { get; private set; }

    static LoadingUI? View => Singletons.Find<LoadingManager>()?.loadingUI is { } view && view.Exists() ? view : null;

    public static bool IsViewSimple => View is { Node.Active: true };
    public static bool IsViewSimpleLoading => View?.goUiRoot is { ActiveInTree: true };
    public static bool IsScreenCapVisible => View?.image is { Alpha: > 0 };
    public static bool IsProgress => View?.progressObj is { Node.ActiveInTree: true };

    protected override void OnCreate()
    {
        WillCapture += HideTaps;
        DidCapture += ShowTaps;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        WillCapture -= HideTaps;
        DidCapture -= ShowTaps;
        textureScreen?.Dispose();
    }

    static void HideTaps() => TapEffectManager.Enable = false;

    static void ShowTaps() => TapEffectManager.Enable = true;

    public static void SetSimpleLoading(bool visible, bool bBlackFilter = false, bool bTapBlocker = true, bool bProgress = false)
    {
        var manager = Instance;
        if (!manager.loadingUI.Exists())
            manager.loadingUI = Templates.Load<LoadingUI>("Loading/Loading_UI", manager.Node);
        if (manager.loadingUI is not { } view)
            return;
        manager.isWanted = visible;
        manager.hasLantern = true;
        var isCovering = IsScreenCapVisible && view.Node.Active;
        Apply();
        if (IsSplash || visible)
            view.Show(IsScreenCapVisible ? manager.isDimmed : bBlackFilter, bTapBlocker, bProgress);
        else
        {
            view.SetPicture(null);
            if (isCovering && manager.textureScreen is { } old)
                Dissolve.Show(old, manager.isDimmed, manager.Node);
            else
                manager.textureScreen?.Dispose();
            manager.textureScreen = null;
        }
    }

    /// <summary>
    /// The overlay steps aside while somebody holds it off, and comes back unless its owner has finished meanwhile. The cover
    /// of an app that is opening has to stay, but without its lantern.
    /// </summary>
    internal static void Apply()
    {
        if (View is not { } view)
            return;
        var isHeld = Hold.Has(Off.Loading);
        SetActive(view, IsSplash || Instance.isWanted && !isHeld);
        view.goUiRoot.Active = Instance.hasLantern && !isHeld;
    }

    /// <summary>Takes all touches, shows nothing.</summary>
    public static void SetTouchBlock(bool flag)
    {
        SetSimpleLoading(flag);
        if (!flag)
            return;
        Instance.hasLantern = false;
        Apply();
    }

    public static void Reset()
    {
        IsSplash = false;
        SetTouchBlock(false);
        VisibleLoadingProgress(false);
    }

    // ---- picture of the screen

    /// <param name="isDimmed">Says that something else will come. What goes on from the present screen needs no dimming.</param>
    public static IEnumerator SetScreenCaptureLoading(bool bProgress = false, bool isDimmed = true)
    {
        if (IsViewSimple)
            yield break;
        yield return CaptureScreen();
        Instance.isDimmed = isDimmed;
        SetSimpleLoading(true, isDimmed, true, bProgress);
        SetVisibleImage();
    }

    public static IEnumerator CaptureScreen()
    {
        var manager = Instance;
        manager.isDimmed = true;
        WillCapture?.Invoke();
        // Views hide for the capture. They must come back even if the calling screen is destroyed meanwhile.
        try
        {
            yield return Wait.EndOfFrame;
            // The overlay may still show the previous capture, which is disposed here.
            if (IsScreenCapVisible)
                View?.SetPicture(null);
            manager.textureScreen?.Dispose();
            manager.textureScreen = Capture.Screen(scale: Screen.PixelsPerUnit);
        }
        finally
        {
            DidCapture?.Invoke();
        }
    }

    public static void SetVisibleImage()
    {
        if (Instance.textureScreen is { } picture)
            View?.SetPicture(picture);
    }

    // ---- step counter

    public static void SetProgressMax(int max)
    {
        MaxProgress = max;
        View?.progressObj.SetCount(CurrentProgress, MaxProgress);
    }

    public static void SetProgressCurrent(int current)
    {
        CurrentProgress = current;
        View?.progressObj.SetCount(CurrentProgress, MaxProgress);
    }

    public static void AddProgressCount() => SetProgressCurrent(CurrentProgress + 1);

    /// <summary>The step's caption.</summary>
    public static void SetProgressText(string text)
    {
        if (View?.progressObj.textProgress is not { } label)
            return;
        label.Value = MessageUtility.GetEllipsis(text, label, label.Node.Size, 1);
    }

    // ---- percentage bar of downloads

    public static void VisibleLoadingProgress(bool visible)
    {
        var manager = Instance;
        if (!visible)
        {
            manager.progressUI?.Node.Destroy();
            manager.progressUI = null;
            return;
        }
        if (!manager.progressUI.Exists())
            manager.progressUI = Templates.Load<LoadingProgressBarUI>("Loading/Loading_ProgressBar_UI", manager.Node);
        SetActive(manager.progressUI, true);
    }

    public static void SetProgress(float progress)
    {
        if (Instance.progressUI.Exists())
            Instance.progressUI.SetProgress(progress);
    }
}
