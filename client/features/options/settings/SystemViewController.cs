namespace KITRA.Option.System;

using KITRA.Common.Tab;

/// <summary>The settings page with its four tabs.</summary>
public sealed class SystemViewController : ViewBase
{
    const int BattleTab = 3;

    public required TabViewController tabVC;
    public required Sound.SoundViewController soundVC;
    public required LanguageController langVC;
    public required PerformanceViewController performanceVC;
    public required BattleSettingViewController battleVC;
    DeskCat? cat;

    public override string ViewTitleLocalizeLabel => "OPTION_SYSTEM_TITLE";

    public override void Init(OptionRoot optionRoot)
    {
        tabVC.OnSelect = ShowPanel;
        cat = optionRoot.cat;
        soundVC.OutlastsItsTab = true;
        soundVC.DidChange = () => cat?.Nod();
        soundVC.DidDecide = Return;
        performanceVC.DidDecide = Return;
        battleVC.DidDecide = Return;
        performanceVC.ReadSaved();
        battleVC.ReadSaved();
    }

    protected override void OnDisable() => soundVC.RevertSaveValue();

    public void OpenPerformance() => tabVC.SetSelect(BattleTab, true);

    void Return()
    {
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
