namespace KITRA.Shop.UI;

using KITRA.Common.Card;
using KITRA.SceneHome.App;
using VemraUtil.Scene;
using Lineup = KITRA.Network.Response.Shop.List.Lineup;
using MasterLineup = KITRA.Network.Response.MasterShop.List.Lineup;
using SceneShop = KITRA.SceneShop.SceneShop;

/// <summary>One product cell. Its owner calls Init once, and UpdateInfo after every purchase.</summary>
public sealed partial class ProductUI : UIBase
{
    const float RiseStep = .04f,
        RiseSeconds = .32f,
        RiseHeight = 24,
        SoldOutAlpha = .45f;
    const int MostRiseSteps = 8;

    /// <summary>The cell's own node, so that a hidden cell leaves no gap in its list.</summary>
    public required Node rootObj;
    public required Button button,
        buttonItem;
    public required Text titleText;
    public Text? contentsText,
        limitNumTimesText,
        limitTimeText,
        haveText,
        itemNumText,
        recoveryTimeText;
    public Node? limitTimePlate;
    public required Node normalObj,
        saleObj;
    public Node? freeObj,
        pickupObj,
        lockMarkObj,
        soldOutObj,
        particleSizeS,
        particleSizeL;
    public required ProductCostUI costUI;
    public required SaleProductCostUI saleCostUI;
    public BonusMarkUI? bonusMarkUI;
    public SaleMarkUI? saleMarkUI;
    public VizidAraraInfoUI? vizidAraraInfo;

    /// <summary>What fades when the lineup is sold out.</summary>
    public Group? goodsGroup;

    /// <summary>The paper price tag, and the dark one of a lineup that cannot be bought.</summary>
    public Node? tagObj,
        tagOffObj;

    Lineup? lineup;

    public MasterLineup? LineupMaster { get; private set; }

    /// <summary>What the player owns of the first reward, or of the tea that gives it.</summary>
    public ItemDataManager.ItemData? ItemData { get; private set; }
    public Node RectTransformSelf => Node;
    public int LineupId => LineupMaster?.lineup_id ?? lineup?.id ?? -1;
    public bool IsDisplay => lineup?.IsDisplay() ?? false;
    public bool IsNew => lineup?.IsNew() ?? false;
    public bool EnableParticleS
    {
        set => SetActive(particleSizeS, value);
    }
    public bool EnableParticleL
    {
        set => SetActive(particleSizeL, value);
    }

    /// <summary>Adds a cell beside its template. Inside the shop it reports when it has been seen in the viewport.</summary>
    public static ProductUI? Create(
        Node? template,
        Lineup lineup,
        MasterLineup master,
        Action onClick_Buy,
        Node? viewport,
        int place
    )
    {
        if (Instantiate(template, template?.Parent)?.Get<ProductUI>() is not { } cell)
            return null;
        cell.Init(lineup, master, onClick_Buy, false);
        cell.Node.Name = $"Lineup{lineup.id}";
        cell.Rise(Math.Min(place, MostRiseSteps) * RiseStep);
        if (SceneManager.CurrentSceneId == SceneId.SceneShop)
            cell.StartProductVisibleCheck(viewport, static id =>
                (AppSceneManager.LatestScene() as SceneShop)?.viewLineups.Add(id)
            );
        return cell;
    }

    /// <param name="lineup">The server's record.</param>
    /// <param name="lineupMaster">Its master row.</param>
    /// <param name="onClick_Buy">The owner's purchase.</param>
    /// <param name="isActiveCharaImage">Show whom a support item helps.</param>
    public void Init(Lineup? lineup, MasterLineup? lineupMaster, Action? onClick_Buy, bool isActiveCharaImage)
    {
        this.lineup = lineup;
        LineupMaster = lineupMaster;
        ItemData = CountedItem(lineupMaster);
        if (lineupMaster != null)
        {
            titleText.Value = lineupMaster.lineup_title;
            SetActive(pickupObj, lineupMaster.IsPickup && lineup?.IsOff() != true);
            SetContents(lineupMaster);
            SetPicture(lineupMaster);
            SetCharaIcons(lineupMaster, isActiveCharaImage);
            SetBackground(lineupMaster);
        }
        SetActive(haveText, lineup?.reward_item is [{ count: <= 1 }] || IsTea(lineupMaster) || lineupMaster?.Scraps != null);
        oldHaveCount = HaveCount;
        SetHaveText(oldHaveCount);
        ShowState();
        // Where glow sticks and gifts are sold, nobody asks first.
        button.MustBeMeant = true;
        SetButtonListener(button, () =>
        {
            SePlayer.PlaySE(SeId.Select, false);
            onClick_Buy?.Invoke();
        });
        SetButtonListener(buttonItem, () =>
        {
            Utility.OpenItemDetailByLineup(LineupMaster);
            SePlayer.PlaySE(SeId.Select, false);
        });
    }

    /// <summary>Refreshes price, marks, limits and times from the last shop list; a lineup that is gone hides the cell.</summary>
    public void UpdateInfo()
    {
        var id = LineupId;
        lineup = Utility.FindLineup(id);
        LineupMaster = Utility.FindMaster(id);
        if (lineup == null || LineupMaster == null)
        {
            SetDisplay(false);
            return;
        }
        ItemData = CountedItem(LineupMaster);
        ShowState();
        UpdateHaveItem();
    }

