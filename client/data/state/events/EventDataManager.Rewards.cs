/*
 * Finds the reward of the race that the player should aim at and prepares it for display.
 * NowNextHantRewardData takes the current page, Next picks an index on it by the player's points,
 * and HantRewardData wraps that entry in a NextHantRewardData. Its constructor decides the kind of
 * reward and looks up the name and data once, so the object is a snapshot and must be made anew
 * after the points or the event change.
 */
namespace KITRA.Data;

using KITRA.Network.Response;
using Reward = KITRA.Network.Response.ReleaseEvent.List.Hunt.Reward;

public static partial class EventDataManager
{
    public sealed partial class EventData
    {
        /// <summary>The reward to aim at.</summary>
        public NextHantRewardData? NowNextHantRewardData => GetNextHantRewardData(NowPageNo);

        /// <summary>The same on one page; null for a page that is not there.</summary>
        public NextHantRewardData? GetNextHantRewardData(int pageNo) => GetHantRewards(pageNo) is { } page ? Next(page) : null;

        NextHantRewardData? Next(Reward page)
        {
            var points = NowHantPoint;
            // The first reward still out of reach counts, so the page must be sorted by rising
            // need_point. With 100, 200 and 300, 150 points give index 1; 300 points leave none,
            // and the last, index 2, is taken.
            var next = Array.FindIndex(page.page_reward, x => x.need_point > points);
            return page.page_reward.Length == 0 ? null : HantRewardData(next < 0 ? page.page_reward.Length - 1 : next, page);
        }

        /// <summary>
        /// The number is an index from 0 and is not checked; one outside the page throws.
        /// </summary>
        public NextHantRewardData HantRewardData(int no, Reward rewards) => new(no, rewards.page_reward[no]);
    }

    /// <summary>A card as every player can look at it, owned or not.</summary>
    public static (CardDataManager.CharaCardData? Chara, CardDataManager.MemoryCardData? Memory) ViewCard(
        int cardId,
        int cardType
    ) =>
        (CardType)cardType switch
        {
            CardType.Character => (CardDataManager.GetCharaCardByCardID_NoUser(cardId, 1), null),
            CardType.Memory => (null, CardDataManager.GetMemoryCardByCardID_NoUser(cardId, 1)),
            _ => default,
        };

    public enum RewardType
    {
        Item,
        Card,
        Collection,
        None,
    }

    /// <summary>A reward of the race as the screens show it.</summary>
    public sealed class NextHantRewardData
    {
        public readonly Reward.PageReward reward;
        /// <summary>
        /// The index of the reward on its page, from 0. getCount stays 1 for cards and collection
        /// things, and only an item brings its own count.
        /// </summary>
        public readonly int rewardNum,
            getCount = 1,
            getRewardRequirePoint;
        public readonly string rewardName = "";
        public readonly RewardType rewardType;
        /// <summary>
        /// Of the data fields only those of the reward's kind are filled, and even they can be null
        /// when the lookup finds nothing.
        /// </summary>
        public readonly ItemDataManager.ItemData? itemData;
        public readonly CardDataManager.CharaCardData? charaCardData;
        public readonly CardDataManager.MemoryCardData? memoryCardData;
        public readonly MasterCollection.List? masterCollection;

        internal NextHantRewardData(int no, Reward.PageReward reward)
        {
            rewardNum = no;
            this.reward = reward;
            getRewardRequirePoint = reward.need_point;
            // An item goes before a collection thing, and a card is what remains when both lists
            // are empty. Only the first entry of a list is shown.
            if (reward.reward_item is [var item, ..])
            {
                itemData = ItemDataManager.Get(item.item_id);
                rewardType = RewardType.Item;
                getCount = item.count;
                rewardName = itemData?.MasterData?.title ?? "";
            }
            else if (reward.reward_collection is [var collection, ..])
            {
                masterCollection = ResponseCache.GetMasterCollection(collection.collection_id);
                rewardType = RewardType.Collection;
                rewardName = masterCollection?.title ?? "";
            }
            else
            {
                rewardType = RewardType.Card;
                (charaCardData, memoryCardData) = ViewCard(reward.card_id, reward.card_type);
                // At most one of the two cards is there, as ViewCard fills one side by card type;
                // for another type both are null and the name is empty.
                rewardName = charaCardData?.master_charaCard?.card_name ?? memoryCardData?.master_memoryCard?.card_name ?? "";
            }
        }
    }
}
