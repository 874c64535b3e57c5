namespace KITRA.Phone.FriendSearchAdd;

using KITRA.Friend;
using KITRA.Network.Api;
using VemraUtil.Scene;

/// <summary>The page on which friends are found: a search, and the requests of others.</summary>
public sealed class FriendSearchAddController : UIBase
{
    public required FriendSearchUI searchUi;
    public required FriendAwaitingUI awaitingUi;
    public required FriendSearchAddTabUI toggle;
    public required Text textNone;

    bool bUpdatedView;

    /// <summary>On the phone's tab: requests that the player has not looked at.</summary>
    public FriendNumBadge? TabBadge { get; set; }

    protected override void OnEnable() => StartRoutine(Utility.EnterPage(() => bUpdatedView));

    public IEnumerator Prepare()
    {
        toggle.Init(() => ShowPage(isAwaiting: false), () => ShowPage(isAwaiting: true));
        var search = SceneManager.StartCoroutineByInstance(searchUi.Init());
        yield return FriendSearchAddApiManager.AwaitingApprovalList(call =>
        {
            if (this.Exists())
                awaitingUi.Init(call.response_data, toggle.badgeNum, SetActiveAwaitingNone);
        });
        UpdateTabBadge();
        yield return search;
        bUpdatedView = true;
    }

    void SetActiveAwaitingNone(bool active) => textNone.Node.Active = active;

    void ShowPage(bool isAwaiting)
    {
        searchUi.Node.Active = !isAwaiting;
        awaitingUi.Node.Active = isAwaiting;
        awaitingUi.NoneCheck();
        if (!isAwaiting || FriendStatusManager.RequestCount == 0)
            return;
        new UserViewRequestCount().Send(async: false);
        FriendStatusManager.RequestCount = 0;
        UpdateTabBadge();
    }

    void UpdateTabBadge() => TabBadge?.FriendCount = FriendStatusManager.RequestCount;
}
