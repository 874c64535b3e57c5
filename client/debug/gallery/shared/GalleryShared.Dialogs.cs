namespace KITRA.Debug;

using KITRA.Common.Bonds;
using KITRA.Common.Card;
using KITRA.Common.Header;
using KITRA.Modal;
using KITRA.Modal.Pickup;
using KITRA.Network.Api;
using KITRA.Network.Response;
using KITRA.Relation;

public sealed partial class GalleryShared
{
    public required Node buttonGrid;
    public required BondsList bondsList;
    public required BondsListButton bondsButton;
    public required MovieView movieView;

    readonly VemraUtil.MoviePlayer movie = new();

    void OfferDialogs()
    {
        bondsButton.OnBondsList = () => StartRoutine(OpenBonds());
        Offer("BondGain", GainBond);
        Offer("Pickup", () =>
            StartRoutine(WithBoard(board => ModalManager.OpenPickup(board.Data!.appeal_card, ModalPickup.From.Gacha)))
        );
        Offer("NoPickup", () => ModalManager.OpenPickup(new(), ModalPickup.From.Event));
        Offer("TopCards", () => StartRoutine(WithBoard(board => ModalManager.OpenCharaGacha(board))));
        Offer("CardMovie", () =>
            StartRoutine(CardMovieLoader.Load(PlayMovie, Master.master_chara_card.list!.First(x => x.IsAnim()).card_id))
        );
        Offer("Popup", () => StartRoutine(OpenPopups()));
        Offer("Anniversary", () =>
            StartRoutine(
                ModalManager.OpenAnniversary(Master.master_event.list!.First(x => x.type == (int)EventType.EventGroup).id)
            )
        );
        Offer("Ranking", () => StartRoutine(OpenRanking()));
        Offer("OwnedReward", () => StartRoutine(HowToGet(reward => reward.IsHaveCard())));
        Offer("ScrapReward", () => StartRoutine(HowToGet(reward => !reward.IsHaveCard() && CanCompose(reward) == true)));
        Offer("FarReward", () => StartRoutine(HowToGet(reward => !reward.IsHaveCard() && CanCompose(reward) == false)));
        Offer("CardInfo", () =>
            Templates.Load<CardInfoModal>(CardInfoModal.Template)?.Init(CardDataManager.chara[0], reopenWaitOb: Node)
        );
        Offer("Delete", () =>
        {
            var dialog = ModalManager.OpenUserDeleteModal();
            dialog?.Init(dialog.SetClose, dialog.SetClose);
        });
    }

    void Offer(string name, Action action)
    {
        var button = Make<Modal.Button>("ui/ButtonSecondary", buttonGrid);
        button.Node.Name = "Open" + name;
        button.Init(name, action, false);
    }

    /// <summary>Null if the player has no scraps of its card.</summary>
    static bool? CanCompose(MasterCollection.List reward) => CardDataManager.GetCardFragmentByCardId(reward.card_id)?.IsComplete;

    /// <summary>For the first reward of a card that fits.</summary>
    static IEnumerator HowToGet(Func<MasterCollection.List, bool> fits)
    {
        yield return TargetAccessManager.WaitRequest(SceneType.Address, null);
        var reward = Master.master_collection.list!.First(row => row.card_id > 0 && fits(row));
        yield return ModalManager.OpenHowToGetReward(
            reward.collection_id,
            TargetAccessManager.Get(SceneType.Address),
            null,
            bDestroyBySelect: true
        );
    }

    IEnumerator OpenBonds()
    {
        bondsButton.BondsListOn();
        bondsList.Init();
        yield return bondsList.Open();
        bondsButton.BondsListOff();
    }

    /// <summary>Only shown: enough to cross one level.</summary>
    static void GainBond()
    {
        var chara = CharacterManager.All.First();
        RelationInfoUI.Create(chara.CharaId, chara.NeedExp, chara.RelativeLp, chara.Ll);
    }

    static IEnumerator WithBoard(Action<GachaDataManager.GachaData> open)
    {
        yield return new GachaGetList().Send(false);
        open(GachaDataManager.gachaes.First(board => board is { IsDisplay: true, MasterData.event_id: > 0 }));
    }

    /// <summary>The last of today's popups, whether or not it has opened by itself.</summary>
    static IEnumerator OpenPopups()
    {
        var api = new InfoGetHomeData();
        yield return api.Send(false);
        if (api.response_data.popup.list?.LastOrDefault(x => x.type != (int)PopupType.Sale) is not { } row)
            yield break;
        var popup = new PopupDataManager.PopupData { Data = row };
        if (popup.PopupType == (int)PopupType.Movie)
            ModalManager.OpenZuderirirModal()?.Init(popup, null, !popup.IsOnce);
        else
            ModalManager.OpenBanner()?.Init(popup, null, !popup.IsOnce);
    }

    static IEnumerator OpenRanking()
    {
        var running = EventDataManager.events.First();
        var api = new RankingGetList { post_data = { event_id = running.EventId, ranking_no = 1 } };
        yield return api.Send(false);
        yield return ModalManager.OpenRanking(running.Data, api.response_data.ranking);
    }

    IEnumerator PlayMovie(string path, Action<VemraUtil.MoviePlayer.MovieStatus> onPrepared, string filePath)
    {
        movie.Init(Node);
        yield return movie.Prepare(path, "", filePath);
        onPrepared(movie.Status);
        if (movie.Status == VemraUtil.MoviePlayer.MovieStatus.FinishPrepare)
            yield return movie.Play(null, movieView, false);
    }
}
