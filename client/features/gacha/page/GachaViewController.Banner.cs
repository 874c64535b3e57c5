namespace KITRA.Gacha;

using global::Common.Modal;
using KITRA.Common;
using KITRA.Common.Card;
using KITRA.Gacha.Loader;
using KITRA.Util.Still;
using Background = KITRA.Network.Response.Gacha.List.TypeGacha.Background;
using Button = KITRA.Modal.Button;

// The picture of a page: one poster, or posters and moving stills of cards that arrows and swipes leaf through.
public sealed partial class GachaViewController
{
    const int PictureBanner = 1;
    const float FadeSeconds = .16f,
        LookSeconds = 8;

    public required RawPicture imageTop,
        imageCard;

    /// <summary>What the board's poster says, over the moving cards.</summary>
    public required RawPicture words;

    /// <summary>The people of the board's poster, in front of it.</summary>
    public required BreathingPicture people;
    public required StillObjL stillObj;
    public required ImageStillObjL imageStillObj;
    public required Node stills;
    public required Button buttonLeft,
        buttonRight;
    public required UIEventTrigger dragTrigger;

    /// <summary>The board's first picture is there: until then it is a black hole.</summary>
    public bool HasPicture { get; private set; }

    Background[] banners = [];
    int background;
    bool bChecked;
    Routine? coBanner,
        coPictures;

    public void BackgroundInit() => background = 0;

    void BindBannerControls()
    {
        buttonLeft.SetButtonListener(() => Turn(-1), false);
        buttonRight.SetButtonListener(() => Turn(1), false);
        dragTrigger.onBeginDrag = _ => bChecked = false;
        dragTrigger.onDrag = OnDrag;
    }

    void InitBanners(GachaDataManager.GachaData board)
    {
        banners = board.Data!.background;
        if (background >= banners.Length)
            background = 0;
        ShowArrows(!isBusy);
        coPictures?.Stop();
        coPictures = StartRoutine(UpdatePictures(board.GachaId));
        ChangeBanner(background, false);
    }

    void ShowArrows(bool isShown)
    {
        buttonLeft.Node.Active = isShown && banners.Length > 1;
        buttonRight.Node.Active = isShown && banners.Length > 1;
    }

    void OnDrag(PointerEvent e)
    {
        var way = SwipeScrollRect.SwipeProc(e);
        if (bChecked || banners.Length < 2 || way == SwipeScrollRect.SwipeDir.None)
            return;
        bChecked = true;
        Turn(way == SwipeScrollRect.SwipeDir.Left ? 1 : -1);
    }

    void Turn(int step) => ChangeBanner((background + banners.Length + step) % banners.Length, true);

    /// <summary>
    /// Once the next picture is loaded, the one before fades out and only then the next one in: their faces must not mix.
    /// Another board begins empty behind its leaf.
    /// </summary>
    void ChangeBanner(int background_id, bool is_drag)
    {
        background = background_id;
        coBanner?.Stop();
        if (!is_drag)
        {
            HasPicture = banners.Length == 0;
            PictureRequest.Begin(imageCard);
            imageCard.Node.Active = false;
            HideStills();
            people.Alpha = banners.Length == 0 ? 1 : 0;
        }
        imageTop.Node.Active = banners.Length == 0;
        if (banners.ElementAtOrDefault(background) is { } banner)
            coBanner = StartRoutine(ShowAndTurn(banner));
    }

    /// <summary>A player who only looks sees the next picture after a while.</summary>
    IEnumerator ShowAndTurn(Background banner)
    {
        yield return banner.type == PictureBanner ? ShowPoster(banner) : ShowStill(banner);
        if (banners.Length < 2)
            yield break;
        for (var looked = 0f; looked < LookSeconds; )
        {
            yield return null;
            looked = ModalBlur.IsAnyOpen ? 0 : looked + Clock.Delta;
        }
        Turn(1);
    }

    /// <summary>The poster hangs before the stills.</summary>
    IEnumerator ShowPoster(Background banner)
    {
        var isLoaded = false;
        if (!imageCard.IsActive)
            imageCard.Alpha = 0;
        PictureRequest.LoadInPlace($"GachaBanner/{banner.image}_{SaveData.Language}", imageCard, GachaLoader.gachaImageTag, () =>
            isLoaded = true
        );
        while (!isLoaded)
            yield return null;
        HasPicture = true;
        if (stillObj.IsActive || imageStillObj.IsActive)
            yield return Tween.Fade(stills, 0, FadeSeconds);
        Tween.Fade(people.Node, 1, FadeSeconds);
        yield return Tween.Fade(imageCard.Node, 1, FadeSeconds);
        HideStills();
    }

    IEnumerator ShowStill(Background banner)
    {
        var card = CardFace.Find(banner.card_id);
        var type = (MovieStillType)banner.movie_still_type;
        if (card.IsKnown)
            yield return StillUtil.LoadStillDataCharaAndBGL(
                card.Code,
                stillObj,
                imageStillObj,
                StillLoops.ImageNo(type),
                GachaLoader.gachaImageTag,
                true,
                true,
                false
            );
        HasPicture = true;
        words.Node.Active = true;
        if (imageCard.IsActive)
        {
            Tween.Fade(stills, 0, 0);
            Tween.Fade(people.Node, 0, FadeSeconds);
            yield return Tween.Fade(imageCard.Node, 0, FadeSeconds);
            imageCard.Node.Active = false;
        }
        Tween.Fade(stills, 1, FadeSeconds);
        if (stillObj.IsActive)
            yield return StillUtil.SetLoopAnimation(stillObj.StillChara, StillLoops.Of(type));
    }

    void HideStills()
    {
        stillObj.Node.Active = false;
        imageStillObj.Node.Active = false;
        words.Node.Active = false;
    }

    IEnumerator UpdatePictures(int gachaId)
    {
        SetTexture(imageTop, null);
        people.Texture = null;
        words.Texture = null;
        yield return Wait.While(() => GachaLoader.IsLoadingByGachaId(gachaId));
        SetTexture(imageTop, GachaLoader.GetTopImage(gachaId));
        people.Texture = GachaLoader.GetPeopleImage(gachaId);
        words.Texture = GachaLoader.GetLogoImage(gachaId);
    }
}
