namespace KITRA.SceneContacts;

using Engine;
using KITRA.Common;
using KITRA.Common.Card;
using KITRA.Common.Item;
using KITRA.Data;
using KITRA.Localize;
using TreeNode = KITRA.Network.Response.CardTree.Tree;

/// <summary>A new star falls onto the card, and its level cap rises. The card has its new rank already.</summary>
public sealed class ContactsRankUpCardModal : ContactsDialog
{
    const float StarWidth = 36;

    public CardLUI? card;
    public Text? levelNumText_before,
        levelNumText_after,
        itemInfoText,
        itemNumText_before,
        itemNumText_after;
    public RawPicture? itemIcon;
    public Picture? onImage;
    public Node? starObj,
        itemObj;
    public ContactsRankUpCardAnim? anim_rankup;

    public void Set(AnyCard grown, TreeNode.Reward? reward)
    {
        var rank = grown.Rank;
        var maxRank = grown.Face.Rarity;
        grown.ShowIn(card);
        card!.RankChange(rank - 1);
        anim_rankup!.Init(() => card.RankChange(rank));
        starObj!.AnchoredPosition = starObj.AnchoredPosition with { X = (rank - (maxRank + 1) / 2f) * StarWidth };
        SetSprite(onImage, Assets.Sprite(rank == maxRank ? "Contacts/icon_star/Rank_On_Max" : "Contacts/icon_star/Rank_On"));
        SetText(levelNumText_before, Words.Level(grown.MaxLevel - EarlyUnlock.LevelsPerRank));
        SetText(levelNumText_after, Words.Level(grown.MaxLevel));

        var item = ItemDataManager.Get(reward?.item_id ?? 0);
        SetActive(itemObj, item?.MasterData != null);
        if (reward == null || item?.MasterData is not { } master)
            return;
        SetText(
            itemInfoText,
            LocalizeManager.Format("CONTACTS_RANK_UP_ITEM_GET", CountText.Title(master.title, reward.get_count), reward.get_count)
        );
        SetText(itemNumText_before, $"{item.TotalCount - reward.get_count:#,0}");
        SetText(itemNumText_after, $"{item.TotalCount:#,0}");
        PictureRequest.Load(master.ItemIconPath, itemIcon);
    }
}

/// <summary>Passes on the moment at which the star lands.</summary>
public sealed class ContactsRankUpCardAnim : UIBase
{
    Action? changeRankAct;

    public void Init(Action action) => changeRankAct = action;

    public void RankChange() => changeRankAct?.Invoke();
}
