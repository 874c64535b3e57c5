namespace KITRA.Shop.UI;

using KITRA.Common.Card;
using KITRA.Common.Header;
using MasterLineup = KITRA.Network.Response.MasterShop.List.Lineup;

/// <summary>One row of a receipt: a reward's icon, name and count. The hidden one in a dialog makes the others.</summary>
public sealed class ItemBarUI : UIBase
{
    public required Node parentTransform;
    public required Text nameText,
        numText,
        heldText,
        heldThenText;

    /// <summary>What the player has now and will have then; only for AP.</summary>
    public required Node held;

    /// <summary>Adds a row for each of a lineup's rewards beside this one: the card first, then items and collections.</summary>
    public void AddRows(MasterLineup master)
    {
        if (master.card_id > 0)
            AddRow()?.InitForCard(master.card_id);
        foreach (var reward in Utility.FindLineup(master.lineup_id)?.reward_item ?? [])
            AddRow()?.Init(reward.item_id, reward.count);
        foreach (var reward in master.reward_collection)
            AddRow()?.InitForCollection(reward.collection_id);
    }

    ItemBarUI? AddRow()
    {
        var row = Instantiate(this, Node.Parent);
        SetActive(row, true);
        return row;
    }

    void Init(int itemId, int count)
    {
        RewardIcons.AddItem(parentTransform, itemId);
        nameText.Value = ShopTexts.ItemName(itemId);
        numText.Value = ShopTexts.Count("SHOP_ITEM_NUM", ShopTexts.IsRurerEdev(itemId), count);
        if (ResponseCache.GetMasterItem(itemId)?.item_type != (int)ItemType.Ap)
            return;
        var ap = ItemDataManager.TotalCountByItemType(ItemType.Ap);
        held.Active = true;
        heldText.Value = ShownAp(ap);
        heldThenText.Value = ShownAp(ap + count);
    }

    static string ShownAp(int count) => $"{Math.Min(count, (int)MaxVisible.AP):#,0}";

    void InitForCard(int cardId)
    {
        RewardIcons.AddCard(parentTransform, cardId);
        nameText.Value = CardFace.Find(cardId).Name;
        numText.Value = "";
    }

    void InitForCollection(int collectionId)
    {
        RewardIcons.AddCollection(parentTransform, collectionId);
        SetText(nameText, ResponseCache.GetMasterCollection(collectionId)?.title);
        numText.Value = "";
    }
}
