/*
 * Takes a tapped video through the checks for its period and VIP lock, reports the start and opens
 * the player. The player calls back: HideList once it is open, ShowList when it is about to close,
 * and Reopen for a retry, another quality or the next film. The list is destroyed meanwhile, so
 * selectedVerticalPosition has to bring it back to its place.
 */
namespace KITRA.SceneZuderIrir;

using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.SceneHome.App;
using MovieData = KITRA.Data.MovieDataManager.MovieData;
using Sounds = Sound.Manager;

// From a tap on a row to the player, and what the player asks of the list.
public sealed partial class ZuderIrirViewController
{
    const float MusicFadeSeconds = .5f;

    public required ZuderIrirPlayer zuderIrirPlayer;

    /// <summary>Everything below the video player; hidden while that is open.</summary>
    public required Node goListRoot;

    float selectedVerticalPosition = 1;

    void OnSelect(MovieData movie)
    {
        if (movie.Master is not { IsInPeriod: true })
            SceneZuderIrir.OpenModalPublicLimit(() => InitItems(1));
        else if (MovieBar.IsLocked(movie))
            sceneZuderIrir.OpenModalVip();
        else
        {
            selectedVerticalPosition = scrollRect.VerticalPosition;
            // A film watched to its end begins again at 0; one left at 40 goes on from 40.
            StartRoutine(OnSelectMovie(movie, movie.Data!.Status == MovieStatus.Played ? 0 : movie.Data.progress));
        }
    }

    IEnumerator OnSelectMovie(MovieData movieData, int startProgress)
    {
        // With the player already open, as on a retry or a next film, the music has been paused
        // before.
        if (!zuderIrirPlayer.Node.Active)
            Sounds.PauseBGM(MusicFadeSeconds);
        LoadingManager.SetSimpleLoading(true);
        yield return ZuderIrirPlayer.SendStart(movieData, startProgress);
        LoadingManager.SetSimpleLoading(false);
        // Bound anew for each film, before Open, because the error and quality handlers hold this
        // film and its start.
        zuderIrirPlayer.DidOpen = HideList;
        zuderIrirPlayer.WillClose = ShowList;
        zuderIrirPlayer.OnNextMovie = OnNextMovie;
        zuderIrirPlayer.OnError = retry =>
        {
            if (retry)
                Reopen(movieData, startProgress);
            else
                zuderIrirPlayer.Close();
        };
        zuderIrirPlayer.OnChangeQuality = progress => Reopen(movieData, progress);
        zuderIrirPlayer.Open(movieData, startProgress);
    }

    void Reopen(MovieData movie, int progress)
    {
        // Checked again here, since a film's period can end while the player is open.
        if (movie.Master is { IsInPeriod: true })
            StartRoutine(OnSelectMovie(movie, progress));
        else
            SceneZuderIrir.OpenModalPublicLimit(zuderIrirPlayer.Close);
    }

    void HideList()
    {
        DestroyAllItems();
        goListRoot.Active = false;
    }

    void ShowList()
    {
        // The root must be active before the rows are built and their entrance is shown.
        goListRoot.Active = true;
        InitItems(selectedVerticalPosition);
        // An app that opens over the film brings its own music.
        if (!AppSceneManager.IsCovered)
            Sounds.UnPauseBGM(MusicFadeSeconds);
    }

    void OnNextMovie(MovieData next)
    {
        if (!MovieBar.IsLocked(next))
        {
            Reopen(next, 0);
            return;
        }
        // The player stays open behind the question, and refusing calls On for its controls again.
        ModalManager.Open2Button(
            Size.L,
            "",
            LocalizeManager.Format("ZUDERIRIR_MODAL_NEEDVIP_TEXT", next.Master?.title),
            LocalizeManager.Get("ZUDERIRIR_MODAL_NEEDVIP_CANCEL"),
            zuderIrirPlayer.playerUI.On,
            LocalizeManager.Get("ZUDERIRIR_MODAL_NEEDVIP_OK"),
            sceneZuderIrir.OpenModalVip
        );
    }
}
