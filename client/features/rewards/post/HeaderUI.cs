namespace KITRA.ScenePost.UI;

using KITRA.Common.Header;
using KITRA.SceneHome.App;

/// <summary>The top of the post box: way back, counters, home.</summary>
public sealed class HeaderUI : UIBase
{
    public required HeaderCommon headerCommon;
    public required TitleBase titleBase;

    public void Initialize(Action on_press_prev_scene, Action on_press_go_home)
    {
        titleBase.SetTitle(LocalizeManager.Get("HOME_APP_POST"));
        titleBase.SetBackAppMode(AppSceneManager.PrevSceneNameToLocalized(SceneId.ScenePost), on_press_prev_scene, true);
        headerCommon.SetCurrencyVisible(CurrencyType.AP, true);
        headerCommon.SetCurrencyVisible(CurrencyType.Billing, true);
        headerCommon.SetCurrencyVisible(CurrencyType.Virtual, true);
        headerCommon.UpdateHeaderInfo();
        headerCommon.SetHomeButton(on_press_go_home, true, false);
    }
}
