namespace KITRA.SceneZuderIrir;

using KITRA.Network.Api;
using KITRA.Network.Response;
using VemraUtil;

// The first row plays a silent part of its video over and over. Hiding the row ends it.
public sealed partial class MovieBar
{
    const float MovieTweenDuration = .5f,
        DarkenSeconds = .25f,
        SeekSeconds = 1,
        RetrySeconds = 2;
    const int PreviewTries = 3;

    public required MovieView imageMovie;
    public required Node goPreview;

    MoviePlayer? moviePlayer;
    Routine? coLoop;

    /// <summary>Ends the preview before the row is used for another video.</summary>
    public void ReturnPoolProc() => coLoop?.Stop();

    void DisposeMoviePlayer()
    {
        goPreview.Active = false;
        moviePlayer?.Dispose();
        moviePlayer = null;
    }

    IEnumerator Preview()
    {
        for (var tries = 1; ; tries++)
        {
            yield return LoadMovie();
            if (tries == PreviewTries)
                yield break;
            yield return Wait.Seconds(RetrySeconds);
            // The answer brings a fresh address and cookie.
            var api = new InfoGetMovieInfo { post_data = { movie_id = movieData.Data!.movie_id } };
            yield return api.Send(QueueType.Sync);
            if (api.Status != Status.Success)
                yield break;
        }
    }

    /// <summary>Ends only when the preview has failed; the thumbnail is then seen again.</summary>
    IEnumerator LoadMovie()
    {
        moviePlayer = new MoviePlayer();
        try
        {
            var master = movieData.Master!;
            yield return moviePlayer.Prepare(
                movieData.Data!.url,
                movieData.Data.cookie,
                "",
                master.thumbnail_start_msec / 1000.0
            );
            if (moviePlayer is not { Status: MoviePlayer.MovieStatus.FinishPrepare, MediaPlayer: { } player })
                yield break;
            player.Mute = true;
            imageMovie.Player = player;
            imageMovie.Node.Height = imageMovie.Node.Width * player.Height / Math.Max(1, player.Width);
            yield return Loop(player, master);
        }
        finally
        {
            DisposeMoviePlayer();
        }
    }

    IEnumerator Loop(MediaPlayer player, MasterMovie.List master)
    {
        var end = master.thumbnail_end_msec > 0 ? Math.Min(master.thumbnail_end_msec / 1000.0, player.Length) : player.Length;
        var start = Math.Clamp(master.thumbnail_start_msec / 1000.0, 0, Math.Max(0, end - 2 * MovieTweenDuration));
        while (player.Error == "")
        {
            if (!goPreview.Active)
                yield return Darken();
            player.Play();
            do
            {
                imageMovie.Alpha = (float)
                    Math.Clamp(Math.Min(player.Position - start, end - player.Position) / MovieTweenDuration, 0, 1);
                yield return null;
            } while (player.IsPlaying && player.Position < end);
            player.Pause();
            player.Seek(start);
            for (var waited = 0f; player.IsSeeking && waited < SeekSeconds; waited += Clock.Delta)
                yield return null;
            if (!player.IsSeeking)
                continue;
            // On a busy machine the thumbnail is seen meanwhile.
            yield return Tween.Fade(goPreview, 0, DarkenSeconds);
            goPreview.Active = false;
            yield return Wait.While(() => player.IsSeeking);
        }
    }

    /// <summary>The film comes out of the dark, so that its faces never mix with that of the thumbnail.</summary>
    IEnumerator Darken()
    {
        imageMovie.Alpha = 0;
        goPreview.Active = true;
        Tween.Fade(goPreview, 0, 0);
        yield return Tween.Fade(goPreview, 1, DarkenSeconds);
    }
}
