namespace KITRA.Common.Loading;

using Engine;
using KITRA.Localize;
using SkiaSharp;
using VemraUtil.Scene;

/// <summary>What the loading overlay shows.</summary>
public sealed class LoadingUI : UIBase
{
    public Canvas? canvas;
    public Text? textLoading;
    public RawPicture? tapBlocker,
        image;
    public Node? goUiRoot,
        goBlackFilter;
    public LoadingObj? normalObj,
        progressObj;

    protected override void OnCreate()
    {
        SceneManager.SetCanvasCamera(Node, true);
        SceneManager.RegisterCanvas(canvas, true);
        canvas.SetCanvasCamera();
        progressObj?.SetCount(LoadingManager.CurrentProgress, LoadingManager.MaxProgress);
    }

    internal void Show(bool bBlackFilter, bool bTapBlocker, bool bProgress)
    {
        // The overlay outlives a change of language, so its text is set each time.
        SetText(textLoading, LocalizeManager.Get("COMMON_LOADING"));
        SetActive(goBlackFilter, bBlackFilter);
        SetActive(tapBlocker, bTapBlocker);
        SetActive((bProgress ? progressObj : normalObj)?.goLoadingBase, !bBlackFilter);
        SetActive(progressObj, bProgress);
        SetActive(normalObj, !bProgress);
    }

    /// <summary>The screen as it was, or nothing.</summary>
    internal void SetPicture(SKImage? picture)
    {
        if (image.Exists())
            image.Image = picture;
        SetColor(image, picture == null ? Color.Clear : Color.White);
    }
}

/// <summary>One look of the overlay: spinner or counter.</summary>
public sealed class LoadingObj : UIBase
{
    public Node? goLoadingBase;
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
    public Canvas? canvas;
    public Picture? touchBlocker;
    public Slider? sliderProgresss;
    public Text? textLoading,
        textPercent;

    public bool IsTouchBlock
    {
        set => SetRaycastTarget(touchBlocker, value);
    }

    protected override void OnCreate()
    {
        SetText(textLoading, LocalizeManager.Get("LOADING_PROG_TEXT"));
        SceneManager.RegisterCanvas(canvas, true);
        canvas.SetCanvasCamera();
        SetProgress(0);
        IsTouchBlock = true;
    }

    public void SetProgress(float progress)
    {
        SetSliderValue(sliderProgresss, progress);
        SetText(textPercent, LocalizeManager.Format("OPTION_DOWNLOADING_PROGRESS", (int)(progress * 100)));
    }
}
