/*
 * Shows one of three states for a ranked player: a button to ask or accept, a mark for a request
 * already sent, or a friend icon. A tap sends the call that fits the entry's status, and both
 * calls end in ShowResult. Success is written into the ranking entry itself, which outlives the
 * row's view of it, and the row is then redrawn from whichever entry it shows.
 */
namespace KITRA.SceneQuest.UI.Event.Ranking;

using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Network.Api;
using VemraUtil.Scene;
using RankingEntry = KITRA.Network.Response.Ranking.List.RankingList;

/// <summary>The friendship with a ranked player, and the button that asks for it or accepts it.</summary>
public sealed class FriendObj : UIBase
{
    public required Modal.Button buttonRequest;
    public required Node goIconFriend;
    public required Node goRequestDone;

    /// <summary>
    /// Rows are reused while scrolling, so this can differ from the entry that a running request
    /// was started for.
    /// </summary>
    RankingEntry shown = null!;

    public void Init(RankingEntry ranking)
    {
        shown = ranking;
        buttonRequest.OnTap(() => OnClickFriendRequest(ranking));
        SetFriendStatus((FriendStatus)ranking.friend_status);
    }

    void SetFriendStatus(FriendStatus status)
    {
        // At most one of the three nodes is active; a status outside these four hides them all.
        buttonRequest.Node.Active = status is FriendStatus.None or FriendStatus.ReceiveRequest;
        goRequestDone.Active = status == FriendStatus.SendRequest;
        goIconFriend.Active = status == FriendStatus.Friend;
    }

    // On the scene loader: a row that scrolls out of view is hidden.
    void OnClickFriendRequest(RankingEntry ranking) =>
        SceneManager.StartCoroutineByInstance(
            ranking.friend_status == (int)FriendStatus.ReceiveRequest ? SendAddRequest(ranking) : SendFriendRequest(ranking)
        );

    IEnumerator SendFriendRequest(RankingEntry ranking)
    {
        var api = new UserRequestFriend { post_data = { friend_id = ranking.player_id } };
        yield return api.SendCovered(QueueType.Less);
        // A failed call leaves the status as it was, so the button stays and the player can try
        // again.
        if (api.Status == Status.Success)
            ShowResult(ranking, api.response_data.friend_request_result.result, FriendStatus.SendRequest);
    }

    IEnumerator SendAddRequest(RankingEntry ranking)
    {
        var api = new UserAddFriend { post_data = { friend_id = ranking.player_id } };
        yield return api.SendCovered(QueueType.Less);
        if (api.Status == Status.Success)
            ShowResult(ranking, api.response_data.friend_add_result.result, FriendStatus.Friend);
    }

    /// <summary>Both calls number their results alike.</summary>
    void ShowResult(RankingEntry ranking, int result, FriendStatus onSuccess)
    {
        switch ((Network.FriendRequestResult)result)
        {
            case Network.FriendRequestResult.Success:
                // Stored in the entry, so the new status is still there when scrolling brings the
                // player back through Init.
                ranking.friend_status = (int)onSuccess;
                // The row may be showing another player by now.
                if (this.Exists())
                    SetFriendStatus((FriendStatus)shown.friend_status);
                break;
            case Network.FriendRequestResult.FriendFull:
                ToastCommonManager.SetToastCommon(LocalizeManager.Get("EVENT_RANKING_FRIEND_FULL"));
                break;
            case Network.FriendRequestResult.MyFriendFull:
                ToastCommonManager.SetToastCommon(LocalizeManager.Get("EVENT_RANKING_FRIEND_MYFULL"));
                break;
        }
    }
}