    public void SetDisplay(bool flag) => rootObj.Active = flag;

    public new void Destroy() => Node.Destroy();

    static bool IsTea(MasterLineup? master) =>
        ResponseCache.GetMasterItem(master?.cost_item_id ?? 0)?.item_type == (int)ItemType.ApRecovery;

    static ItemDataManager.ItemData? CountedItem(MasterLineup? master) =>
        IsTea(master) ? ItemDataManager.Get(master!.cost_item_id)
        : master?.reward_item is [var first, ..] ? ItemDataManager.Get(first.item_id)
        : null;

    void SetContents(MasterLineup master)
    {
        var rewards = (lineup?.reward_item ?? []).Where(reward => ResponseCache.GetMasterItem(reward.item_id) != null).ToArray();
        var items = rewards.Select(reward =>
        {
            var format = ShopTexts.IsRurerEdev(reward.item_id)
                ? LocalizeManager.Get("SHOP_PRODUCT_REWARD_INFO_2", reward.count != 1)
                : LocalizeManager.Get("SHOP_PRODUCT_REWARD_INFO");
            return string.Format(format, ShopTexts.ItemName(reward.item_id), reward.count);
        });
        var collections = master.reward_collection.Select(reward =>
            ResponseCache.GetMasterCollection(reward.collection_id)?.title ?? ""
        );
        var cards = master.card_id > 0 ? [CardFace.Find(master.card_id).Name] : Array.Empty<string>();
        SetText(contentsText, string.Join('\n', cards.Concat(items).Concat(collections)));
        vizidAraraInfo?.Set(lineup);

        var isRurerEdev = master.isRurerEdev();
        var isOne = master.IsCollectionReward() || (!isRurerEdev && lineup?.IsSet() == true);
        var count = isOne ? 1 : rewards.Sum(reward => reward.count);
        var isAp = !isOne && master.GetLineupItemType() == (int)ItemType.Ap;
        SetText(
            itemNumText,
            isAp
                ? LocalizeManager.Format("SHOP_PRODUCT_REWARD_AP", count)
                : ShopTexts.Count("SHOP_PRODUCT_REWARD_NUM", isRurerEdev, count)
        );
    }

    void ShowState()
    {
        if (lineup is not { } record || LineupMaster is not { } master)
        {
            SetDisplay(IsDisplay);
            SetButtonInteractable(button, false);
            return;
        }
        var isSoldOut = record.IsLimitedBuyCount();
        var isLocked = master.IsVipProduct() && !UserManager.IsVipUser();
        var isGoneForGood =
            isSoldOut
            && !master.IsVipProduct()
            && !record.IsLimitedTimeProduct()
            && master.reward_collection.Length == 0
            && master.Scraps == null;
        SetDisplay(IsDisplay && !isGoneForGood);
        SetCost(record, master, isSoldOut || isLocked);
        SetLockMark(isLocked);
        SetLimitProduct(record, master, isLocked);
        UpdateCloseTime(record);
        UpdateVipRecoveryTime(master.IsVipProduct() && isSoldOut);
    }

    void SetLockMark(bool isLocked) => SetActive(lockMarkObj, isLocked);

    void SetCost(Lineup record, MasterLineup master, bool isOff)
    {
        var isSale = record.IsOff();
        var isFree = master.cost_type == (int)ShopCostType.Free;
        var percentOff = isSale ? record.best_value : 0;
        if (isFree)
            costUI.InitFree();
        else if (master.cost_type == (int)ShopCostType.Product)
        {
            Utility.GetCurrencyUnitAndPrice(record.product_id, percentOff, out var unit, out var price, out var originPrice);
            costUI.Init(unit, price);
            saleCostUI.Init(unit, price, originPrice);
        }
        else if (isSale)
            saleCostUI.Init(master.cost_item_id, Utility.CostBeforeSale(master, percentOff), master.cost_count);
        else
            costUI.Init(master.cost_item_id, master.cost_count);
        costUI.SetDimmed(isOff);
        saleCostUI.SetDimmed(isOff);
        normalObj.Active = !isSale;
        saleObj.Active = isSale;
        SetActive(freeObj, isFree && !isOff);
        SetActive(tagObj, !isOff && !(isFree && freeObj.Exists()));
        SetActive(tagOffObj, isOff);

        SetActive(saleMarkUI, isSale);
        saleMarkUI?.Init(percentOff);
        SetActive(bonusMarkUI, record.IsBonus());
        bonusMarkUI?.Init(record.best_value, !record.IsSet() && master.GetLineupItemType() == (int)ItemType.RurerEdev);
    }

    void SetLimitProduct(Lineup record, MasterLineup master, bool isLocked)
    {
        var isSoldOut = record.IsLimitedBuyCount();
        SetActive(limitNumTimesText, master.IsLimitCountProduct() && !isSoldOut);
        SetText(limitNumTimesText, LocalizeManager.Format("SHOP_PRODUCT_BUY_LIMIT", master.limit_count - record.BuyCount()));
        SetActive(soldOutObj, isSoldOut && !isLocked);
        SetButtonInteractable(button, !isSoldOut);
        if (goodsGroup.Exists())
            goodsGroup.Alpha = isSoldOut ? SoldOutAlpha : 1;
    }
}
