namespace KITRA.Option.System;

using global::System.Collections;

/// <summary>The duel tab.</summary>
public sealed class BattleSettingViewController : UIBase, ISettings
{
    public required SystemToggle toggleFull,
        toggleSimple;
    public required CommonToggle toggleEffect,
        toggleSkillAnime;
    UserData.BattleSettingType currentBattleSetting;
    bool bCurrentEffect,
        bBattleSkillAnim;

    public Action? DidChange { private get; set; }

    static UserData Saved => SaveData.Instance.userData;

    public bool IsChanged =>
        (currentBattleSetting, bCurrentEffect, bBattleSkillAnim)
        != (Saved.BattleSetting, Saved.IsBattleEffect, Saved.IsBattleSkillAnim);

    public void Keep() =>
        (Saved.BattleSetting, Saved.IsBattleEffect, Saved.IsBattleSkillAnim) = (
            currentBattleSetting,
            bCurrentEffect,
            bBattleSkillAnim
        );

    public void Revert() =>
        (currentBattleSetting, bCurrentEffect, bBattleSkillAnim) = (
            Saved.BattleSetting,
            Saved.IsBattleEffect,
            Saved.IsBattleSkillAnim
        );

    protected override void OnEnable() => StartRoutine(Init());

    IEnumerator Init()
    {
        SetRow(toggleEffect, "OPTION_BATTLE_EFFECT", bCurrentEffect, value => bCurrentEffect = value);
        SetRow(toggleSkillAnime, "OPTION_PERFORM_SKILLANIM", bBattleSkillAnim, value => bBattleSkillAnim = value);
        yield return null;
        SetToggle(toggleFull, UserData.BattleSettingType.Full);
        SetToggle(toggleSimple, UserData.BattleSettingType.Simple);
    }

    void SetRow(CommonToggle row, string key, bool isOn, Action<bool> onChange)
    {
        row.SetText(LocalizeManager.Get($"{key}_TITLE"), LocalizeManager.Get($"{key}_GUIDE"));
        row.SetTextOnOff(LocalizeManager.Get($"{key}_ON"), LocalizeManager.Get($"{key}_OFF"));
        row.SetToggle(isOn);
        row.OnToggleChange = value =>
        {
            onChange(value);
            DidChange?.Invoke();
        };
    }

    void SetToggle(SystemToggle toggle, UserData.BattleSettingType setting)
    {
        SetText(toggle.textTabName, LocalizeManager.Get($"OPTION_BATTLE_BUTTON{(int)setting}"));
        SetText(toggle.textGuide, LocalizeManager.Get($"OPTION_BATTLE_BUTTON_DETAIL{(int)setting}"));
        toggle.SetOn(setting == currentBattleSetting, true);
        toggle.SetInteractable(setting != currentBattleSetting);
        toggle.OnToggleChange = isOn =>
        {
            toggle.SetInteractable(!isOn);
            if (!isOn)
                return;
            currentBattleSetting = setting;
            DidChange?.Invoke();
        };
    }
}
