/*
 * Flattens the differently shaped reward records of the server into one value, so that a row can
 * draw any of them through the same icon call. The two Of overloads build it, from one point
 * reward or from a whole rank band, and ShowIn hands it to a PrizeIcon. Ids that a prize does not
 * use stay 0.
 */
namespace KITRA.SceneQuest.UI.Event;

using KITRA.Gacha.UI;
using KITRA.Network.Response;
using PageReward = KITRA.Network.Response.ReleaseEvent.List.Hunt.Reward.PageReward;

/// <summary>One thing that an event gives: an item, a keepsake or a card.</summary>
public readonly record struct Prize(int ItemId = 0, int Count = 0, int CollectionId = 0, int CardId = 0, int CardLv = 0)
{
    public string Name => PrizeIcon.NameOf(CardId, ItemId, CollectionId);

    /// <summary>Empty for anything but an item.</summary>
    public string CountText => ItemId > 0 ? LocalizeManager.Format("EVENT_TOP_NEXT_REWARD_NUM_TEXT", Count) : "";

    /// <summary>
    /// The list patterns need at least one entry, so a null or empty list falls through to the next
    /// arm. An item wins over a keepsake, and the card fields are taken only when both lists have
    /// nothing.
    /// </summary>
    public static Prize Of(PageReward reward) =>
        reward switch
        {
            { reward_item: [var item, ..] } => new(item.item_id, item.count),
            { reward_collection: [var keepsake, ..] } => new(CollectionId: keepsake.collection_id),
            _ => new(CardId: reward.card_id, CardLv: reward.card_lv),
        };

    /// <summary>The prizes of a rank band in the server's order.</summary>
    public static IEnumerable<Prize> Of(ReleaseEvent.List.Ranking.Reward band) =>
        band
            .reward_card.Select(card => (card.sort_no, Prize: new Prize(CardId: card.card_id, CardLv: card.card_lv)))
            .Concat(band.reward_item.Select(item => (item.sort_no, Prize: new Prize(item.item_id, item.count))))
            .Concat(band.reward_collection.Select(one => (one.sort_no, Prize: new Prize(CollectionId: one.collection_id))))
            .OrderBy(entry => entry.sort_no)
            .Select(entry => entry.Prize);

    public void ShowIn(PrizeIcon icon, bool withCount) => icon.Show(CardId, CardLv, ItemId, withCount ? Count : 0, CollectionId);
}
