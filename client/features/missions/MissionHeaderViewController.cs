namespace KITRA.SceneMission;

using KITRA.Common.Header;
using KITRA.SceneHome;
using KITRA.SceneHome.App;

/// <summary>Title, way back, counters and home button of the missions app.</summary>
public sealed class MissionHeaderViewController : UIBase
{
    public required HeaderCommon headerCommon;
    public required TitleBase title;

    Action? ReturnApp;

    public void Init(Action goHome, Action returnAction)
    {
        ReturnApp = returnAction;
        title.SetTitle(LocalizeManager.Get("MISSION_SCENE_NAME"));
        var below = AppSceneManager.PrevSceneNameToLocalized(SceneId.SceneMission);
        if (HomeSystem.AnniversaryEventId != 0 && below == LocalizeManager.Get("COMMON_HOME"))
            below = LocalizeManager.Get("HOME_APP_ANNIVERSARY");
        title.SetBackAppMode(below, ReturnApp, true);
        title.SetNozoki(false);
        headerCommon.SetHomeButton(goHome, true, false);
        foreach (var counter in new[] { CurrencyType.Billing, CurrencyType.Virtual, CurrencyType.AP })
            headerCommon.SetCurrencyVisible(counter, true);
    }

    public void Reset() => title.SetBackAppMode(AppSceneManager.PrevSceneNameToLocalized(SceneId.SceneMission), ReturnApp, true);
}
