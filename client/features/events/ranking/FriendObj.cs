namespace KITRA.SceneQuest.UI.Event.Ranking;

using System.Collections;
using Engine;
using KITRA.Common;
using KITRA.Localize;
using KITRA.Network;
using KITRA.Network.Api;
using VemraUtil.Scene;
using RankingEntry = KITRA.Network.Response.Ranking.List.RankingList;

/// <summary>The friendship with a ranked player, and the button that asks for it or accepts it.</summary>
public sealed class FriendObj : UIBase
{
    public Modal.Button buttonRequest = null!;
    public Node goIconFriend = null!;
    public Node goRequestDone = null!;

    RankingEntry shown = null!;

    public void Init(RankingEntry ranking)
    {
        shown = ranking;
        buttonRequest.OnTap(() => SceneManager.StartCoroutineByInstance(SendFriendRequest(ranking)));
        SetFriendStatus((FriendStatus)ranking.friend_status);
    }

    void SetFriendStatus(FriendStatus status)
    {
        SetActive(buttonRequest, status is FriendStatus.None or FriendStatus.ReceiveRequest);
        goRequestDone.Active = status == FriendStatus.SendRequest;
        goIconFriend.Active = status == FriendStatus.Friend;
    }

    // The row may be showing another player by the time the answer comes.
    IEnumerator SendFriendRequest(RankingEntry ranking)
    {
        var isAccepting = ranking.friend_status == (int)FriendStatus.ReceiveRequest;
        var accept = new UserAddFriend { post_data = { friend_id = ranking.player_id } };
        var request = new UserRequestFriend { post_data = { friend_id = ranking.player_id } };
        Base api = isAccepting ? accept : request;
        yield return EventCalls.Send(api, QueueType.Less);
        if (api.Status != Status.Success)
            yield break;
        // Both calls number their results alike.
        var result = isAccepting
            ? accept.response_data.friend_add_result.result
            : request.response_data.friend_request_result.result;
        switch ((Network.FriendRequestResult)result)
        {
            case Network.FriendRequestResult.Success:
                ranking.friend_status = (int)(isAccepting ? FriendStatus.Friend : FriendStatus.SendRequest);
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
