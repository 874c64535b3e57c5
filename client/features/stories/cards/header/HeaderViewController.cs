namespace KITRA.SceneCardStory;

using KITRA.Common.Header;
using KITRA.SceneHome.App;
using KITRA.SceneHome.UI;

/// <summary>Switches the header between its looks for the shelves, the lesson and the details.</summary>
public sealed class HeaderViewController : UIBase
{
    [Runtime]
    public Action? OnHome,
        OnPrevApp;
    public required HeaderCommon headerCommon;
    public required TitleBase title;

    public Node? transBackScreen => title.ButtonBackScreen?.Node;

    protected override void OnCreate() => headerCommon.SetHomeButton(() => OnHome?.Invoke(), true, false);

    public void SetPhone() => PhoneUIManager.Instance?.CurrentRenderType = PhoneUIManager.RenderType.TypeUI;

    public void SetTop()
    {
        title.SetTitle(LocalizeManager.Get("HOME_APP_CARDSTORY"));
        title.SetBackAppMode(AppSceneManager.PrevSceneNameToLocalized(SceneId.SceneCardStory), () => OnPrevApp?.Invoke(), true);
        title.SetNozoki(false);
        headerCommon.SetCurrencyVisible(CurrencyType.Billing, true);
    }

    public void SetTopTutorial()
    {
        SetTop();
        SetButtonInteractable(title.ButtonBackApp, false);
        SetButtonInteractable(headerCommon.ButtonHome, false);
        headerCommon.SetCurrencyButtonEnable(CurrencyType.Billing, false);
    }

    public void SetDetail(Action onBack) => title.SetScreenBackMode(onBack, true);
}
