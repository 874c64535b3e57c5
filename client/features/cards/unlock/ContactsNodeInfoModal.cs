namespace KITRA.SceneContacts;

using KITRA.Common;
using TreeNode = KITRA.Network.Response.CardTree.Tree;

/// <summary>What a node of the tree, or the next level cap, gives and needs; and the button that unlocks it.</summary>
public sealed partial class ContactsNodeInfoModal : ContactsDialog
{
    static readonly Color cautionColor = new(0xFA / 255f, 0x46 / 255f, 0x79 / 255f);

    public required Text titleLText,
        rewardInfoText,
        getItemNumText,
        paramBeforeText,
        paramAfterText,
        releaseInfoText;
    public required Button releaseBtn,
        buttonLvLimitExceed;
    public required Picture nodeImage;
    public required RawPicture infoIcon;
    public required Node paramNumObj,
        giftObj;
    public required PriceView nodePrice,
        capPrice;
    public List<ContactsNodeInfoItemUI> items = [];
    PriceView price = null!;
    ContactsModalUI modalUI = null!;
    Action reloadAction = null!;
    Color baseInfoColor;
    TreeNode node = null!;
    int cardId;
    bool isBeforeNoOpen;

    /// <summary>Shows what the node or the level cap needs; runs again whenever the owned items or tokens change.</summary>
    Action? showNeeds;
    int[] watchedItems = [];
    long seenStock;

    /// <summary>What to open again if the player leaves now.</summary>
    public LeftDialog Here => IsNode ? new(node.node_id, false) : new(0, true);
    bool IsNode => releaseBtn.Node.Active;

    public void Init(ContactsModalUI modal)
    {
        modalUI = modal;
        baseInfoColor = releaseInfoText.Color;
        releaseBtn.OnTap(SeId.DecideSmall, Release);
        buttonLvLimitExceed.OnTap(SeId.DecideBig, OnExceed);
    }

    public void Set(int id, bool isBeforeNoOpen, TreeNode data, Action ReloadAction)
    {
        cardId = id;
        node = data;
        this.isBeforeNoOpen = isBeforeNoOpen;
        Begin(isNode: true, NodeLook.Icon(data), data.money, ReloadAction);
        ShowGain();
        Watch(CheckOpen, data.cost.Select(cost => cost.item_id));
    }

    protected override void OnFrame() => CheckProc();

    void CheckProc()
    {
        if (IsBusy)
            return;
        if (IsPriceOld)
            Work(RenewPrice());
        else if (Stock() != seenStock)
            ShowNeeds();
    }

    void Begin(bool isNode, Sprite? icon, int money, Action reload)
    {
        reloadAction = reload;
        nodeImage.Sprite = icon;
        releaseBtn.Node.Active = isNode;
        buttonLvLimitExceed.Node.Active = !isNode;
        price = isNode ? nodePrice : capPrice;
        price.SetMoney(money);
        paramNumObj.Active = false;
        giftObj.Active = false;
        rewardInfoText.Value = "";
    }

    void ShowGain()
    {
        switch (node.Kind())
        {
            case NodeType.enhance when node.sin_bonus is [var bonus, ..]:
                var value = AnyCard.Owned(cardId)!.Params[bonus.sin];
                titleLText.Value = LocalizeManager.Format("CONTACTS_NODE_PARAM_RELEASE", Words.Sin(bonus.sin));
                paramBeforeText.Value = $"{value:#,0}";
                paramAfterText.Value = $"{value + bonus.bonus_count:#,0}";
                paramNumObj.Active = true;
                break;
            case NodeType.reward:
                titleLText.Value = LocalizeManager.Get("CONTACTS_NODE_REWARD_RELEASE_TITLE");
                rewardInfoText.Value = LocalizeManager.Format(
                    "CONTACTS_NODE_REWARD_RELEASE",
                    NodeLook.Label(node),
                    node.Collection()?.title
                );
                break;
            case NodeType.rankup:
                titleLText.Value = LocalizeManager.Get("CONTACTS_NODE_RANK_RELEASE");
                rewardInfoText.Value = LocalizeManager.Get("CONTACTS_NODE_MAX_LEVEL");
                ShowGift();
                break;
            case NodeType.blooming:
                titleLText.Value = LocalizeManager.Get("CONTACTS_NODE_BLOOMING_RELEASE");
                rewardInfoText.Value = LocalizeManager.Get("CONTACTS_NODE_BLOOMING_INFO");
                break;
            default:
                titleLText.Value = LocalizeManager.Get("CONTACTS_NODE_ITEM_RELEASE");
                rewardInfoText.Value = string.Join('\n', node.reward.Select(RewardLine).OfType<string>());
                break;
        }
    }

