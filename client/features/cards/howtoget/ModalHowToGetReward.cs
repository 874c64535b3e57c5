namespace KITRA.Modal;

using KITRA.Common.Card;
using KITRA.Network.Response;
using KITRA.SceneContacts;
using VemraUtil.Scene;

/// <summary>Tells where a collection reward comes from; one that belongs to a card leads to that card.</summary>
public sealed class ModalHowToGetReward : ClosableModal
{
    public required Text textMessage,
        textItemName,
        textFragmentNum;
    public required RewardPicture picture;
    public required RouteList routes;
    MasterCollection.List collection = null!;
    TargetAccess? targetAccess;
    Action? onMoveScene;
    bool bDestroyBySelect;

    public int CollectionId => collection?.collection_id ?? 0;
    public int SortingOrder
    {
        get => canvas!.Order;
        set => canvas!.Order = value;
    }

    /// <summary>Ends when the dialog has gone.</summary>
    public IEnumerator Open(
        MasterCollection.List collection,
        TargetAccess? targetAccess,
        bool bDestroyBySelect,
        int charaId,
        Action? onMoveScene
    )
    {
        this.collection = collection;
        this.bDestroyBySelect = bDestroyBySelect;
        this.onMoveScene = onMoveScene;
        picture.Show(collection, charaId);
        textItemName.Value = collection.title;
        UpdateView(targetAccess);
        yield return Wait.While(() => this.Exists());
    }

    /// <summary>Takes newer routes, as when the player comes back from one of them.</summary>
    public void UpdateView(TargetAccess? newer)
    {
        targetAccess = newer;
        ShowRoutes();
    }

    // The player may have made the card while another app hid this dialog.
    protected override void OnEnable()
    {
        base.OnEnable();
        if (CollectionId > 0)
            ShowRoutes();
    }

    void ShowRoutes()
    {
        routes.Clear();
        textFragmentNum.Value = "";
        var cardId = collection.GetCardId();
        if (cardId < 1)
        {
            SetItemTargetAccess();
            return;
        }
        textMessage.Value = LocalizeManager.Format("HOWTOGET_REWARD_MESSAGE", CardFace.Find(cardId).Name);
        if (collection.IsHaveCard())
            routes.Add().InitForHowToGetRewardForHaveCard(collection, OpenTree);
        else if (CardDataManager.GetCardFragmentByCardId(cardId) is { IsComplete: true } scraps)
        {
            textMessage.Value = LocalizeManager.Format("HOWTOGET_REWARD_MESSAGE_MAKE", CardFace.Find(cardId).Name);
            routes.Add().InitForHowToGetRewardForComposit(() => OpenCompose(scraps.fragment.item_id));
        }
        else
            SetCardRoutes(cardId);
    }

    void SetItemTargetAccess()
    {
        textMessage.Value = LocalizeManager.Get("HOWTOGET_REWARD_MESSAGE_QUEST");
        if (targetAccess?.GetTypeAndId(TaTargetType.Collection, CollectionId) is not { } target)
            return;
        foreach (var access in Routes.OpenFirst(Routes.Listed(target.access, checksMissions: true)))
            routes.Add().Init(access, onMoveScene);
        var message = Routes.OpenFirst(target.access).Last().Kind() switch
        {
            TaAccessType.Present => "HOWTOGET_REWARD_MESSAGE_PRESENT",
            TaAccessType.ShopLineup => "HOWTOGET_REWARD_MESSAGE_SHOP",
            _ => "HOWTOGET_REWARD_MESSAGE_QUEST",
        };
        textMessage.Value = LocalizeManager.Get(message);
    }

    void SetCardRoutes(int cardId)
    {
        textMessage.Value = LocalizeManager.Format("HOWTOGET_REWARD_MESSAGE_ROUTE", CardFace.Find(cardId).Name);
        if (targetAccess?.GetTypeAndId(TaTargetType.Card, cardId) != null)
            routes
                .Add()
                .InitForHowToGetRute(ConfirmationAccessUI.HowToGetRouteType.Card, () =>
                    SceneManager.StartCoroutineByInstance(
                        ModalManager.OpenHowToGetCard(
                            cardId,
                            targetAccess,
                            Node.Parent,
                            SortingOrder + 1,
                            bDestroyBySelect,
                            Leave
                        )
                    )
                );
        if (CardDataManager.GetCardFragmentByCardIdIncludeNoHave(cardId) is not { master_fragment: { } master } scraps)
            return;
        if (targetAccess?.GetTypeAndId(TaTargetType.Item, master.item_id) is not { } target)
            return;
        routes
            .Add()
            .InitForHowToGetRute(ConfirmationAccessUI.HowToGetRouteType.Fragment, () =>
                ModalManager.OpenHowToGetCardFragment(
                    cardId,
                    target.access,
                    Node.Parent,
                    SortingOrder + 1,
                    bDestroyBySelect,
                    Leave
                )
            );
        textFragmentNum.Value = LocalizeManager.Format("HOWTOGET_REWARD_FRAGMENT", scraps.fragment.have_num, master.need_num);
    }

    void OpenTree(MasterCollection.List reward)
    {
        SceneContacts.OpenOnTree(new(reward.GetCardId(), reward.collection_id));
        Leave();
    }

    void OpenCompose(int itemId)
    {
        SceneContacts.OpenOnCardParts(itemId);
        Leave();
    }

    void Leave()
    {
        if (bDestroyBySelect)
            Close();
        onMoveScene?.Invoke();
    }
}
