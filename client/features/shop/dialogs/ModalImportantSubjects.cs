namespace KITRA.Shop.Modal;

using KITRA.Common.Tab;
using DialogButton = KITRA.Modal.Button;

/// <summary>The legal notices about purchases: two tabs over a web page.</summary>
public sealed class ModalImportantSubjects : ModalBase
{
    public required Text titleText;
    public required TabToggle fundToggle,
        specificToggle;
    public required DialogButton okButton;
    public required Node webViewArea;

    Action? onOk;
    WebView? webViewObject;

    public IEnumerator Open()
    {
        titleText.Value = LocalizeManager.Get("SHOP_MODAL_IMPORTANT_TITLE");
        Bind(okButton, "SHOP_MODAL_IMPORTANT_BTN", OnClick_Ok);
        BindVeil();
        Show();
        BindTab(fundToggle, "SHOP_MODAL_IMPORTANT_FUND_BTN", OnToggle_Fund);
        BindTab(specificToggle, "SHOP_MODAL_IMPORTANT_SPECIFIC_BTN", OnToggle_Specific);
        if (animInOut.Exists())
            yield return animInOut.In();
    }

    /// <summary>Places the page, once the dialog stands still.</summary>
    public void Setup(Action? onOk)
    {
        this.onOk = onOk;
        if (webViewObject.Exists() || !this.Exists())
            return;
        webViewObject = Node.Add<WebView>();
        global::KITRA.Modal.ModalWebView.Arrange(webViewObject, webViewArea);
        webViewObject.IsVisible = true;
        LoadPage(specificToggle is { IsOn: true } ? ServerSettingType.TransactionLaw : ServerSettingType.PaymentLaw);
    }

    static void BindTab(TabToggle? tab, string labelKey, Action<bool> onToggle)
    {
        if (!tab.Exists())
            return;
        SetText(tab.textTabName, LocalizeManager.Get(labelKey));
        tab.IsInteractable = !tab.IsOn;
        tab.OnToggleChange = onToggle;
    }

    void OnToggle_Fund(bool on) => SwitchTab(fundToggle, on, ServerSettingType.PaymentLaw);

    void OnToggle_Specific(bool on) => SwitchTab(specificToggle, on, ServerSettingType.TransactionLaw);

    void SwitchTab(TabToggle? tab, bool on, ServerSettingType page)
    {
        tab?.IsInteractable = !on;
        if (on)
            LoadPage(page);
    }

    void LoadPage(ServerSettingType page) => webViewObject?.Load(ServerSettingManager.GetUrl(page));

    void OnClick_Ok()
    {
        if (webViewObject.Exists())
            Answer(onOk);
    }

    protected override void OnBackKey() => OnClick_Ok();

    protected override IEnumerator _Finish()
    {
        if (webViewObject.Exists())
            webViewObject.IsVisible = false;
        return base._Finish();
    }
}
