namespace KITRA.Option.Sound;

/// <summary>One channel's row: a slider of ten steps and a switch.</summary>
public abstract class VolumeItem : UIBase
{
    const int Steps = 10;

    public required Text textTitle,
        textVolume,
        textGuide;
    public required Toggle toggleOnOff;
    public required Slider slider;
    public required Picture iconState;

    /// <summary>What fades while the channel is muted.</summary>
    public required Group controls;

    int oldStep;

    public Action? OnChange { get; set; }

    /// <summary>As it is heard now.</summary>
    public abstract float Volume { get; set; }
    public abstract bool IsMute { get; set; }

    /// <summary>As the player's settings have it.</summary>
    protected abstract (bool IsMute, float Volume) Saved { get; set; }

    protected static UserData Settings => SaveData.Instance.userData;

    public bool IsChanged => (IsMute, Volume) != Saved;

    public void Keep() => Saved = (IsMute, Volume);

    public void Revert() => (IsMute, Volume) = Saved;

    /// <summary>Lets the player hear the channel when the slider is let go at a new step.</summary>
    protected virtual void PlaySample() { }

    public virtual void Init(VolumeType type)
    {
        var key = "OPTION_SOUND_" + type.ToString().ToUpperInvariant();
        textTitle.Value = LocalizeManager.Get(key);
        textGuide.Value = LocalizeManager.Get(key + "_DETAIL");
        toggleOnOff.SetSilently(!IsMute);
        SetToggleListener(toggleOnOff, ChangeToggle);
        oldStep = (int)MathF.Round(Volume * Steps);
        slider.Changed.Clear();
        slider.Max = Steps;
        slider.Min = 1;
        slider.Whole = true;
        slider.SetSilently(oldStep);
        slider.Changed.Add(ChangeSlider);
        UIEventTrigger.Get(slider.Node).onUp = _ => OnRelease((int)slider.Value);
        Redraw();
    }

    void OnRelease(int step)
    {
        if (step != oldStep)
            PlaySample();
        oldStep = step;
    }

    public void SetVolume(bool bMute, float value)
    {
        SetToggleValue(toggleOnOff, !bMute);
        SetSliderValue(slider, value * Steps);
    }

    public virtual void ChangeToggle(bool flag)
    {
        IsMute = !flag;
        SePlayer.PlaySE(SeId.Select, false);
        Redraw();
        OnChange?.Invoke();
    }

    public virtual void ChangeSlider(float value)
    {
        var old = Volume;
        Volume = value / Steps;
        Redraw();
        if (Volume != old)
            OnChange?.Invoke();
    }

    void Redraw()
    {
        textVolume.Value = MathF.Round(Volume * Steps).ToString("0");
        iconState.Sprite = Assets.Sprite(IsMute ? "story/icon-muted" : "story/icon-volume");
        controls.Alpha = IsMute ? .45f : 1;
    }
}
