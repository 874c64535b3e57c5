namespace KITRA.Option.System;

using global::System.Collections;
using TextButton = UI.TextButton;

/// <summary>The duel tab. Changes are kept only by its save button.</summary>
public sealed class BattleSettingViewController : UIBase
{
    public required SystemToggle toggleFull,
        toggleSimple;
    public required CommonToggle toggleEffect,
        toggleSkillAnime;
    public required TextButton buttonOk;
    UserData.BattleSettingType currentBattleSetting;
    bool bCurrentEffect,
        bBattleSkillAnim;

    public Action? DidDecide { get; set; }

    protected override void OnEnable() => StartRoutine(Init());

    /// <summary>Begins with what is saved. Choices then outlast a look at other tabs.</summary>
    public void ReadSaved()
    {
        var saved = SaveData.Instance.userData;
        currentBattleSetting = saved.BattleSetting;
        bCurrentEffect = saved.IsBattleEffect;
        bBattleSkillAnim = saved.IsBattleSkillAnim;
    }

    IEnumerator Init()
    {
        SetRow(toggleEffect, "OPTION_BATTLE_EFFECT", bCurrentEffect, value => bCurrentEffect = value);
        SetRow(toggleSkillAnime, "OPTION_PERFORM_SKILLANIM", bBattleSkillAnim, value => bBattleSkillAnim = value);
        yield return null;
        SetToggle(toggleFull, UserData.BattleSettingType.Full);
        SetToggle(toggleSimple, UserData.BattleSettingType.Simple);
        buttonOk.Init(LocalizeManager.Get("OPTION_BATTLE_BUTTON"), OnOk);
    }

    static void SetRow(CommonToggle? row, string key, bool isOn, Action<bool> onChange)
    {
        row?.SetText(LocalizeManager.Get($"{key}_TITLE"), LocalizeManager.Get($"{key}_GUIDE"));
        row?.SetTextOnOff(LocalizeManager.Get($"{key}_ON"), LocalizeManager.Get($"{key}_OFF"));
        row?.SetToggle(isOn);
        row?.OnToggleChange = onChange;
    }

    void SetToggle(SystemToggle? toggle, UserData.BattleSettingType setting)
    {
        if (!toggle.Exists())
            return;
        SetText(toggle.textTabName, LocalizeManager.Get($"OPTION_BATTLE_BUTTON{(int)setting}"));
        SetText(toggle.textGuide, LocalizeManager.Get($"OPTION_BATTLE_BUTTON_DETAIL{(int)setting}"));
        toggle.SetOn(setting == currentBattleSetting, true);
        toggle.SetInteractable(setting != currentBattleSetting);
        toggle.OnToggleChange = isOn =>
        {
            toggle.SetInteractable(!isOn);
            if (isOn)
                currentBattleSetting = setting;
        };
    }

    void OnOk()
    {
        var saved = SaveData.Instance.userData;
        if (
            (saved.BattleSetting, saved.IsBattleEffect, saved.IsBattleSkillAnim)
            != (currentBattleSetting, bCurrentEffect, bBattleSkillAnim)
        )
        {
            saved.BattleSetting = currentBattleSetting;
            saved.IsBattleEffect = bCurrentEffect;
            saved.IsBattleSkillAnim = bBattleSkillAnim;
            SaveData.Instance.Save();
        }
        DidDecide?.Invoke();
    }
}
