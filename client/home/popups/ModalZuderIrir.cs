namespace KITRA.Modal;

using KITRA.Common;
using KITRA.SceneHome.App;
using VemraUtil.Animation;
using Sounds = global::Sound.Manager;

/// <summary>A popup that plays a section of a video and leads to the video app.</summary>
public sealed partial class ModalZuderIrir : PopupModal
{
    const float BgmFadeSeconds = .5f;

    public required AnimationInOut animInOutUI;
    public required Button buttonZuderirir,
        buttonOpenBrowser;

    /// <summary>A tap on the picture shows or hides the play button.</summary>
    public required Engine.Button buttonPicture;
    public required RawPicture imageBanner;

    PopupDataManager.PopupData? popupData;
    bool bOnUI,
        hasPausedBgm;

    public void Init(PopupDataManager.PopupData data, Action? onMoveScene, bool bViewHideBar)
    {
        popupData = data;
        InitPopup(data.PopupID, onMoveScene, bViewHideBar);
        buttonZuderirir.Node.Active = (PopupTarget)data.EventTargetType == PopupTarget.Video;
        buttonZuderirir.Init(LocalizeManager.Get("ZUDERIRIR_POPUP_BUTTON_TEXT"), () =>
            MoveScene(() => ToVideoApp(data.EventTargetId))
        );
        buttonOpenBrowser.Node.Active = data.Url != "";
        buttonOpenBrowser.Init(data.UrlButtonText, () => ModalManager.OpenBrowser(data.Url), false);
        SetButtonListener(buttonPicture, () => ShowControls(!bOnUI));
        SetToggleListener(togglePlayPause, OnPlayPause);
        // Seen until the video has loaded.
        PictureRequest.Load(data.ExplainImage == "" ? data.ImagePath : "Popup/" + data.ExplainImage, imageBanner);
    }

    void ToVideoApp(int movieId)
    {
        StopAll();
        AppSceneManager.LoadAppScene(SceneId.SceneZuderIrir, null, opening: new(movieId));
    }

    void ShowControls(bool isShown)
    {
        if (isShown == bOnUI || !animInOutUI.Exists())
            return;
        bOnUI = isShown;
        animInOutUI.Node.Need<Group>().BlocksTouches = isShown;
        if (isShown)
            animInOutUI.In();
        else
            animInOutUI.Out();
    }

    protected override IEnumerator? OnFirstFrame()
    {
        Sounds.PauseBGM(BgmFadeSeconds);
        hasPausedBgm = true;
        RestartMovie();
        return null;
    }

    protected override IEnumerator? BeforeLeaving()
    {
        StopAll();
        return base.BeforeLeaving();
    }

    protected override void OnDestroy()
    {
        StopAll();
        moviePlayer.Dispose();
        base.OnDestroy();
    }

    /// <summary>Silences the video and gives the music back.</summary>
    void StopAll()
    {
        coMovie?.Stop();
        moviePlayer.Pause();
        if (hasPausedBgm)
            Sounds.UnPauseBGM(BgmFadeSeconds);
        hasPausedBgm = false;
    }
}
