/*
 * Turns the rewards of an order into icons with a name or count, one reward to a slot. Fill
 * decides which reward goes to which slot and calls the matching setter. The setters call Begin,
 * which removes the old icon and resets the texts, button and ids, and then build the new icon
 * through Create. Slots are reused, so the order matters: an id or flag set before Begin would be
 * wiped by it.
 */
namespace KITRA.SceneMission;

using KITRA.Common.Card;
using KITRA.Common.Exp;
using KITRA.Common.Item;
using KITRA.Modal;
using KITRA.Network.Response;
using Button = Engine.Button;

/// <summary>One reward of an order; a tap opens its details.</summary>
public sealed class MissionRewardItemUI : UIBase
{
    public required Text numText,
        nameText;
    public required Button rewardIconBtn;
    public required Node rewardIconRoot,
        itemSPrefab,
        cardSPrefab,
        cardPartsSPrefab,
        expSPrefab,
        cardDetailsModalPrefab;

    /// <summary>The order that gives it.</summary>
    public int OrderId { get; private set; }

    /// <summary>What it shows: an item, a collection or experience.</summary>
    public int ItemId { get; private set; }
    public int CollectionId { get; private set; }
    public bool IsExp { get; private set; }

    /// <summary>Items are shown without their tile, as on a lantern.</summary>
    public bool IsBare { get; set; }

    /// <summary>
    /// The icon now under rewardIconRoot. The slot owns it and destroys it in Begin; it is null
    /// while there is none, as for an item without master data.
    /// </summary>
    Node? created;

    /// <summary>Fills the slots with card, experience, items and collections; what finds no slot is left out.</summary>
    public static void Fill(List<MissionRewardItemUI> slots, MasterMission.Tab.Mission.Order order)
    {
        // The rewards are queued by rank before any slot is filled. With a card, 50 reward_rp, two
        // items and three slots, the slots show the card, the experience and the first item.
        var rewards = new List<Action<MissionRewardItemUI>>();
        if (order.HasCard())
            rewards.Add(slot => slot.SetCard(order.card_id, order.card_type, order.lv));
        if (order.reward_rp > 0)
            rewards.Add(slot => slot.SetExp(order.reward_rp));
        foreach (var item in order.reward_item)
            rewards.Add(slot => slot.Set(item));
        foreach (var collection in order.reward_collection)
            rewards.Add(slot => slot.SetCollection(collection.collection_id));
        foreach (var (index, slot) in slots.Index())
        {
            // A slot past the last reward is only hidden; its old icon stays until the slot is
            // filled again.
            slot.Node.Active = index < rewards.Count;
            slot.OrderId = order.order_id;
            rewards.ElementAtOrDefault(index)?.Invoke(slot);
        }
    }

    public void SetCard(int cardId, int cardType, int level)
    {
        // A count of 0 leaves the number out, so the slot shows the name alone.
        Begin(0, SceneMission.NameOf(new() { card_result = { card_id = cardId, card_type = cardType } }), () =>
            ViewCardInfo(cardId, cardType, level)
        );
        Create<CardSUI>(cardSPrefab).InitCatalogue(cardId);
    }

    public void SetExp(int exp)
    {
        Begin(exp, LocalizeManager.Get("MISSION_ITEM_EXP"));
        IsExp = true;
        Create<ExpSUI>(expSPrefab).Init(0);
        SetActive(created!.Find("Band"), false);
    }

    public void Set(RewardItem item)
    {
        var title = ResponseCache.GetMasterItem(item.item_id)?.title;
        // A fragment has its own kind of icon and opens its details on a tap; other items get no
        // tap action, so their button is hidden.
        if (MissionRecords.IsFragment(item.item_id))
        {
            Begin(item.count, title, () => ViewCardPartInfo(CardDataManager.GetCardFragmentByItemId(item.item_id)));
            ItemId = item.item_id;
            Create<CardPartsSUI>(cardPartsSPrefab).Init(item.item_id);
            return;
        }
        Begin(item.count, title);
        ItemId = item.item_id;
        // Without master data the slot keeps its text but shows no icon, as Begin has already
        // removed the old one.
        if (ItemDataManager.Get(item.item_id) is { MasterData: not null } data)
            CreateItem().Init(data);
    }

    public void SetCollection(int collectionId)
    {
        Begin(0, ResponseCache.MetaGetData?.GetCollection(collectionId)?.title);
        CollectionId = collectionId;
        CreateItem().Init(collectionId);
    }

    public void ViewCardInfo(int cardId, int cardType, int level) =>
        Instantiate(cardDetailsModalPrefab)?.Get<MissionCardListModal>()?.Init(cardId, cardType, level, null, "");

    public static void ViewCardPartInfo(CardDataManager.CardFragmentData fragment) => ModalManager.OpenCardPartsDetail(fragment);

    void Begin(int count, string? name, Action? onTap = null)
    {
        created?.Destroy();
        created = null;
        ItemId = 0;
        CollectionId = 0;
        IsExp = false;
        // The count appears in one place: within nameText if that is active, else in numText.
        numText.Node.Active = count > 0 && nameText is not { Node.Active: true };
        numText.Value = LocalizeManager.Format("MISSION_REWARD_ITEM_NUM", $"{count:#,0}");
        SetText(
            nameText,
            count > 0
                ? LocalizeManager.Format("MISSION_CHARGE_REWARD_ITEM_NUM", CountText.Title(name ?? "", count), $"{count:#,0}")
                : name
        );
        // Create reads this state to decide whether the icon's own controls are switched off, so
        // it has to be set before the icon is made.
        rewardIconBtn.Node.Active = onTap != null;
        SetButtonListener(rewardIconBtn, () =>
        {
            SePlayer.PlaySE(SeId.ShowPopup, false);
            onTap?.Invoke();
        });
    }

    ItemSUI CreateItem()
    {
        var item = Create<ItemSUI>(itemSPrefab);
        item.Node.Name = "itemS";
        // IsBare is read only while an icon is being made, so a change to it shows from the next
        // fill on.
        if (IsBare)
            item.BaseImage!.Alpha = 0;
        return item;
    }

    T Create<T>(Node? prefab)
        where T : Component
    {
        created = Instantiate(prefab, rewardIconRoot)!;
        // Fits the icon to the slot by height alone: an icon 160 high under a root 80 high gets a
        // scale of 0.5, whatever its width.
        created.Scale = new(rewardIconRoot.Height / created.Height);
        // The slot's own button takes the taps on a card.
        if (rewardIconBtn.Node.Active)
            created.GetAll<Control>().ForEach(control => control.Interactable = false);
        return created.Get<T>()!;
    }
}
