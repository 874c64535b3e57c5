namespace KITRA.Option;

using KITRA.Common.Loading;
using DialogButton = KITRA.Modal.Button;

/// <summary>The progress bar of the bulk download, with a button that stops it.</summary>
public sealed class DownloadProgress : LoadingProgressBarUI
{
    public const string Template = "Option/DownloadProgress";

    public required DialogButton buttonClose;

    public Action? OnClose { get; set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        textLoading.Value = LocalizeManager.Get("OPTION_DOWNLOADING_TEXT");
        buttonClose.Init(LocalizeManager.Get("OPTION_DOWNLOADING_CLOSE"), Close, false);
    }

    protected override void OnEnable() => BackButtonManager.SetBackAction(Close);

    void Close() => OnClose?.Invoke();
}
