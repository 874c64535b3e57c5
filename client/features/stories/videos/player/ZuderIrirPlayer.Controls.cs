namespace KITRA.SceneZuderIrir;

using Quality = KITRA.Data.UserData.ZuderirirQuality;

// What the controls do: play and pause, jumps, subtitles and quality.
public sealed partial class ZuderIrirPlayer
{
    const double JumpSeconds = 10,
        EarliestSeconds = .1;
    const string NoSubtitles = "NONE";

    public required UIEventTrigger eventTrigger,
        eventTriggerBack,
        eventTriggerForward;
    public required ChoiceWindow playerOption;

    static UserData Saved => SaveData.Instance.userData;

    IReadOnlyList<TextTrack> Tracks => moviePlayer.MediaPlayer?.TextTracks ?? [];

    void BindControls()
    {
        playerUI.OnClose = Close;
        playerUI.OnPlayPause = () =>
        {
            if (moviePlayer.IsPlaying)
                moviePlayer.Pause();
            else
                Resume(false);
        };
        playerUI.OnRestart = () => Resume(true);
        playerUI.OnBack10Sec = () => JumpTo(Math.Max(EarliestSeconds, moviePlayer.CurrentTime - JumpSeconds));
        playerUI.OnForward10Sec = () => JumpTo(moviePlayer.CurrentTime + JumpSeconds);
        playerUI.OnSeek = share => bEndMovie &= share >= 1;
        playerUI.OnSubtitleOption = OpenSubtitleOption;
        playerUI.OnQualityOption = OpenQualityOption;
        SetEventTriggerOnClick(eventTrigger, playerUI.On);
        playerUI.SetDoubleTapWithoutMenu(eventTriggerBack, true);
        playerUI.SetDoubleTapWithoutMenu(eventTriggerForward, false);
    }

    void Resume(bool fromStart)
    {
        if (!isShown)
            return;
        if (movieData.Master is not { IsInPeriod: true })
        {
            SceneZuderIrir.OpenModalPublicLimit(Close);
            return;
        }
        if (fromStart)
            moviePlayer.Progress = 0;
        moviePlayer.MediaPlayer?.Play();
        SetEnded(false);
    }

    void JumpTo(double seconds)
    {
        if (!isShown || seconds > moviePlayer.MovieTime)
            return;
        moviePlayer.MediaPlayer?.Seek(seconds);
        movieData.SetProgress(seconds, moviePlayer.MovieTime);
        SetEnded(false);
    }

    /// <summary>The player's own language until another is chosen. The films have no speech, so everybody needs them.</summary>
    static string Subtitles => Saved.MovieSubLanguage is { Length: > 0 } chosen ? chosen : Language.Of(SaveData.Language).Track;

    /// <summary>A track marked as Romansh stands for "no subtitles".</summary>
    static bool IsRumantsch(TextTrack track) => track.Language is "rm" or "roh";

    static bool IsChosen(TextTrack track) => track.Language == Subtitles || (IsRumantsch(track) && Subtitles == NoSubtitles);

    void SetSubtitle() => moviePlayer.MediaPlayer?.SelectTrack(Tracks.FirstOrDefault(IsChosen));

    void OpenSubtitleOption()
    {
        var tracks = Tracks;
        var lines = tracks
            .Select(track => (LocalizeManager.Get("ZUDERIRIR_SUBTITLE_" + track.Language), IsChosen(track)))
            .ToList();
        if (!tracks.Any(IsRumantsch))
            lines.Add((LocalizeManager.Get("ZUDERIRIR_SUBTITLE_OFF"), !tracks.Any(IsChosen)));
        OpenOption("ZUDERIRIR_SUBTITLE_TITLE", lines, index =>
        {
            var language = tracks.ElementAtOrDefault(index)?.Language ?? NoSubtitles;
            if (language == Subtitles)
                return;
            Saved.MovieSubLanguage = language;
            SaveData.Instance.Save();
            if (language == NoSubtitles)
                SetSubtitle();
            else
                OnChangeQuality?.Invoke(ProgressToReopenAt);
        });
    }

    void OpenQualityOption()
    {
        (Quality Value, string Key)[] qualities =
        [
            (Quality.High, "ZUDERIRIR_QUALITY_HIGH"),
            (Quality.Normal, "ZUDERIRIR_QUALITY_NORMAL"),
            (Quality.Low, "ZUDERIRIR_QUALITY_LOW"),
        ];
        OpenOption(
            "ZUDERIRIR_QUALITY_TITLE",
            qualities.Select(one => (LocalizeManager.Get(one.Key), one.Value == Saved.ZuderirirMovieQuality)),
            index =>
            {
                if (qualities[index].Value == Saved.ZuderirirMovieQuality)
                    return;
                Saved.ZuderirirMovieQuality = qualities[index].Value;
                SaveData.Instance.Save();
                OnChangeQuality?.Invoke(ProgressToReopenAt);
            }
        );
    }

    int ProgressToReopenAt => bEndMovie ? 0 : Progress;

    void OpenOption(string titleKey, IEnumerable<(string, bool)> lines, Action<int> onSelect)
    {
        if (!playerOption.Node.Active)
            StartRoutine(playerOption.Open(LocalizeManager.Get(titleKey), lines, onSelect));
    }
}
