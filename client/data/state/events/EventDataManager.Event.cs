/*
 * Answers the screens' questions about one event: whether it runs, how far the player is in the
 * race for points, which rewards can be received, and where the player ranks. The values are
 * worked out on each read from the event's row, the master data, the clock and the item store, so
 * a change in any of them shows at the next read. Points are the count of the event's item; for
 * box gacha events the ranking also looks at the point field of the hunt. The page, the reward
 * list and the counts compare those points with each reward's need_point.
 */
namespace KITRA.Data;

using KITRA.App;
using KITRA.Network.Api;
using KITRA.Network.Response;

public static partial class EventDataManager
{
    /// <summary>One event: its phase, the race for its points, its ranking.</summary>
    public sealed partial class EventData : Entry<ReleaseEvent.List>
    {
        /// <summary>
        /// Rates are percentages, and 100 means no bonus.
        /// </summary>
        const int FullRate = 100;

        public int EventId => Data?.id ?? -1;
        public string EventTitle => Data?.title ?? "";
        public string EventCode => MasterData?.code ?? "";
        public MasterEvent.List? MasterData => ResponseCache.GetMasterEvent(EventId);

        /// <summary>
        /// The start belongs to the event and the end does not: at the very moment of End the
        /// status is Close. Without a row it is Prerelease.
        /// </summary>
        public int EventStatus =>
            (int)(
                Data == null || GameTimer.Now < Data.Start ? Network.EventStatus.Prerelease
                : GameTimer.Now < Data.End ? Network.EventStatus.Release
                : Network.EventStatus.Close
            );

        public bool IsBoxGacha => MasterData?.type == (int)EventType.BoxGacha;

        // ---- the race; its points are an item that battles drop

        ReleaseEvent.List.Hunt? Hunt => Data?.hunt;
        public bool IsHunt => Data?.is_hunt == 1;
        public bool IsLoop => Hunt is { is_loop: not 0 };
        public int HantItemId => ResponseCache.MetaGetData?.GetMasterEventItem(EventId)?.item_id ?? 0;
        /// <summary>
        /// With no event item in the master data the id is 0; an item that is not found counts as 0
        /// points.
        /// </summary>
        public int NowHantPoint => ItemDataManager.Get(HantItemId)?.TotalCount ?? 0;

        /// <summary>
        /// A rate of 150 gives 1.5, but 100 or less gives 0, which means no bonus to show and not a
        /// factor of zero.
        /// </summary>
        public float HantSpecialRate => Hunt is { special_rate: > FullRate } hunt ? hunt.special_rate / 100f : 0;
        public float HantLimitedTimeRate => Hunt is { boost.boost_rate: > FullRate } hunt ? hunt.boost.boost_rate / 100f : 0;
        /// <summary>
        /// The bonuses are added, not multiplied: 150 and 120 give (150 + 120 - 100) / 100 = 1.7,
        /// not 1.8. A rate below 100 counts as 100, so it cannot eat up the other bonus.
        /// </summary>
        public float AllHantRate =>
            !IsHunt || Hunt is not { } hunt
                ? 0
                : (Math.Max(FullRate, hunt.special_rate) + Math.Max(FullRate, hunt.boost.boost_rate) - FullRate) / 100f;

        /// <summary>The first page of rewards that is not reached whole, else the last.</summary>
        public int NowPageNo
        {
            get
            {
                var points = NowHantPoint;
                // Only points matter here, not whether rewards were received. If page 1 needs up
                // to 100 and page 2 up to 300, 100 points give page 2.
                return Hunt?.reward.FirstOrDefault(page => page.page_reward.Any(x => x.need_point > points))?.page_no
                    ?? MaxPageNo;
            }
        }
        /// <summary>
        /// Takes the number of pages as the number of the last one, so pages are expected to count
        /// up from 1. Without a race it is 1.
        /// </summary>
        public int MaxPageNo => Math.Max(1, Hunt?.reward.Length ?? 1);

        public ReleaseEvent.List.Hunt.Reward? GetHantRewards(int page_no) =>
            Hunt?.reward.FirstOrDefault(x => x.page_no == page_no);

        /// <summary>
        /// Reaching need_point exactly is enough.
        /// </summary>
        static bool CanGet(ReleaseEvent.List.Hunt.Reward.PageReward reward, int points) =>
            reward.is_get == 0 && reward.need_point <= points;

        public int CanGetHantRewardNum(int page_no)
        {
            var points = NowHantPoint;
            return GetHantRewards(page_no)?.page_reward.Count(x => CanGet(x, points)) ?? 0;
        }

        /// <summary>
        /// The list is null when there is nothing to receive, hence the 0.
        /// </summary>
        public int AllCanGetHantRewardNum => CanGetAllHantReward?.Length ?? 0;

        /// <summary>All that can be received now, as the server is asked for it; null for nothing.</summary>
        public InfoReceiveHuntEventRewardRequest.HuntEventReward[]? CanGetAllHantReward
        {
            get
            {
                // Read once, so that all rewards are measured against the same points and the item
                // is not looked up for each.
                var points = NowHantPoint;
                InfoReceiveHuntEventRewardRequest.HuntEventReward[] all =
                [
                    .. (Hunt?.reward ?? []).SelectMany(page =>
                        page.page_reward.Where(x => CanGet(x, points))
                            .Select(x => new InfoReceiveHuntEventRewardRequest.HuntEventReward
                            {
                                page_no = page.page_no,
                                reward_id = x.hunt_event_reward_id,
                            })
                    ),
                ];
                return all.Length > 0 ? all : null;
            }
        }

        /// <summary>Nothing is left to win; never so for rewards that repeat or lie in boxes.</summary>
        public bool IsComplete =>
            Data is { hunt.reward.Length: > 0 }
            && (Data.start == "" || GameTimer.Now >= Data.Start)
            && !IsLoop
            && !IsBoxGacha
            && Data.hunt.reward.All(page => page.page_reward.All(x => x.is_get != 0));

        // ---- the ranking

        public bool IsExistRanking =>
            Data?.ranking is { } ranking && (ranking.reward.Length > 0 || ranking.list is { Length: > 0 });
        public ReleaseEvent.List.Ranking.List[]? RankingList => Data?.ranking.list;

        public int NowRank
        {
            get => Data?.ranking.rank ?? 0;
            set
            {
                if (Data != null)
                    Data.ranking.rank = value;
            }
        }

        /// <summary>
        /// A rank alone is not enough; points are needed too. For a box gacha event either the item
        /// count or the hunt's own point will do.
        /// </summary>
        public bool IsJoining => NowRank > 0 && (NowHantPoint > 0 || IsBoxGacha && Hunt!.point > 0);

        /// <summary>The tier in which the player stands, or -1.</summary>
        public int GetNowRankNo =>
            (IsBoxGacha ? Hunt?.point : NowHantPoint) < 1
                ? -1
                : RankingList?.FirstOrDefault(x => x.rank_top <= NowRank && NowRank <= x.rank_bottom)?.no ?? -1;

        /// <summary>
        /// The position in RankingList of the tier with this number, or -1; it is not the tier
        /// number itself.
        /// </summary>
        public int GetRankingIndex(int no) => Array.FindIndex(RankingList ?? [], x => x.no == no);
    }
}
