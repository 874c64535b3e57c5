namespace KITRA.Option.System;

using global::System.Collections;
using UI;

/// <summary>The picture tab: how sharp and smooth the game is drawn, what moves in it, and whether it fills the screen.</summary>
public class PerformanceViewController : UIBase, ISettings
{
    const float FadeTime = .5f;

    public required SystemToggle toggleLow,
        toggleMid,
        toggleHigh;
    public CommonToggle? toggleMovieStill,
        toggleEffect,
        toggleFullScreen;
    protected UserData.PerformanceType currentPerformanceType;
    bool bStillOn,
        bEffect,
        wasFullScreen;

    public Action? DidChange { private get; set; }

    protected static UserData Saved => SaveData.Instance.userData;

    public bool IsChanged => (currentPerformanceType, bStillOn, bEffect) != (Saved.Performance, Saved.IsStillOn, Saved.IsEffect);

    public void Keep() => (Saved.Performance, Saved.IsStillOn, Saved.IsEffect) = (currentPerformanceType, bStillOn, bEffect);

    public void Revert() => (currentPerformanceType, bStillOn, bEffect) = (Saved.Performance, Saved.IsStillOn, Saved.IsEffect);

    protected override void OnEnable() => StartRoutine(Init());

    IEnumerator Init()
    {
        SystemToggle[] levels = [toggleLow, toggleMid, toggleHigh];
        for (var i = 0; i < levels.Length; i++)
            SetToggle(levels[i], i);
        Label(toggleMovieStill, "STILL");
        Label(toggleEffect, "EFFECT");
        Label(toggleFullScreen, "FULLSCREEN");
        yield return null;

        if (Enum.IsDefined(currentPerformanceType))
            for (var i = 0; i < levels.Length; i++)
            {
                levels[i].SetOn(i == (int)currentPerformanceType, true);
                levels[i].SetInteractable(i != (int)currentPerformanceType);
            }
        Bind(toggleMovieStill, bStillOn, value => bStillOn = value);
        Bind(toggleEffect, bEffect, value => bEffect = value);
        yield return FollowFullScreen();
    }

    /// <summary>This switch works at once, as the keys for it do, and turns with them.</summary>
    IEnumerator FollowFullScreen()
    {
        if (toggleFullScreen == null || Host.Current is not { } host)
            yield break;
        toggleFullScreen.OnToggleChange = value => host.FullScreen = value;
        for (var isFirst = true; ; isFirst = false)
        {
            if (isFirst || host.FullScreen != wasFullScreen)
                toggleFullScreen.SetToggle(host.FullScreen);
            wasFullScreen = host.FullScreen;
            yield return null;
        }
    }

    static void Label(CommonToggle? toggle, string name)
    {
        toggle?.SetText(LocalizeManager.Get($"OPTION_PERFORM_{name}_TITLE"), LocalizeManager.Get($"OPTION_PERFORM_{name}_GUIDE"));
        toggle?.SetTextOnOff(LocalizeManager.Get($"OPTION_PERFORM_{name}_ON"), LocalizeManager.Get($"OPTION_PERFORM_{name}_OFF"));
    }

    void Bind(CommonToggle? toggle, bool value, Action<bool> onChange)
    {
        toggle?.SetToggle(value);
        toggle?.OnToggleChange = isOn =>
        {
            onChange(isOn);
            DidChange?.Invoke();
        };
    }

    void SetToggle(SystemToggle toggle, int index)
    {
        SetText(toggle.textTabName, LocalizeManager.Get($"OPTION_PERFORM_BUTTON{index}"));
        SetText(toggle.textGuide, LocalizeManager.Get($"OPTION_PERFORM_BUTTON_DETAIL{index}"));
        toggle.OnToggleChange = value =>
        {
            toggle.SetInteractable(!value);
            if (!value || currentPerformanceType == (UserData.PerformanceType)index)
                return;
            currentPerformanceType = (UserData.PerformanceType)index;
            DidChange?.Invoke();
        };
    }

    /// <summary>Draws by the saved quality from now on, changed while the screen is faded out. Texts are redrawn by themselves.</summary>
    public virtual IEnumerator ChangeResolution()
    {
        using (new Hold(Off.Input))
        {
            yield return Fade.Out(FadeTime);
            Saved.ApplyPerformance();
            yield return null;
            yield return Fade.In(FadeTime);
        }
    }
}
