namespace KITRA.SceneJOBS.UI;

using KITRA.Common.Header;
using KITRA.SceneHome.App;

/// <summary>The header of the jobs app, and the cover that keeps taps from it while wages are shown.</summary>
public sealed class HeaderViewManager : UIBase
{
    public required HeaderCommon headerCommon;
    public required TitleBase titleBase;
    public required Node tapBlocker;

    public Action? OnPressHomeButton { get; set; }
    public Action? OnPressBackAppButton { get; set; }

    public bool IsEnableTapBlocker
    {
        set => tapBlocker.Active = value;
    }

    public void Initialize()
    {
        foreach (var counter in new[] { CurrencyType.AP, CurrencyType.Billing, CurrencyType.Virtual })
            headerCommon.SetCurrencyVisible(counter, true);
        headerCommon.UpdateHeaderInfo();
        headerCommon.SetHomeButton(() => OnPressHomeButton?.Invoke(), true, false);
        titleBase.SetTitle(LocalizeManager.Get("HOME_APP_PARTTIME"));
        titleBase.SetBackAppMode(AppSceneManager.PrevSceneNameToLocalized(SceneId.SceneJOBS), GoBack, true);
    }

    void GoBack() => OnPressBackAppButton?.Invoke();
}
