/*
 * Fills one row of the ranking rewards: the range of ranks as text, a mark if the player stands in
 * it, and an icon for each prize.
 */
namespace KITRA.SceneQuest.UI.Event;

using KITRA.Gacha.UI;
using KITRA.Network.Response;

/// <summary>The prizes of one band of ranks; the player's own band is marked.</summary>
public sealed class RankingRewardInfoUI : UIBase
{
    const int MaxPrizes = 6;

    public required Text requireRankText;
    public required Node prizeTemplate;
    public required Node nowRankInRangeMark;
    public required Node getMark;

    /// <summary>A bottom of 0 leaves the band open.</summary>
    public void Initialize(ReleaseEvent.List.Ranking.Reward reward, int nowRank, bool isEndEvent, bool isJoinEvent)
    {
        var top = reward.need_rank_top;
        var bottom = reward.need_rank_bottom;
        // A band of a single rank leaves out the first half: 1 to 1 gives only the second text
        // with 1, while 4 to 10 gives both. An open band gives only the first.
        var from = top == bottom ? "" : LocalizeManager.Format("REWARD_CONFIRM_MODAL_REQUIRE_RANK_RANGE_1_TEXT", top);
        var to = bottom == 0 ? "" : LocalizeManager.Format("REWARD_CONFIRM_MODAL_REQUIRE_RANK_RANGE_2_TEXT", bottom);
        requireRankText.Value = from + to;
        // For a band of 4 to 10, rank 4 and rank 10 are both inside; with a bottom of 0, any rank
        // from 4 on is.
        var isOwn = isJoinEvent && nowRank >= top && (bottom == 0 || nowRank <= bottom);
        nowRankInRangeMark.Active = isOwn && !isEndEvent;
        getMark.Active = isOwn && isEndEvent;
        // The prizes arrive sorted, so the cut drops those with the highest sort numbers.
        foreach (var prize in Prize.Of(reward).Take(MaxPrizes))
        {
            var slot = Instantiate(prizeTemplate, prizeTemplate.Parent)!;
            slot.Active = true;
            prize.ShowIn(slot.GetBelow<PrizeIcon>()!, withCount: true);
        }
    }
}
