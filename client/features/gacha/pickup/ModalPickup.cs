/*
 * Runs the pickup dialog: it turns the appeal list into cards, hands them to the strip and fills
 * the panels for the selected one. Open shows the first card itself and then lets the strip's
 * OnSelect lead to UpdateView for each later choice. UpdateView frees the last card's assets,
 * decides which panels the card needs, starts them and plays a matching entrance. The assets share
 * ASSET_TAG, so they can be dropped together on a change of card and on destruction.
 */
namespace KITRA.Modal.Pickup;

using KITRA.Common.Header;
using KITRA.Network.Response;

/// <summary>Presents the featured cards of a board, an event or a banner, one at a time.</summary>
public sealed class ModalPickup : ClosableModal
{
    public enum From
    {
        Gacha,
        Event,
        Banner,
    }

    /// <summary>What is loaded for the card on display.</summary>
    public const string ASSET_TAG = "pickup";

    /// <summary>
    /// Needs an entry for each value of From, since Open looks it up by index and a missing key
    /// would throw.
    /// </summary>
    static readonly Dictionary<From, string> headerLabels = new()
    {
        [From.Gacha] = "HOME_APP_GACHA",
        [From.Event] = "HOME_APP_EVENT",
        [From.Banner] = "PICKUP_RETURN_BANNER",
    };

    public required TitleBase titleBase;
    public required CardListViewController cardListVC;
    public required CardInfo cardInfo;
    public required EventInfo eventInfo;
    public required MoviePlayer moviePlayer;
    public required CharacterController characterController;
    public required RewardList rewardList;

    /// <summary>Plays the entrance of each card; the dialog's own clips only fade it in and out.</summary>
    public required ClipPlayer goBody;
    public required Node goShowcase,
        goEmpty;

    Hold? alone;
    int currentSelectCardId;
    From from;

    public Action? OnClose { get; set; }

    /// <summary>Fills the dialog; it then stays until the player closes it.</summary>
    public void Open(AppealCard? appealCard, From from, bool bRevival)
    {
        this.from = from;
        titleBase.SetBackAppMode(LocalizeManager.Get(headerLabels[from]), Close, false);
        // Created once, so that opening again does not take a second hold.
        alone ??= new Hold(Off.Notices);

        var cardDatas = ICardData.ListOf(appealCard);
        goEmpty.Active = cardDatas.Count == 0;
        goBody.Node.Active = cardDatas.Count > 0;
        cardListVC.Node.Active = cardDatas.Count > 0;
        if (cardDatas.Count == 0)
            return;
        cardListVC.Init(cardDatas);
        // Called directly because the strip's Init selects the first card without reporting it.
        UpdateView(cardDatas[0], bRevival);
        cardListVC.OnSelect = card => UpdateView(card, bRevival);
    }

    // Each view drops what it was still loading, so the player may page on at once.
    void UpdateView(ICardData card, bool bRevival)
    {
        // Tapping the card already on display must not restart its loads and entrance, and nothing
        // new may start once the dialog is finished.
        if (card.CardId == currentSelectCardId || IsFinished)
            return;
        currentSelectCardId = card.CardId;
        // Must come before the panels start loading, as their new assets carry the same tag and
        // would be dropped too.
        AssetBundles.Manager.UnloadAssetByTag(ASSET_TAG);
        var hasCostume = card.IsTreeReward(TreeRewardType.Costume);
        var hasBattleImage = card.BattleImageNo != 0;
        var hasCharacter = hasCostume || hasBattleImage;
        goShowcase.Active = card.IsAnime || hasCharacter;
        characterController.Node.Active = hasCharacter;
        moviePlayer.Node.Active = card.IsAnime;

        cardInfo.Init(card);
        eventInfo.Init(card, bRevival, isFromBoard: from == From.Gacha);
        rewardList.Init(card);
        if (card.IsAnime)
            moviePlayer.LoadAndPlay(card.CardId);
        if (hasCharacter)
            characterController.Init(card, hasCostume, hasBattleImage);
        // Two cards in a row can use the same clip, and the entrance has to start over for each.
        goBody.Stop();
        // A card with a movie but neither costume nor duel outfit, for example, gets
        // Pickup_In_Move.
        goBody.Play(
            (card.IsAnime, hasCharacter) switch
            {
                (false, true) => "Pickup_In_01",
                (false, false) => "Pickup_In_02",
                (true, false) => "Pickup_In_Move",
                (true, true) => "Pickup_In_Move_02",
            }
        );
    }

    protected override IEnumerator? BeforeLeaving()
    {
        moviePlayer.Cancel();
        return null;
    }

    protected override void OnCloseRequested()
    {
        alone?.Dispose();
        OnClose?.Invoke();
    }

    protected override void OnDestroy()
    {
        // Covers a dialog destroyed without a close request. After a normal close the hold is
        // disposed a second time here, so Hold has to allow that.
        alone?.Dispose();
        AssetBundles.Manager.UnloadAssetByTag(ASSET_TAG);
        // Comes after the unloading by tag, so that what this has just let go can be released as
        // well.
        Assets.ReleaseUnreferenced();
        base.OnDestroy();
    }
}
