namespace KITRA.Shop;

using KITRA.Common.Header;
using KITRA.SceneHome;
using KITRA.SceneHome.App;
using SceneShop = KITRA.SceneShop.SceneShop;

/// <summary>The shop's header: the way back, the home button and the counters.</summary>
public sealed class ShopHeaderViewController : UIBase
{
    public required HeaderCommon headerCommon;
    public required TitleBase title;
    public required CurrencyBase changeItemCurrency;

    [Runtime]
    public Action? OnHome,
        OnPrevApp,
        OnBilling,
        OnReturnAdv;

    public void Init(bool bFromAdv)
    {
        title.SetTitle(LocalizeManager.Get("HOME_APP_SHOP"));
        if (bFromAdv)
        {
            // The back key takes the same way as the button, or the story below would not go on.
            title.SetScreenBackMode(ReturnToAdv, true);
            BackButtonManager.SetBackAction(ReturnToAdv);
        }
        else
            title.SetBackAppMode(BackLabel(), () => OnPrevApp?.Invoke(), true);
        SetChangeItem(false);
        if (!headerCommon.Exists())
            return;
        headerCommon.SetHomeVisible(!bFromAdv);
        headerCommon.SetHomeButton(() => OnHome?.Invoke(), true, false);
        headerCommon.SetCurrencyVisible(CurrencyType.Billing, true);
        headerCommon.OnBillingPlusButton = OnClick_Billing;
        UpdateHeaderInfo();
    }

    static string BackLabel()
    {
        if (SceneShop.IsFromEvent)
            return LocalizeManager.Get("HOME_APP_EVENT");
        var label = AppSceneManager.PrevSceneNameToLocalized(SceneId.SceneShop);
        return HomeSystem.AnniversaryEventId != 0 && label == LocalizeManager.Get("COMMON_HOME")
            ? LocalizeManager.Get("HOME_APP_ANNIVERSARY")
            : label;
    }

    public void UpdateHeaderInfo()
    {
        headerCommon.SetCurrencyVisible(CurrencyType.AP, false);
        headerCommon.SetCurrencyVisible(CurrencyType.Virtual, true);
        headerCommon.UpdateHeaderInfo();
    }

    public void SetChangeItem(bool active) => changeItemCurrency.Node.Active = active;

    public void In() => KITRA.SceneHome.UI.PhoneUIManager.Instance?.IsActiveUI = true;

    public void Out() => KITRA.SceneHome.UI.PhoneUIManager.Instance?.IsActiveUI = false;

    void OnClick_Billing() => OnBilling?.Invoke();

    void ReturnToAdv() => OnReturnAdv?.Invoke();
}
