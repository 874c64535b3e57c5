/*
 * Shows a card that already has its new rank as it was one rank lower, until
 * ContactsRankUpCardAnim.RankChange runs the action it got from Set and draws the true rank. The
 * earlier level cap and item count are worked backwards from present values, so card and item data
 * must be up to date before Set.
 */
namespace KITRA.SceneContacts;

using KITRA.Common;
using KITRA.Common.Card;
using KITRA.Common.Item;
using TreeNode = KITRA.Network.Response.CardTree.Tree;

/// <summary>A new star falls onto the card, and its level cap rises. The card has its new rank already.</summary>
public sealed class ContactsRankUpCardModal : ContactsDialog
{
    const float StarWidth = 36;

    public required CardLUI card;
    public required Text levelNumText_before,
        levelNumText_after,
        itemInfoText,
        itemNumText_before,
        itemNumText_after;
    public required RawPicture itemIcon;
    public required Picture onImage;
    public required Node starObj,
        itemObj;
    public required ContactsRankUpCardAnim anim_rankup;

    public void Set(AnyCard grown, TreeNode.Reward? reward)
    {
        var rank = grown.Rank;
        var maxRank = grown.Face.Rarity;
        grown.ShowIn(card);
        // Comes after ShowIn, which is given the grown card and not the lower rank.
        card.RankChange(rank - 1);
        anim_rankup.Init(() => card.RankChange(rank));
        // Centres a row of maxRank stars on zero: with 5 stars, rank 3 gives 0 and rank 5 gives
        // 72.
        starObj.AnchoredPosition = starObj.AnchoredPosition with { X = (rank - (maxRank + 1) / 2f) * StarWidth };
        onImage.Sprite = Assets.Sprite(rank == maxRank ? "Contacts/icon_star/Rank_On_Max" : "Contacts/icon_star/Rank_On");
        levelNumText_before.Value = Words.Level(grown.MaxLevel - EarlyUnlock.LevelsPerRank);
        levelNumText_after.Value = Words.Level(grown.MaxLevel);

        var item = ItemDataManager.Get(reward?.item_id ?? 0);
        itemObj.Active = item?.MasterData != null;
        // The item texts keep their old values here, which is harmless because itemObj is hidden.
        if (reward == null || item?.MasterData is not { } master)
            return;
        itemInfoText.Value = LocalizeManager.Format(
            "CONTACTS_RANK_UP_ITEM_GET",
            CountText.Title(master.title, reward.get_count),
            reward.get_count
        );
        // A total of 1,200 after a gain of 200 shows 1,000 before.
        itemNumText_before.Value = $"{item.TotalCount - reward.get_count:#,0}";
        itemNumText_after.Value = $"{item.TotalCount:#,0}";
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
