namespace KITRA.Sale.Modal;

using KITRA.Sale.UI;
using Lineup = KITRA.Network.Response.Shop.List.Lineup;
using MasterLineup = KITRA.Network.Response.MasterShop.List.Lineup;

// The icons of a single offer's rewards. They are collected first, because their number decides their size.
public sealed partial class ModalSale
{
    const int MostIcons = 5,
        MostLargeIcons = 3;

    /// <summary>Templates of a reward's icon: in the row of large ones, and in the rows of small ones.</summary>
    public required ItemSaleS objItemSale01Clone,
        objItemSale02Clone;

    /// <summary>For each reward, what fills its icon.</summary>
    readonly List<Action<ItemSaleS>> itemDatas = [];

    void AddRewards(MasterLineup master, Lineup? lineup)
    {
        InitItemDatas();
        if (master.card_id > 0)
            AddCard(master.card_id);
        foreach (var reward in (lineup?.reward_item ?? []).Where(reward => ItemDataManager.Get(reward.item_id) != null))
            AddItem(reward.item_id, reward.count);
        foreach (var reward in master.reward_collection)
            AddCollection(reward.collection_id);
    }

    void InitItemDatas() => itemDatas.Clear();

    void AddCard(int cardId) => itemDatas.Add(icon => icon.InitByCard(cardId));

    /// <summary>Also for card fragments.</summary>
    void AddItem(int itemId, int count) => itemDatas.Add(icon => icon.InitByItem(itemId, count));

    /// <summary>Also for costumes.</summary>
    void AddCollection(int collectionId) => itemDatas.Add(icon => icon.InitByCollection(collectionId));

    void CreateIcons(SaleType saleType)
    {
        foreach (var fill in itemDatas.Take(MostIcons))
            if (CreateItemSaleS(saleType, itemDatas.Count) is { } icon)
                fill(icon);
    }

    ItemSaleS? CreateItemSaleS(SaleType saleType, int allItemCount)
    {
        var isSmall = saleType == SaleType.GuerillaLvup || allItemCount > MostLargeIcons;
        var template = isSmall ? objItemSale02Clone : objItemSale01Clone;
        var icon = Instantiate(template, template?.Node.Parent);
        SetActive(icon, true);
        return icon;
    }
}
