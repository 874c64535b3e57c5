namespace KITRA.SceneHome.UI;

using KITRA.Adv;
using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Network.Api;
using KITRA.Network.Response;
using KITRA.Phone;
using KITRA.SceneHome.Modal;
using VemraUtil;

// What plays over the whole of home: a call, the birthday greeting, a promotion movie.
public sealed partial class HomeUI
{
    /// <summary>Templates.</summary>
    public required Node storyMenu,
        movieViewer,
        birthdayDialog;

    /// <summary>Parent of the birthday dialog and the movie viewer, which are canvases of their own.</summary>
    public required Node root;

    public required Node rootPhoneCall,
        rootAdvMenu;

    public static IEnumerator PhoneCall(MasterPhone.List phone)
    {
        if (instance is not { rootAdvMenu: { } menuRoot, rootPhoneCall: { } callRoot } view)
            yield break;
        if (Instantiate(view.storyMenu, menuRoot)?.Get<MenuManager>() is not { } menu)
            yield break;
        static void UpdateBadge() => HomeSystem.UpdateAppIconBadge(HomeIcon.Phone);

        menu.Node.SetLayer(Layer.Modal);
        SetActive(menu, false);
        using (new Hold(Off.Notices))
            yield return PhoneManager.StartCallByPhoneData(PhoneType.Incoming, phone, callRoot, menu, true, UpdateBadge);
        UpdateBadge();
        menu.Node.Destroy();
    }

    public static BirthdayMessageModal? OpenBirthdayMessageModal() =>
        instance is { root: { } parent } view ? Instantiate(view.birthdayDialog, parent)?.Get<BirthdayMessageModal>() : null;

    /// <summary>Plays the birthday film. What covers its last picture runs before it goes.</summary>
    public static IEnumerator PlayMovie(IEnumerator cover)
    {
        if (CreateViewer() is not { } viewer)
            yield break;
        viewer.WillClose = cover;
        var file = string.Format("UserBirthdayEvent_{0}.mp4", SaveData.Language);
        yield return WithoutMusic(viewer.PlayWhole(ServerConfig.AssetUrl + "movie/" + file, file));
    }

    /// <summary>Hides the loading overlay, whatever happens.</summary>
    public static IEnumerator PlayMovieWithMovieId(PromotionTalkManager.PromotionTalk promotionTalk)
    {
        LoadingManager.SetSimpleLoading(true);
        var api = new InfoGetMovieInfo { post_data = { movie_id = promotionTalk.MovieId } };
        MovieDataManager.IsIgnoreSet = true;
        try
        {
            yield return api.Send(QueueType.Less);
        }
        finally
        {
            MovieDataManager.IsIgnoreSet = false;
        }
        if (api.response_data.movie.list is not [var row, ..] || CreateViewer() is not { } viewer)
        {
            LoadingManager.SetSimpleLoading(false);
            yield break;
        }
        var movie = new MovieDataManager.MovieData(row);
        // Nobody has asked for this film.
        viewer.DidOpen = () =>
        {
            viewer.ShowTitle(movie.Master?.title ?? "", LocalizeManager.Get("HOME_MOVIE_TEXT"));
            viewer.ShowOwnSubtitles();
        };
        yield return WithoutMusic(
            viewer.Open(
                MediaType.Movie,
                movie.UrlWithQualityUseFileName,
                "",
                bSkipModalByTap: true,
                bDestroyByTap: false,
                bStreaming: true,
                bOpenModalSkip: true,
                promotionTalk.StartSecond,
                promotionTalk.EndSecond,
                row.cookie,
                null,
                ""
            )
        );
        LoadingManager.SetSimpleLoading(false);
        if (!viewer.IsPlayFailed)
            new InfoViewMovie { post_data = { movie_id = promotionTalk.MovieId } }.Send(false);
    }

    static FullScreenViewMediaController? CreateViewer() =>
        instance is { root: { } parent } view
            ? Instantiate(view.movieViewer, parent)?.Get<FullScreenViewMediaController>()
            : null;

    static IEnumerator WithoutMusic(IEnumerator movie)
    {
        var wasMuted = Sound.Manager.IsMuteBGM;
        Sound.Manager.IsMuteBGM = true;
        try
        {
            yield return movie;
        }
        finally
        {
            Sound.Manager.IsMuteBGM = wasMuted;
        }
    }
}
