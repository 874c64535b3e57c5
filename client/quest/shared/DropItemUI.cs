namespace KITRA.SceneQuest.UI;

using KITRA.Common.Card;
using KITRA.Common.Item;
using KITRA.SceneHome.UI;
using ModalManager = KITRA.Modal.ModalManager;

/// <summary>One thing that a duel can drop, with how many the player owns and its boost marks.</summary>
public sealed class DropItemUI : UIBase
{
    const int MostShown = 9999;

    public required Text haveNumText;
    public required ItemSUI itemSUI;
    public required CardPartsSUI cardPartsSUI;
    public required Node eventBoostItem,
        cardBoostItem;
    int itemID;
    bool isCardParts;

    public bool IsDropHantItem { get; private set; }

    public void Initialize(ItemDataManager.ItemData item, EventDataManager.EventData? eventData)
    {
        itemID = item.ItemId;
        isCardParts = item.ItemType == (int)ItemType.CardFragment;
        itemSUI.Node.Active = !isCardParts;
        cardPartsSUI.Node.Active = isCardParts;
        if (isCardParts)
            cardPartsSUI.Init(itemID, () => OpenFragment(itemID));
        else
            itemSUI.Init(itemID, getCount: -1);
        UpdateParam();
        SetActiveBoost(item, eventData);
    }

    public void UpdateParam()
    {
        var owned = ItemDataManager.HeldCount(itemID);
        haveNumText.Value = owned > MostShown ? $"{MostShown:#,0}+" : $"{owned:#,0}";
    }

    public static void OpenFragment(int itemID) =>
        ModalManager.OpenCardPartsDetail(CardDataManager.GetCardFragmentByItemId(itemID), PhoneFrame.Switch());

    void SetActiveBoost(ItemDataManager.ItemData item, EventDataManager.EventData? eventData)
    {
        var isMoney = item.ItemType == (int)ItemType.Virtual;
        IsDropHantItem = !isCardParts && itemID == eventData?.HantItemId;
        var isDropCampaign = !isMoney && DropBoosts.IsMarked(CampaignType.ItemDrop);
        var isHunted = IsDropHantItem && !isDropCampaign && DropBoosts.AreShown;
        eventBoostItem.Active =
            isDropCampaign
            || (isHunted ? DropBoosts.IsHuntTimeBoost(eventData) : isMoney && DropBoosts.IsMarked(CampaignType.Money));
        cardBoostItem.Active = isHunted && DropBoosts.IsHuntCardBoost(eventData);
    }
}
