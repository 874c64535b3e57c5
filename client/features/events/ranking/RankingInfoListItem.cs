namespace KITRA.SceneQuest.UI.Event.Ranking;

using Engine;
using KITRA.Common;
using KITRA.Localize;
using KITRA.Network;
using EventData = KITRA.Data.EventDataManager.EventData;
using RankingEntry = KITRA.Network.Response.Ranking.List.RankingList;

/// <summary>One player in the ranking.</summary>
public sealed class RankingInfoListItem : UIBase
{
    const int Medals = 3;
    const int TopTen = 10;

    public Node goNowRankMark = null!;
    public Picture imageRank1_3 = null!;
    public Text textRank4_10 = null!;
    public Text textRankOver11 = null!;
    public Modal.Button buttonIcon = null!;
    public RawPicture imagePlayerIcon = null!;
    public Node goIconDefault = null!;
    public RawPicture imageFrame = null!;
    public Node goEffect = null!;
    public Text textPlayerName = null!;
    public Text textPlayerLevel = null!;
    public Node goVipMark = null!;
    public RawPicture imageItemIcon = null!;
    public Text textItemNum = null!;
    public FriendObj friend = null!;

    int currentIconId;

    public void Init(RankingEntry ranking, EventData data, bool bMine, Action<int> onClickIcon)
    {
        goNowRankMark.Active = bMine;
        goVipMark.Active = ranking.is_vip != 0;
        SetRank(ranking.rank);
        SetText(textPlayerName, ranking.name);
        SetText(textPlayerLevel, LocalizeManager.Format("RANKING_MODAL_PLAYER_LEVEL_TEXT", ranking.lv));
        SetText(textItemNum, $"{ranking.point:#,0}");
        if (imageItemIcon.Texture == null)
            EventPictures.PointIcon(data, imageItemIcon);
        ShowFace(ranking);
        SetActive(friend, !bMine);
        friend.Init(ranking);
        buttonIcon.OnTap(() =>
        {
            if (ResponseCache.GetMasterCollection(ranking.icon_id) is { card_id: not 0 })
                onClickIcon(ranking.icon_id);
        });
    }

    void ShowFace(RankingEntry ranking)
    {
        if (currentIconId != ranking.icon_id)
            UserIconLoader.Load(UserIconLoader.IconType.Small, ranking.icon_id, imagePlayerIcon, goIconDefault);
        currentIconId = ranking.icon_id;
        goEffect.Active = ResponseCache.MetaGetData?.GetFrame(ranking.frame_id) is { IsEffect: true };
        UserIconFrameLoader.Load(UserIconFrameLoader.IconType.Small, ranking.frame_id, imageFrame, null);
    }

    void SetRank(int rank)
    {
        var hasMedal = rank is >= 1 and <= Medals;
        var isTopTen = rank is > Medals and <= TopTen;
        SetActive(imageRank1_3, hasMedal);
        SetActive(textRank4_10, isTopTen);
        SetActive(textRankOver11, !hasMedal && !isTopTen);
        if (hasMedal)
            SetSprite(imageRank1_3, Assets.Sprite($"widgets/medal-{rank}"));
        else
            SetText(
                isTopTen ? textRank4_10 : textRankOver11,
                rank < 1 ? LocalizeManager.Get("EVENT_RANKING_NOJOIN") : $"{rank:#,0}"
            );
    }
}
