namespace KITRA.Modal;

using System.Numerics;
using KITRA.App;
using VemraUtil.Scene;

/// <summary>Shows a web page inside the game.</summary>
public sealed class ModalWebView : ModalBase
{
    public required Button buttonClose;

    /// <summary>What the page covers.</summary>
    public required Node transWebviewArea;
    string url = "";
    bool bBgClose,
        bFinished,
        isOpen;

    public WebView? WebView { get; set; }

    /// <summary>Runs as the dialog begins to close, whoever closes it.</summary>
    public Action? OnClose;

    public void Init(string url, bool bBgClose)
    {
        this.url = url;
        this.bBgClose = bBgClose;
        WebView = Node.Add<WebView>();
    }

    public void SetClose() => bFinished = true;

    protected override void OnCreate()
    {
        base.OnCreate();
        SceneManager.RegisterCanvas(canvas, false);
        buttonClose.Init(LocalizeManager.Get("WEBVIEW_MODAL_CLOSE"), null);
    }

    protected override void OnEnable() => BackButtonManager.SetBackAction(SetClose);

    protected override IEnumerator? OnFirstFrame() => Show();

    IEnumerator Show()
    {
        yield return Open();
        if (WebView.Exists())
        {
            Arrange(WebView, transWebviewArea);
            WebView.IsVisible = true;
            WebView.Load(url);
        }
        bFinished = false;
        isOpen = true;
        buttonClose.SetButtonListener(SetClose);
        if (bBgClose)
            buttonBg?.SetButtonListener(SetClose);
    }

    // Not a routine's wait: that would end when an app hides its dialogs for a while.
    protected override void OnFrame()
    {
        if (isOpen && bFinished)
            StartRoutine(Leave());
    }

    IEnumerator Leave()
    {
        isOpen = false;
        OnClose?.Invoke();
        if (WebView.Exists())
            WebView.IsVisible = false;
        yield return Close();
        Node.Destroy();
    }

    /// <summary>Lays a page over a rectangle of the screen.</summary>
    public static void Arrange(WebView page, Node? transWebviewArea)
    {
        if (!transWebviewArea.Exists())
            return;
        var area = transWebviewArea.Rect;
        Vector2 low = transWebviewArea.ToScreen(area.Corner),
            high = transWebviewArea.ToScreen(area.Corner + area.Size);
        var unit = DisplayResolution.CurrentMagnitude;
        page.SetMargins(
            (int)(low.X / unit),
            (int)((Screen.Height - high.Y) / unit),
            (int)((Screen.Width - high.X) / unit),
            (int)(low.Y / unit)
        );
    }
}

public sealed partial class ModalManager
{
    public static ModalWebView? OpenWebView(string url, bool bBgClose = true) =>
        Open<ModalWebView>("Modal/Modal_WebView", prepare: dialog => dialog.Init(url, bBgClose));

    /// <summary>Leads out of the game to the system's browser; where there is none, the page comes into the game.</summary>
    public static void OpenBrowser(string url)
    {
        if (url != "" && !Browser.Open(url))
            OpenWebView(url);
    }
}
