/*
 * Keeps the presents of the last answer that had a list and decides which of them can be received.
 * PresentData.IsReceive is the central test: both the list of open presents and the search for a
 * collection rest on it. ReceivedPresents marks rows in place, so those presents drop out of both
 * without a new answer.
 */
namespace KITRA.Data;

using KITRA.App;
using KITRA.Network.Response;

/// <summary>The presents in the post box.</summary>
public static class PresentDataManager
{
    static readonly List<PresentData> presentDatas = [];

    public static void Set(Present? present)
    {
        // An answer without a list keeps the earlier presents, while an empty list clears them.
        if (present?.list == null)
            return;
        presentDatas.Clear();
        presentDatas.AddRange(present.list.Select(row => new PresentData { Data = row }));
    }

    public static void Clear() => presentDatas.Clear();

    public static PresentData? GetByID(int id) => presentDatas.Find(x => x.ID == id);

    public static List<PresentData> GetsByUnGetPresent() => presentDatas.FindAll(x => x.IsReceive);

    public static void ReceivedPresents(PresentData[] presents) => Array.ForEach(presents, x => x.SetReceivedStatus());

    /// <summary>Whether a present would give the collection, through its card or pieces of it too.</summary>
    public static bool IsHavePresent(int collectionId)
    {
        if (ResponseCache.MetaGetData is not { } master || master.GetCollection(collectionId) is not { } collection)
            return false;
        // IsReceive must come first: it is true only when Data is set, which the reads after it
        // need. The check for card_id above 0 keeps a collection without a card from matching
        // presents whose card_id is 0 too.
        return presentDatas.Exists(x =>
            x.IsReceive
            && (
                x.Data!.reward_collection.Any(r => r.collection_id == collectionId)
                || collection.card_id > 0 && (x.Data.card_id == collection.card_id || x.Data.reward_item.Any(IsPiece))
            )
        );

        // The item must be a card fragment and its fragment entry must name this collection's
        // card; pieces of other cards do not count.
        bool IsPiece(RewardItem reward) =>
            master.GetItem(reward.item_id)?.item_type == (int)ItemType.CardFragment
            && master.GetFragment(reward.item_id)?.card_id == collection.card_id;
    }

    /// <summary>One present.</summary>
    public sealed class PresentData : Entry<Present.List>
    {
        public int ID => Data?.id ?? -1;
        public int IsGet => Data?.is_get ?? -1;
        public DateTime SentTime => Data?.SentTime ?? DateTime.MinValue;
        public DateTime LimitTime => Data?.LimitTime ?? DateTime.MinValue;
        public bool IsInDefinitely => Data is { limit_time: "" };
        /// <summary>
        /// The limit itself is already too late: a present with a limit of 12:00 is expired at
        /// 12:00. An empty limit_time never expires, but an entry without Data does count as
        /// expired.
        /// </summary>
        public bool IsExpired => !IsInDefinitely && LimitTime <= GameTimer.Now;

        /// <summary>The game knows the reward; presents with an unknown one cannot be received.</summary>
        public bool IsFindRewardData =>
            Data != null
            && (
                Data.card_id != 0 ? (CardType)Data.card_type is CardType.Character or CardType.Memory
                : Data.reward_item is [var item, ..] ? ItemDataManager.Get(item.item_id) != null
                : Data.reward_collection is [{ collection_id: > 0 }, ..]
            );

        public bool IsReceive => IsFindRewardData && IsGet != 1 && !IsExpired;

        public void SetReceivedStatus()
        {
            if (Data != null)
                Data.is_get = 1;
        }
    }
}
