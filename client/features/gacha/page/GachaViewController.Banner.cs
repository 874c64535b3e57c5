namespace KITRA.Gacha;

using System.Collections;
using Engine;
using KITRA.Common;
using KITRA.Common.Card;
using KITRA.Data;
using KITRA.Gacha.Loader;
using KITRA.Network;
using KITRA.Util.Still;
using Background = KITRA.Network.Response.Gacha.List.TypeGacha.Background;
using Button = KITRA.Modal.Button;

// The picture of a page: one poster, or posters and moving stills of cards that arrows and swipes leaf through.
public sealed partial class GachaViewController
{
    const int PictureBanner = 1;

    public RawPicture? imageTop,
        imagePickup,
        imageCard,
        imageLogo;
    public StillObjL? stillObj;
    public ImageStillObjL? imageStillObj;

    /// <summary>Pickup banner, logo and message; posters carry their own words.</summary>
    public Node? caption;
    public Text? textMessage;
    public Button buttonLeft = null!,
        buttonRight = null!;
    public UIEventTrigger dragTrigger = null!;
    public ClipPlayer animChange = null!;

    Background[] banners = [];
    int background;
    bool bChecked;
    Routine? coBanner,
        coTopImage,
        coLogoImage;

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
        SetText(textMessage, board.MasterData!.message);
        ShowArrows(!isBusy);
        coTopImage?.Stop();
        coTopImage = StartRoutine(UpdateTopImage(board.GachaId));
        coLogoImage?.Stop();
        coLogoImage = StartRoutine(UpdateLogoImage(board.GachaId));
        ChangeBanner(background, false);
    }

    void ShowArrows(bool isShown)
    {
        SetActive(buttonLeft, isShown && banners.Length > 1);
        SetActive(buttonRight, isShown && banners.Length > 1);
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

    void ChangeBanner(int background_id, bool is_drag)
    {
        background = background_id;
        if (is_drag)
        {
            animChange.Stop();
            animChange.Play();
        }
        coBanner?.Stop();
        PictureRequest.Begin(imageCard);
        SetActive(imageCard, false);
        SetActive(stillObj, false);
        SetActive(imageStillObj, false);
        SetActive(imageTop, banners.Length == 0);
        var banner = banners.ElementAtOrDefault(background);
        SetActive(caption, banner is { type: not PictureBanner });
        if (banner is { type: PictureBanner })
            PictureRequest.Load($"GachaBanner/{banner.image}_{SaveData.Language}", imageCard, tag: GachaLoader.gachaImageTag);
        else if (banner != null)
            coBanner = StartRoutine(ShowStill(CardFace.Find(banner.card_id), (MovieStillType)banner.movie_still_type));
    }

    IEnumerator ShowStill(CardFace card, MovieStillType type)
    {
        if (!card.IsKnown)
            yield break;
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
        if (stillObj!.IsActive)
            yield return StillUtil.SetLoopAnimation(stillObj.StillChara, StillLoops.Of(type));
    }

    IEnumerator UpdateTopImage(int gachaId)
    {
        var target = banners.Length > 0 ? imagePickup : imageTop;
        SetTexture(target, null);
        yield return Wait.While(() => GachaLoader.IsLoadingByGachaId(gachaId));
        SetTexture(target, GachaLoader.GetTopImage(gachaId));
    }

    IEnumerator UpdateLogoImage(int gachaId)
    {
        SetTexture(imageLogo, null);
        yield return Wait.While(() => GachaLoader.IsLoadingByGachaId(gachaId));
        SetTexture(imageLogo, GachaLoader.GetLogoImage(gachaId));
    }
}
