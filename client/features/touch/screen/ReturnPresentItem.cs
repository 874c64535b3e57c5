namespace KITRA.SceneTouch.Item;

using KITRA.Common;
using KITRA.Common.Card;
using KITRA.Common.Item;
using KITRA.Network.Response;

/// <summary>The box in which the character gives something back.</summary>
public sealed class ReturnPresentItem : BehaviourBase
{
    const float IconHeight = 120;

    public required Node itemObjRoot;
    public required ClipPlayer anim;

    Component? icon;
    string presentName = "";
    int getCount;

    /// <summary>What a card that the player had already has done instead of arriving.</summary>
    string cardEffect = "";

    /// <summary>False if there is nothing to show; the action then never runs.</summary>
    public bool SetItemObject(ItemDataManager.ItemData? itemData, int count, Action iconLoadedAction)
    {
        if (itemData?.MasterData is not { } master)
            return false;
        presentName = master.title;
        getCount = count;
        if (master.item_type == (int)ItemType.CardFragment)
            CreateIcon<CardPartsSUI>("ui/CardPartsS")?.Init(master.item_id, iconLoaded: iconLoadedAction, getCount: count);
        else
            CreateIcon<ItemSUI>("ui/Item")?.Init(itemData, count, iconLoadedAction: iconLoadedAction);
        return icon != null;
    }

    /// <summary>A card's picture loads while the box is still shut, so nobody waits for it.</summary>
    public void SetCardObject(CardResult card)
    {
        getCount = 1;
        presentName = RewardCards.ReceivedName(card) ?? "";
        if (card.result_type == (int)GachaResultType.Overlaid)
            cardEffect = "\n" + LocalizeManager.Get("GACHA_CARDCUTIN_SKILL_LV_UP");
        CreateIcon<CardSUI>("ui/CardS")?.InitCatalogue(card.card_id, card.card_lv);
    }

    T? CreateIcon<T>(string template)
        where T : Component
    {
        var created = Templates.Load<T>(template, itemObjRoot);
        icon = created;
        // Cards and scraps are taller than items, and must clear the box too.
        if (created is { Node: { Height: > IconHeight } tall })
            tall.Scale = new(IconHeight / tall.Height);
        return created;
    }

    public IOperation? PlayAppearBoxAnimation() => Restart("Present_Add");

    public IEnumerator PlayOpenPresentAnimation()
    {
        TouchSoundSystem.PlaySE(SeId.VisitPresent);
        yield return Restart("Present_Open");
        Announce();
    }

    public IOperation? PlayLeaveAnimation() => Restart("Present_Leave");

    void Announce()
    {
        if (presentName == "")
            return;
        var name = CountText.Title(presentName, getCount);
        ToastCommonManager.SetToastCommon(LocalizeManager.Get("SKINSHIP_RECEIVE_RETURN_ITEM").Replace("{0}", name) + cardEffect);
    }

    IOperation? Restart(string clip)
    {
        anim.Stop();
        return anim.Play(clip);
    }

    public void ReleaseItemObject()
    {
        icon?.Node.Destroy();
        icon = null;
        presentName = "";
        cardEffect = "";
        Node.Active = false;
    }
}
