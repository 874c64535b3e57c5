namespace KITRA.SceneZuderIrir;

using KITRA.Common.Movie;
using VemraUtil;
using VemraUtil.Animation;

/// <summary>The controls over a video. A tap shows them; they hide again after two seconds without a touch.</summary>
public sealed partial class ZuderIrirPlayerUI : UIBase
{
    const float AutoOffSeconds = 2;

    [Runtime]
    public Action? OnClose,
        OnPlayPause,
        OnBack10Sec,
        OnForward10Sec,
        OnSubtitleOption,
        OnQualityOption,
        OnRestart;

    [Runtime]
    public Action<float>? OnSeek;
    public required AnimationInOut animInOut;
    public required UIEventTrigger eventTrigger,
        eventTriggerBack,
        eventTriggerForward;
    public required Text textName,
        textTime;
    public required KITRA.Modal.Button togglePlayPause,
        toggleVolume,
        buttonBack,
        buttonForward,
        buttonQuality,
        buttonSubtitle,
        buttonClose,
        buttonPlayStart;
    public required Node goPlay,
        goPause,
        goSoundOn,
        goSoundOff,
        goSubtitleDisableFilter;
    public required SeekBar seekBar;
    public required Slider sliderVolume;

    MoviePlayer moviePlayer = new();
    float rested;
    int shownSecondsLeft = -1;
    bool isHeard;

    public bool IsOn { get; private set; }

    static UserData Saved => SaveData.Instance.userData;

    protected override void OnCreate()
    {
        Bind(buttonClose, () => OnClose);
        Bind(togglePlayPause, () => OnPlayPause);
        Bind(buttonBack, () => OnBack10Sec);
        Bind(buttonForward, () => OnForward10Sec);
        Bind(buttonSubtitle, () => OnSubtitleOption);
        Bind(buttonQuality, () => OnQualityOption);
        Bind(buttonPlayStart, () => OnRestart);
        Bind(toggleVolume, () => SwitchSound);
        sliderVolume.Changed.Add(SetVolume);
        SetEventTriggerOnClick(eventTrigger, Off);
        DoubleTap.Listen(eventTriggerBack, () => OnBack10Sec?.Invoke(), Off);
        DoubleTap.Listen(eventTriggerForward, () => OnForward10Sec?.Invoke(), Off);
        seekBar.IsDisableAutoOut = true;
        seekBar.OnSeek = share =>
        {
            VisibleRestart(share >= 1 && !moviePlayer.IsPlaying);
            OnSeek?.Invoke(share);
        };
    }

    void Bind(KITRA.Modal.Button button, Func<Action?> action) =>
        button.SetButtonListener(
            () =>
            {
                rested = 0;
                if (IsOn)
                    action()?.Invoke();
            },
            false
        );

    /// <summary>For an area that works while the controls are hidden: a double tap jumps ten seconds, a single one shows them.</summary>
    public void SetDoubleTapWithoutMenu(UIEventTrigger? area, bool bBack) =>
        DoubleTap.Listen(area, () => (bBack ? OnBack10Sec : OnForward10Sec)?.Invoke(), On);

    /// <summary>Hides the controls at once for a video that is about to open.</summary>
    public void ResetSettings(MoviePlayer player, string? title)
    {
        moviePlayer = player;
        IsOn = false;
        Node.Active = false;
        SetText(textName, title);
        VisibleRestart(false);
    }

    public void VisibleRestart(bool visible)
    {
        buttonPlayStart.Node.Active = visible;
        buttonForward.Node.Active = !visible;
        togglePlayPause.Node.Active = !visible;
    }

    public void On()
    {
        if (IsOn)
            return;
        IsOn = true;
        rested = 0;
        Node.Active = true;
        ShowSound();
        animInOut.In();
    }

    void Off()
    {
        if (!IsOn)
            return;
        IsOn = false;
        animInOut.Out(() => Node.Active = false);
    }

    protected override void OnFrame()
    {
        var hasTracks = moviePlayer.MediaPlayer?.TextTracks.Count > 0;
        seekBar.SetPlayer(moviePlayer.MediaPlayer);
        buttonSubtitle.ButtonInteractable = hasTracks;
        goSubtitleDisableFilter.Active = !hasTracks;
        goPause.Active = moviePlayer.IsPlaying;
        goPlay.Active = !moviePlayer.IsPlaying;
        ShowTimeLeft();
        // They stay after the end of the video.
        rested = Input.IsHeld() || buttonPlayStart.Node.Active ? 0 : rested + Clock.Delta;
        if (rested >= AutoOffSeconds)
            Off();
    }

    void ShowTimeLeft()
    {
        var seconds = (int)Math.Max(0, moviePlayer.MovieTime - moviePlayer.CurrentTime);
        if (seconds == shownSecondsLeft)
            return;
        shownSecondsLeft = seconds;
        var left = TimeSpan.FromSeconds(seconds);
        textTime.Value = LocalizeManager.Format("ZUDERIRIR_MOVIE_TIME_TEXT", left.Hours, left.Minutes, left.Seconds);
    }

    /// <summary>A film opens silent if it was left so, and wherever the game's music is off; its own switch turns it on.</summary>
    public void ResetSound() => isHeard = Saved is { IsMovieSound: true, IsMuteBGM: false };

    void SwitchSound() => KeepSound(!isHeard);

    void SetVolume(float share)
    {
        if (!isHeard && share <= 0)
            return;
        Saved.MovieSoundVolume = (int)(share * 100);
        KeepSound(true);
    }

    void KeepSound(bool isOn)
    {
        isHeard = isOn;
        Saved.IsMovieSound = isOn;
        SaveData.Instance.SaveSoon();
        ApplySound();
    }

    /// <summary>At its loudest a film is as loud as the game's music.</summary>
    public void ApplySound()
    {
        moviePlayer.MediaPlayer?.Mute = !isHeard;
        moviePlayer.MediaPlayer?.Volume = Saved.MovieSoundVolume / 100f * Saved.VolumeBGM * Sound.Manager.MusicLevel;
        ShowSound();
    }

    void ShowSound()
    {
        goSoundOn.Active = isHeard;
        goSoundOff.Active = !isHeard;
        sliderVolume.SetSilently(isHeard ? Saved.MovieSoundVolume / 100f : 0);
    }
}
