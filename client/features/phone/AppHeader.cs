namespace KITRA.Phone;

using KITRA.Common.Header;
using KITRA.SceneHome.App;
using KITRA.Tutorial;

/// <summary>What the headers of phone and messenger share: home, the bonds button and the two ways back.</summary>
public abstract class AppHeader : UIBase
{
    public required HeaderCommon headerCommon;
    public required TitleBase title;
    public required BondsListButton bondsListButton;
    public required Node goUnlock;
    public required Text textUnlock;

    Action? screenBack;

    public Action? OnHome { get; set; }
    public Action? OnPrevApp { get; set; }
    public BondsListButton? BondsListButton => bondsListButton;

    public Action? OnBondsList
    {
        set => bondsListButton.OnBondsList = value;
    }

    protected override void OnCreate() => headerCommon.SetHomeButton(() => OnHome?.Invoke(), false, false);

    /// <summary>What the back button and the back key do next, once; null while there is no way back.</summary>
    public void SetScreenBackAction(Action? action) => screenBack = action;

    /// <summary>The app's first screen, from which the way back leads to the app below.</summary>
    protected void ShowAppTop(string titleKey, SceneId app)
    {
        screenBack = null;
        BackButtonManager.DelItemBackAction(OnBackKey);
        title.SetTitle(LocalizeManager.Get(titleKey));
        title.SetBackAppMode(AppSceneManager.PrevSceneNameToLocalized(app), () => OnPrevApp?.Invoke(), false);
        title.SetNozoki(false);
        headerCommon.SetCurrencyVisible(CurrencyType.Billing, false);
        goUnlock.Active = false;
        bondsListButton.Node.Active = true;
        bondsListButton.BondsListOff();
    }

    /// <summary>An inner screen. The back key stays here until the top is shown again, so that no press during a change closes the app.</summary>
    protected void ShowInnerScreen(string appKey, Action? actionBack)
    {
        screenBack = actionBack;
        title.SetScreenBackMode(GoBack, false, LocalizeManager.Get(appKey));
        headerCommon.SetCurrencyVisible(CurrencyType.Billing, true);
        bondsListButton.Node.Active = false;
        BackButtonManager.DelItemBackAction(OnBackKey);
        if (!TutorialManager.IsTutorialLess(TutorialType.Prologue, TutorialStep.TeamEdit2))
            BackButtonManager.SetBackAction(OnBackKey);
    }

    public void ShowUnlocked(int count, int total)
    {
        textUnlock.Value = $"{count:#,0}/{total:#,0}";
        goUnlock.Active = true;
    }

    void OnBackKey()
    {
        BackButtonManager.SetBackAction(OnBackKey);
        GoBack();
    }

    void GoBack()
    {
        var action = screenBack;
        screenBack = null;
        action?.Invoke();
    }
}
