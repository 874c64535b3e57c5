namespace KITRA.Option.System;

using global::System.Collections;
using UI;

/// <summary>How sharp and smooth the game is drawn, and what moves in it.</summary>
public class PerformanceViewController : UIBase
{
    const float FadeTime = .5f;

    [Runtime]
    public Action? DidDecide;
    public required Text textTitle;
    public required SystemToggle toggleLow,
        toggleMid,
        toggleHigh;
    public CommonToggle? toggleMovieStill,
        toggleEffect;
    public required TextButton buttonOk;
    protected UserData.PerformanceType currentPerformanceType;
    bool bStillOn,
        bEffect;

    protected override void OnEnable() => StartRoutine(Init());

    /// <summary>Begins with what is saved. Choices then outlast a look at other tabs.</summary>
    public void ReadSaved()
    {
        var saved = SaveData.Instance.userData;
        currentPerformanceType = saved.Performance;
        bStillOn = saved.IsStillOn;
        bEffect = saved.IsEffect;
    }

    protected virtual IEnumerator Init()
    {
        textTitle.Value = LocalizeManager.Get("OPTION_PERFORM_TITLE");
        SystemToggle?[] levels = [toggleLow, toggleMid, toggleHigh];
        for (var i = 0; i < levels.Length; i++)
            SetToggle(levels[i], i);
        Label(toggleMovieStill, "STILL");
        Label(toggleEffect, "EFFECT");
        yield return null;

        if (Enum.IsDefined(currentPerformanceType))
            for (var i = 0; i < levels.Length; i++)
            {
                levels[i]?.SetOn(i == (int)currentPerformanceType, true);
                levels[i]?.SetInteractable(i != (int)currentPerformanceType);
            }
        Bind(toggleMovieStill, bStillOn, value => bStillOn = value);
        Bind(toggleEffect, bEffect, value => bEffect = value);
        buttonOk.Init(LocalizeManager.Get("OPTION_PERFORM_OK"), OnOk);
    }

    static void Label(CommonToggle? toggle, string name)
    {
        toggle?.SetText(LocalizeManager.Get($"OPTION_PERFORM_{name}_TITLE"), LocalizeManager.Get($"OPTION_PERFORM_{name}_GUIDE"));
        toggle?.SetTextOnOff(LocalizeManager.Get($"OPTION_PERFORM_{name}_ON"), LocalizeManager.Get($"OPTION_PERFORM_{name}_OFF"));
    }

    static void Bind(CommonToggle? toggle, bool value, Action<bool> onChange)
    {
        if (!toggle.Exists())
            return;
        toggle.SetToggle(value);
        toggle.OnToggleChange = onChange;
    }

    protected virtual void SetToggle(SystemToggle? toggle, int index)
    {
        if (!toggle.Exists())
            return;
        SetText(toggle.textTabName, LocalizeManager.Get($"OPTION_PERFORM_BUTTON{index}"));
        SetText(toggle.textGuide, LocalizeManager.Get($"OPTION_PERFORM_BUTTON_DETAIL{index}"));
        toggle.OnToggleChange = value =>
        {
            toggle.SetInteractable(!value);
            if (value)
                Chosen((UserData.PerformanceType)index);
        };
    }

    /// <summary>A level was selected. OK applies it here; the title's dialog applies it at once.</summary>
    protected virtual void Chosen(UserData.PerformanceType level) => currentPerformanceType = level;

    protected virtual void OnOk()
    {
        var saved = SaveData.Instance.userData;
        if (currentPerformanceType != saved.Performance)
        {
            StartRoutine(ChangeResolution());
            return;
        }
        if ((bStillOn, bEffect) != (saved.IsStillOn, saved.IsEffect))
            Save();
        DidDecide?.Invoke();
    }

    void Save()
    {
        var saved = SaveData.Instance.userData;
        saved.Performance = currentPerformanceType;
        saved.IsStillOn = bStillOn;
        saved.IsEffect = bEffect;
        SaveData.Instance.Save();
    }

    /// <summary>Changes the resolution while the screen is faded out. Texts are redrawn by themselves.</summary>
    protected virtual IEnumerator ChangeResolution()
    {
        Save();
        using (new Hold(Off.Input))
        {
            yield return Fade.Out(FadeTime);
            SaveData.Instance.userData.ApplyPerformance();
            yield return null;
            yield return Fade.In(FadeTime);
        }
        DidDecide?.Invoke();
    }
}
