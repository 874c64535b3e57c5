namespace KITRA.Gacha.UI;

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

/// <summary>The picture of a page: one poster, or posters and moving stills of cards that arrows and swipes leaf through.</summary>
public sealed class GachaBanner : UIBase
{
    const int PictureBanner = 1;

    public RawPicture? imageTop,
        imageCard,
        imageLogo;
    public StillObjL? stillObj;
    public ImageStillObjL? imageStillObj;

    /// <summary>Logo and message; posters carry their own words.</summary>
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
        coPictures;

    protected override void OnCreate()
    {
        buttonLeft.SetButtonListener(() => Turn(-1), false);
        buttonRight.SetButtonListener(() => Turn(1), false);
        dragTrigger.onBeginDrag = _ => bChecked = false;
        dragTrigger.onDrag = OnDrag;
    }

    public void Init(GachaDataManager.GachaData board)
    {
        banners = board.Data!.background;
        background = 0;
        SetText(textMessage, board.MasterData!.message);
        ShowArrows(true);
        coPictures?.Stop();
        coPictures = StartRoutine(UpdateTopImage(board.GachaId));
        Show();
    }

    public void ShowArrows(bool isShown)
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

    void Turn(int step)
    {
        background = (background + banners.Length + step) % banners.Length;
        Show();
        animChange.Stop();
        animChange.Play();
    }

    void Show()
    {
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
        SetTexture(imageTop, null);
        yield return Wait.While(() => GachaLoader.IsLoadingByGachaId(gachaId));
        SetTexture(imageTop, GachaLoader.GetTopImage(gachaId));
        SetTexture(imageLogo, GachaLoader.GetLogoImage(gachaId));
    }
}
