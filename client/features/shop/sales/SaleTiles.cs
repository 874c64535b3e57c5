namespace KITRA.Sale.UI;

using KITRA.Network.Response;
using KITRA.Shop;
using KITRA.Shop.UI;
using ShopUtility = KITRA.Shop.Utility;

/// <summary>One reward of a sale's offer; a tap opens its details.</summary>
public sealed class ItemSaleS : UIBase
{
    public required Node iconParent;
    public required Text textNum02,
        chargeText;

    public void InitByItem(int itemId, int count)
    {
        RewardIcons.AddItem(iconParent, itemId, opensDetail: true);
        textNum02.Value = LocalizeManager.Format("SALE_MODAL_PERIOD_LINEUP_COUNT", count);
        chargeText.Value = ShopTexts.PaidSuffix(itemId).Trim();
    }

    public void InitByCollection(int collectionId) => RewardIcons.AddCollection(iconParent, collectionId, opensDetail: true);

    public void InitByCard(int cardId) => RewardIcons.AddCard(iconParent, cardId, opensDetail: true);
}

/// <summary>One of several offers of a sale; a tap opens its details.</summary>
public sealed class ItemSaleSet : UIBase
{
    static readonly Color soldOutTint = new(0x6A / 255f, 0x6A / 255f, 0x6A / 255f);

    public required RawPicture imageIconItem;
    public required Node iconParent,
        soldOutObj,
        pickupObj;
    public required Button button;
    public required ProductCostUI costUI;
    public required SaleMarkUI saleMarkObj;
    public required Text textName,
        textLimitNumTimes;

    public void Init(int lineupId, bool isPickup)
    {
        if (ShopDataManager.GetLineup(lineupId) is not { Data: { } lineup, MasterData: { } master })
            return;
        if (master.IsCollectionReward())
            RewardIcons.AddCollection(iconParent, master.reward_collection[0].collection_id);
        else
            ShopUtility.LoadImage(master.GetProductImagePath(false), imageIconItem);
        ShopUtility.GetCurrencyUnitAndPrice(lineup.product_id, 0, out var unit, out var price, out _);
        if (lineup.IsProduct())
            costUI.Init(unit, price);
        else
            costUI.Init(master.cost_item_id, master.cost_count);
        var isSeveral = !lineup.IsSet() && lineup.IsPrulal();
        textName.Value = isSeveral
            ? LocalizeManager.Format("SHOP_PRODUCT_REWARD_INFO", master.lineup_title, lineup.GetRewardCount())
            : master.lineup_title;
        saleMarkObj.Node.Active = lineup.IsOff();
        saleMarkObj.Init(lineup.best_value);
        var isSoldOut = ShowLimit(textLimitNumTimes, lineupId);
        soldOutObj.Active = isSoldOut;
        pickupObj.Active = isPickup && !isSoldOut;
        if (isSoldOut)
            imageIconItem.Color = soldOutTint;
        SetButtonListener(button, () => OnClick_Icon(master));
    }

    static void OnClick_Icon(MasterShop.List.Lineup master)
    {
        ShopUtility.OpenItemDetailByLineup(master);
        SePlayer.PlaySE(SeId.Select, false);
    }

    /// <summary>Writes how often a limited lineup can still be bought. The result is whether it is sold out.</summary>
    public static bool ShowLimit(Text? label, int lineupId)
    {
        var left = ShopUtility.FindMaster(lineupId) is { limit_count: > 0 } master
            ? master.limit_count - ShopUtility.FindLineup(lineupId)?.BuyCount()
            : null;
        SetActive(label, left > 0);
        SetText(label, LocalizeManager.Format("SALE_MODAL_LIMIT_NUMTIMES", left ?? 0));
        return left < 1;
    }
}

/// <summary>The offers of a sale side by side; four or more stand closer.</summary>
public sealed class SaleLayoutSet : UIBase
{
    const int MostWideTiles = 3;

    public required ItemSaleSet objItemSale01SetClone,
        objItemSale02SetClone;

    public void Init(MasterSale.List.Lineup[] lineups, int pickupLineupId)
    {
        SetActive(this, true);
        var template = lineups.Length > MostWideTiles ? objItemSale02SetClone : objItemSale01SetClone;
        foreach (var entry in lineups)
        {
            var tile = Instantiate(template, Node);
            tile?.Init(entry.lineup_id, entry.lineup_id == pickupLineupId);
            SetActive(tile, true);
        }
    }
}
