/*
 * Plays a section of a video inside the dialog and keeps trying when that fails. RestartMovie
 * starts RunMovie, which alternates between LoadMovie, which asks the server for the address and
 * prepares the player, and PlaySection, which plays the section whenever the toggle asks for it.
 * PlaySection returns just on failure, so its return leads to another attempt. An API error sets
 * isRefused, which ends the loop and shows goFailed.
 */
namespace KITRA.Modal;

using KITRA.Network.Api;
using VemraUtil;

public sealed partial class ModalZuderIrir
{
    /// <summary>
    /// The first is the pause between attempts, the second how long a rewind may take before it
    /// counts as a failure.
    /// </summary>
    const float RetrySeconds = 1,
        SeekPatienceSeconds = 1;

    public required MovieView displayUGUI;
    public required Toggle togglePlayPause;
    public required Node goRunningUI,
        goFailed;

    readonly MoviePlayer moviePlayer = new();
    Routine? coMovie;
    bool bFinishedSeek,
        isRefused;

    /// <summary>
    /// A missing toggle counts as a wish to play; just an existing one that is off says no.
    /// </summary>
    bool WantsToPlay => togglePlayPause is not { Value: false };

    void RestartMovie()
    {
        // The old routine must end first, since both would drive the same moviePlayer.
        coMovie?.Stop();
        if (popupData != null)
            coMovie = StartRoutine(RunMovie(popupData));
    }

    /// <summary>Tries again after every failure until the dialog closes or the server refuses the video.</summary>
    IEnumerator RunMovie(PopupDataManager.PopupData popup)
    {
        moviePlayer.Init(Node);
        moviePlayer.OnStalled = () => goRunningUI.Active = true;
        moviePlayer.OnUnstalled = () => goRunningUI.Active = false;
        moviePlayer.OnFinisedSeeking = () => bFinishedSeek = true;
        while (!isRefused)
        {
            goRunningUI.Active = true;
            yield return LoadMovie(popup.MovieId);
            if (moviePlayer.Status == MoviePlayer.MovieStatus.FinishPrepare)
                yield return PlaySection(popup.MovieStartSec, popup.MovieEndSec);
            // Checked again here so that a refusal shows at once, without the pause before a
            // retry.
            if (!isRefused)
                yield return Wait.UnscaledSeconds(RetrySeconds);
        }
        goRunningUI.Active = false;
        buttonPicture.Node.Active = false;
        goFailed.Active = true;
    }

    IEnumerator LoadMovie(int movieId)
    {
        // Without this reset, a FinishPrepare left from an earlier attempt could make RunMovie
        // play although this load failed.
        moviePlayer.Status = MoviePlayer.MovieStatus.None;
        var api = new InfoGetMovieInfo
        {
            post_data = { movie_id = movieId },
            IsDisplayModalIfFailed = false,
            IsNoRetry = true,
        };
        try
        {
            yield return api.Send(true);
        }
        finally
        {
            // Cancels the request if the wait was cut short, for example by an exception.
            if (!api.IsFinished)
                api.Cancel();
        }
        // Only an API error is final; other failures leave this false, and RunMovie tries again.
        isRefused = api.Status == Status.ApiError;
        if (api.Status == Status.Success && MovieDataManager.Get(movieId)?.Data is { } movie)
            yield return moviePlayer.Prepare(movie.url, movie.cookie, "");
    }

    /// <summary>Plays the section each time the player asks for it; ends only when the video has failed.</summary>
    IEnumerator PlaySection(float start, float end)
    {
        if (moviePlayer.MediaPlayer is not { } player)
            yield break;
        player.Loop = false;
        if (start > 0)
            player.Seek(start);
        yield return Wait.While(() => player.IsSeeking);
        SetToggleValue(togglePlayPause, true);
        yield return moviePlayer.Play(imageBanner, displayUGUI, false);
        goRunningUI.Active = false;
        bool HasFailed() => moviePlayer.ErrorString != "";
        while (true)
        {
            // An end of 0 means no limit, so the video runs until it finishes. With start 30 and
            // end 45 the wait is over once the time reaches 45.
            yield return Wait.Until(() => HasFailed() || moviePlayer.IsFinish || (end > 0 && moviePlayer.CurrentTime >= end));
            if (HasFailed())
                yield break;
            SetToggleValue(togglePlayPause, false);
            yield return Wait.Until(() => WantsToPlay);
            // Both flags are cleared before the seek: an old IsFinish would end the next wait at
            // once, and clearing bFinishedSeek later could lose a seek that finished immediately.
            moviePlayer.IsFinish = false;
            bFinishedSeek = false;
            player.Seek(start);
            player.Play();
            // If the seek has not reported back by then, the routine ends and RunMovie loads the
            // video anew.
            var patience = Clock.RealTime + SeekPatienceSeconds;
            yield return Wait.Until(() => bFinishedSeek || Clock.RealTime > patience);
            if (!bFinishedSeek)
                yield break;
        }
    }

    void OnPlayPause(bool isOn)
    {
        ShowControls(!isOn);
        // Turning the toggle on reaches the player just while its status is Playing, so doing so
        // during loading starts nothing early.
        if (!isOn)
            moviePlayer.Pause();
        else if (moviePlayer.Status == MoviePlayer.MovieStatus.Playing)
            moviePlayer.MediaPlayer?.Play();
    }

    protected override void OnResume()
    {
        if (moviePlayer.IsPlaying)
            SetToggleValue(togglePlayPause, false);
    }

    // Being hidden under an app has ended the movie's routine.
    protected override void OnEnable()
    {
        base.OnEnable();
        // coMovie is null until RestartMovie has run, so the first enabling does not start a movie
        // from here.
        if (coMovie != null && !IsFinished)
            RestartMovie();
    }
}
