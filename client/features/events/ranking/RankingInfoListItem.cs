/*
 * Fills one reusable row of the ranking list from an entry. Init runs again whenever the row is
 * given another player, so it sets the state of each part anew, on as well as off. Only pictures
 * that would stay the same are kept: the event's point icon, and the face if its id has not
 * changed. Friendship is left to FriendObj, and a tap on the face goes to the caller's handler.
 */
namespace KITRA.SceneQuest.UI.Event.Ranking;

using KITRA.Common;
using EventData = KITRA.Data.EventDataManager.EventData;
using RankingEntry = KITRA.Network.Response.Ranking.List.RankingList;

/// <summary>One player in the ranking.</summary>
public sealed class RankingInfoListItem : UIBase
{
    const int Medals = 3;
    const int TopTen = 10;

    public required Node goNowRankMark;
    public required Picture imageRank1_3;
    public required Text textRank4_10;
    public required Text textRankOver11;
    public required Modal.Button buttonIcon;
    public required RawPicture imagePlayerIcon;
    public required Node goIconDefault;
    public required RawPicture imageFrame;
    public required Node goEffect;
    public required Text textPlayerName;
    public required Text textPlayerLevel;
    public required Node goVipMark;
    public required RawPicture imageItemIcon;
    public required Text textItemNum;
    public required FriendObj friend;

    int currentIconId;

    public void Init(RankingEntry ranking, EventData data, bool bMine, Action<int> onClickIcon)
    {
        goNowRankMark.Active = bMine;
        goVipMark.Active = ranking.is_vip != 0;
        SetRank(ranking.rank);
        textPlayerName.Value = ranking.name;
        textPlayerLevel.Value = LocalizeManager.Format("RANKING_MODAL_PLAYER_LEVEL_TEXT", ranking.lv);
        textItemNum.Value = $"{ranking.point:#,0}";
        // The icon depends on the event and not on the player, so a reused row need not load it
        // again.
        if (imageItemIcon.Texture == null)
            EventPictures.PointIcon(data, imageItemIcon);
        ShowFace(ranking);
        // The player's own row offers no friendship.
        friend.Node.Active = !bMine;
        friend.Init(ranking);
        buttonIcon.OnTap(() =>
        {
            // A missing collection row, or one with card id 0, makes the tap do nothing.
            if (ResponseCache.GetMasterCollection(ranking.icon_id) is { card_id: not 0 })
                onClickIcon(ranking.icon_id);
        });
    }

    void ShowFace(RankingEntry ranking)
    {
        // Skips the load when a reused row gets the same face. The field starts at 0, so an icon
        // id of 0 loads nothing in a new row.
        if (currentIconId != ranking.icon_id)
            UserIconLoader.Load(UserIconLoader.IconType.Small, ranking.icon_id, imagePlayerIcon, goIconDefault);
        currentIconId = ranking.icon_id;
        goEffect.Active = ResponseCache.MetaGetData?.GetFrame(ranking.frame_id) is { IsEffect: true };
        UserIconFrameLoader.Load(UserIconFrameLoader.IconType.Small, ranking.frame_id, imageFrame, null);
    }

    void SetRank(int rank)
    {
        // Rank 3 gets the picture medal-3, rank 4 the text for the top ten, and rank 11 the plain
        // one. Rank 0 or less also lands in the plain text, but with the note for not taking part
        // in place of a number.
        var hasMedal = rank is >= 1 and <= Medals;
        var isTopTen = rank is > Medals and <= TopTen;
        imageRank1_3.Node.Active = hasMedal;
        textRank4_10.Node.Active = isTopTen;
        textRankOver11.Node.Active = !hasMedal && !isTopTen;
        if (hasMedal)
            imageRank1_3.Sprite = Assets.Sprite($"widgets/medal-{rank}");
        else
            SetText(
                isTopTen ? textRank4_10 : textRankOver11,
                rank < 1 ? LocalizeManager.Get("EVENT_RANKING_NOJOIN") : $"{rank:#,0}"
            );
    }
}
