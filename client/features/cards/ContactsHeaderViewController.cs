namespace KITRA.SceneContacts;

using KITRA.Common.Header;
using KITRA.SceneHome.App;
using KITRA.SceneHome.UI;
using SceneBattle = KITRA.SceneBattle.SceneBattle;

/// <summary>The card app's header: title, the way back, counters and home.</summary>
public sealed class ContactsHeaderViewController : UIBase
{
    public required HeaderCommon headerCommon;
    public required TitleBase title;
    Action? returnApp;
    bool isTop;

    public void Init(Action goHome, Action returnAction)
    {
        returnApp = returnAction;
        headerCommon.SetHomeButton(goHome, false, false);
        headerCommon.SetCurrencyVisible(CurrencyType.Billing, true);
        headerCommon.SetCurrencyVisible(CurrencyType.Virtual, true);
        HeaderReload();
        PlayReturnTop();
    }

    /// <summary>The back button leaves the app.</summary>
    public void PlayReturnTop()
    {
        isTop = true;
        var below = AppSceneManager.PrevSceneNameToLocalized(SceneId.SceneContacts);
        if (SceneBattle.Option.IsFrontBackToQuest)
            below = LocalizeManager.Get("HOME_APP_QUEST");
        title.SetBackAppMode(below, returnApp, false);
    }

    /// <summary>The back button leads to another screen of the app.</summary>
    public void GoNext(Action back)
    {
        isTop = false;
        title.SetScreenBackMode(back, false, LocalizeManager.Get("CONTACTS_SCENE_NAME"));
    }

    /// <summary>Names the app below again, which may be another one after a return.</summary>
    public void ResetBackBtn()
    {
        if (isTop)
            PlayReturnTop();
    }

    public void SetTitle(string titleCode) => title.SetTitle(LocalizeManager.Get(titleCode));

    public void HeaderReload() => headerCommon.UpdateHeaderInfo();

    public void SetActive(bool isActive)
    {
        Node.Active = isActive;
        PhoneUIManager.Instance?.IsActiveUI = isActive;
    }
}
