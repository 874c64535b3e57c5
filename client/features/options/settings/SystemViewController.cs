namespace KITRA.Option.System;

using global::System.Collections;
using KITRA.Common.Tab;
using TextButton = UI.TextButton;

/// <summary>The settings page: one button saves what was changed on any of its tabs, and leaving it otherwise drops all that.</summary>
public sealed class SystemViewController : ViewBase
{
    const int BattleTab = 3;

    public required TabViewController tabVC;
    public required Sound.SoundViewController soundVC;
    public required LanguageController langVC;
    public required PerformanceViewController performanceVC;
    public required BattleSettingViewController battleVC;
    public required TextButton buttonSave;
    DeskCat? cat;

    ISettings[] Settings => [soundVC, performanceVC, battleVC];

    public override string ViewTitleLocalizeLabel => "OPTION_SYSTEM_TITLE";

    protected override bool IsChanged => Settings.Any(settings => settings.IsChanged);

    public override void Init(OptionRoot optionRoot)
    {
        cat = optionRoot.cat;
        tabVC.OnSelect = ShowPanel;
        // The new language begins with a new start of the game.
        langVC.WillRestart = Keep;
        foreach (var settings in Settings)
        {
            settings.Revert();
            settings.DidChange = OnChange;
        }
        buttonSave.Init(LocalizeManager.Get("OPTION_SOUND_DECIDE"), () => StartRoutine(Save()));
        buttonSave.IsEnable = false;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        foreach (var settings in Settings)
            settings.Revert();
        buttonSave.IsEnable = false;
    }

    public void OpenPerformance() => tabVC.SetSelect(BattleTab, true);

    void OnChange()
    {
        cat?.Nod();
        buttonSave.IsEnable = IsChanged;
    }

    void Keep()
    {
        foreach (var settings in Settings)
            settings.Keep();
    }

    IEnumerator Save()
    {
        buttonSave.IsEnable = false;
        var oldQuality = SaveData.Instance.userData.Performance;
        Keep();
        SaveData.Instance.Save();
        if (SaveData.Instance.userData.Performance != oldQuality)
            yield return performanceVC.ChangeResolution();
        cat?.PullLever();
        OnReturn?.Invoke();
    }

    void ShowPanel(int tab)
    {
        UIBase?[] panels = [soundVC, langVC, performanceVC, battleVC];
        for (var i = 0; i < panels.Length; i++)
            SetActive(panels[i], i == tab);
    }
}
