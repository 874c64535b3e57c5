namespace KITRA.Common.Loading;

using SkiaSharp;
using VemraUtil.Scene;

/// <summary>What the loading overlay shows.</summary>
public sealed class LoadingUI : UIBase
{
    public required Canvas canvas;
    public required Text textLoading;
    public required RawPicture tapBlocker,
        image;
    public required Node goUiRoot,
        goBlackFilter;
    public required LoadingObj normalObj,
        progressObj;

    protected override void OnCreate()
    {
        SceneManager.SetCanvasCamera(Node, true);
        SceneManager.RegisterCanvas(canvas, true);
        canvas.SetCanvasCamera();
        progressObj.SetCount(LoadingManager.CurrentProgress, LoadingManager.MaxProgress);
    }

    internal void Show(bool bBlackFilter, bool bTapBlocker, bool bProgress)
    {
        // The overlay outlives a change of language, so its text is set each time.
        textLoading.Value = LocalizeManager.Get("COMMON_LOADING");
        goBlackFilter.Active = bBlackFilter;
        tapBlocker.Node.Active = bTapBlocker;
        SetActive((bProgress ? progressObj : normalObj)?.goLoadingBase, !bBlackFilter);
        progressObj.Node.Active = bProgress;
        normalObj.Node.Active = !bProgress;
    }

    /// <summary>The screen as it was, or nothing.</summary>
    internal void SetPicture(SKImage? picture)
    {
        if (image.Exists())
            image.Image = picture;
        image.Color = picture == null ? Color.Clear : Color.White;
    }
}

/// <summary>One look of the overlay: spinner or counter.</summary>
public sealed class LoadingObj : UIBase
{
    public required Node goLoadingBase;
    public Slider? sliderProgress;
    public Text? textProgress,
        textProgressNum;

    internal void SetCount(int current, int max)
    {
        SetText(textProgressNum, $"{current}/{max}");
        if (!sliderProgress.Exists())
            return;
        sliderProgress.Max = max;
        sliderProgress.Value = current;
    }
}

/// <summary>The bar of a download; screens build their own on it.</summary>
public class LoadingProgressBarUI : UIBase
{
    public required Canvas canvas;
    public required Picture touchBlocker;
    public required Slider sliderProgresss;
    public required Text textLoading,
        textPercent;

    public bool IsTouchBlock
    {
        set => touchBlocker.TakesTouches = value;
    }

    protected override void OnCreate()
    {
        textLoading.Value = LocalizeManager.Get("LOADING_PROG_TEXT");
        SceneManager.RegisterCanvas(canvas, true);
        canvas.SetCanvasCamera();
        SetProgress(0);
        IsTouchBlock = true;
    }

    public void SetProgress(float progress)
    {
        SetSliderValue(sliderProgresss, progress);
        textPercent.Value = LocalizeManager.Format("OPTION_DOWNLOADING_PROGRESS", (int)(progress * 100));
    }
}
