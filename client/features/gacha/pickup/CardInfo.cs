/*
 * Puts one featured card on display: its texts and marks at once, its large art as soon as that is
 * loaded. Init is the way in and may be called again for the next card, since it first ends
 * whatever the last card left running. A card with a still runs two routines side by side, a timer
 * that brings up the large card and a load that stops this timer when it succeeds. A card without
 * one shows the large card straight away and adds a blurred cut-in when its texture is ready.
 */
namespace KITRA.Modal.Pickup;

using KITRA.Common.Card;
using KITRA.Util.Still;

/// <summary>The selected card's name and marks, over its moving still or its cut-in.</summary>
public sealed class CardInfo : UIBase
{
    /// <summary>A still that comes sooner needs no stand-in, which would only flash up.</summary>
    const float StandInAfter = .35f;
    const float FadeSeconds = .2f;
    const int GroundReduced = 6;
    const float GroundBlur = 5;

    /// <summary>The ground behind a card without a still.</summary>
    public required RawPicture imageCutin;
    public required StillObjL MovieStillOb;

    /// <summary>Stands before the cut-in, and stands in for a still until that has loaded.</summary>
    public required CardLUI cardL;
    public required Text textCardName,
        textCardType;
    public required Picture iconAttribute,
        iconRarity;

    ICardData? currentCard;
    Routine? coLoad,
        coStandIn;

    public void Init(ICardData cardData)
    {
        // Must come before currentCard is replaced, because the unloading reads the old card from
        // that field.
        Release();
        currentCard = cardData;
        var face = cardData.Face;
        var hasStill = cardData.MovieStillType != MovieStillType.None;
        textCardName.Value = cardData.CardName;
        textCardType.Value = face.IsChara ? face.CharaName : LocalizeManager.Get("PICKUP_TYPE_MEMORY");
        CardMarks.Show(iconAttribute, CardMarks.Sin(cardData.Attribute));
        CardMarks.ShowRarity(iconRarity, cardData.Rarity, face.IsURPlus);
        imageCutin.Node.Active = false;
        MovieStillOb.Node.Active = false;
        cardL.Node.Active = !hasStill;
        // Started ahead of the load, so that ShowStill finds the timer in coStandIn when it has to
        // stop it.
        if (hasStill)
            coStandIn = StartRoutine(ShowStandIn());
        cardL.Init(face.IsChara ? CardLUI.Type.CharacterNoUser : CardLUI.Type.MemoryNoUser, face.CardId, isMoveStill: false);
        coLoad = StartRoutine(hasStill ? ShowStill(cardData) : ShowCutin(cardData));
    }

    IEnumerator ShowCutin(ICardData card)
    {
        var bundle = AssetBundle.Utility.GetBattleCutinCardAssetBundleName(card.CardCode);
        var load = AssetBundles.Manager.LoadAsset(bundle, $"Cutin_{card.CardCode}_0", null, ModalPickup.ASSET_TAG);
        yield return load;
        // Without a texture the cut-in stays hidden and the large card shown by Init remains.
        if (load.GetAsset<Texture>() is not { } cutin)
            yield break;
        yield return Wait.Until(cutin.IsReady);
        // Sharp, it would be the card's own picture once more.
        imageCutin.Texture = new(cutin.Name, Capture.Blurred(cutin.Image, GroundReduced, GroundBlur));
        imageCutin.Node.Active = true;
    }

    IEnumerator ShowStandIn()
    {
        yield return Wait.Seconds(StandInAfter);
        cardL.Node.Active = true;
    }

    IEnumerator ShowStill(ICardData card)
    {
        if (MovieStillOb is not { } still)
            yield break;
        var isLoaded = false;
        var imageNo = StillLoops.ImageNo(card.MovieStillType);
        yield return StillUtil.LoadSkeletonDataCharaAndBGL(
            card.CardCode,
            still.StillChara,
            still.StillBG,
            imageNo,
            "",
            true,
            isWhole => isLoaded = isWhole
        );
        // A still that did not load whole leaves the timer alone, so the large card comes up, or
        // stays, in its place.
        if (!isLoaded)
            yield break;
        coStandIn?.Stop();
        cardL.Node.Active = false;
        SetActive(still, true);
        still.FadeIn(FadeSeconds);
        // Here a still begins with its action, not with waiting.
        var loop = StillLoops.Of(card.MovieStillType);
        // Moves the first entry to the end: a loop of a, b, c is played as b, c, a.
        yield return StillUtil.SetLoopAnimation(still.StillChara, [.. loop[1..], loop[0]]);
    }

    void Release()
    {
        coLoad?.Stop();
        coStandIn?.Stop();
        Unloadstill();
    }

    /// <summary>
    /// Uses the same card code and image number as the load in ShowStill. Before the first Init
    /// currentCard is null, and nothing is unloaded.
    /// </summary>
    void Unloadstill()
    {
        if (currentCard is { MovieStillType: not MovieStillType.None } card)
            StillUtil.UnloadStillData(card.CardCode, StillLoops.ImageNo(card.MovieStillType));
    }

    protected override void OnDestroy()
    {
        Release();
        base.OnDestroy();
    }
}