    static string? RewardLine(TreeNode.Reward reward) =>
        ResponseCache.MetaGetData!.GetItem(reward.item_id) is { } item
            ? item.title + LocalizeManager.Format("ITEM_GET_TEXT", reward.get_count)
            : null;

    void ShowGift()
    {
        if (node.reward is not [var gift, ..] || ResponseCache.MetaGetData!.GetItem(gift.item_id) is not { } item)
            return;
        giftObj.Active = true;
        getItemNumText.Value = LocalizeManager.Format("CONTACTS_NODE_RANK_RELEASE_GET_ITEM_INFO", gift.get_count);
        PictureRequest.Load(item.ItemIconPath, infoIcon);
    }

    void CheckOpen()
    {
        var card = AnyCard.Owned(cardId)!;
        var canRelease = node.State() == UnlockStatus.releaseable;
        var hasItems = SetItems([.. node.cost.Select(cost => (cost.item_id, cost.need_count))], (id, count) =>
            StartRoutine(OnItemAction(id, count))
        );
        SetButtonInteractable(releaseBtn, canRelease);
        var reason =
            card.Level < node.need_level ? LocalizeManager.Format("CONTACTS_TREE_CONDITION_LEVEL", node.need_level)
            : card.SkillLevel < node.need_skill_level
                ? LocalizeManager.Format("CONTACTS_TREE_CONDITION_SKILL_LEVEL", node.need_skill_level)
            : isBeforeNoOpen ? LocalizeManager.Get("CONTACTS_TREE_CONDITION_NODE")
            : LocalizeManager.Get(hasItems ? "CONTACTS_RELEASE_COST_INFO" : "CONTACTS_TREE_CONDITION_ITEM");
        SetCaution(reason, !canRelease);
    }

    IEnumerator OnItemAction(int id, int count)
    {
        yield return TargetAccessManager.WaitRequest(SceneType.AddressTree, null);
        modalUI.ItemInfo(id, count, TargetAccessManager.Get(SceneType.AddressTree)?.GetTypeAndId(TaTargetType.Item, id));
    }

    /// <summary>Fills the slots, and tells whether the player has enough of everything.</summary>
    bool SetItems((int ItemId, int Count)[] costs, Action<int, int> onTap)
    {
        for (var i = 0; i < items.Count; i++)
        {
            SetActive(items[i], i < costs.Length);
            if (i < costs.Length)
                items[i]
                    .Init(
                        costs[i].ItemId,
                        costs[i].Count,
                        ItemDataManager.TotalCountByItemId(costs[i].ItemId),
                        onTap,
                        modalUI.HeaderViewActive
                    );
        }
        return costs.All(cost => ItemDataManager.TotalCountByItemId(cost.ItemId) >= cost.Count);
    }

    void SetCaution(string words, bool isObstacle)
    {
        releaseInfoText.Value = words;
        releaseInfoText.Color = isObstacle ? cautionColor : baseInfoColor;
    }

    void Watch(Action show, IEnumerable<int> itemIds)
    {
        showNeeds = show;
        watchedItems = [.. itemIds];
        ShowNeeds();
    }

    void ShowNeeds()
    {
        seenStock = Stock();
        showNeeds?.Invoke();
    }

    long Stock()
    {
        long total = PriceView.Owned;
        foreach (var id in watchedItems)
            total = total * 31 + ItemDataManager.TotalCountByItemId(id);
        return total;
    }

    /// <summary>Runs the flow that spends the price, or offers the exchange if the tokens do not suffice; a price of yesterday is only renewed.</summary>
    void Pay(IEnumerator spend) =>
        Work(
            IsPriceOld ? RenewPrice()
            : price.Shortfall > 0 ? modalUI.VirtualCurrency(price.Shortfall)
            : spend
        );
}
