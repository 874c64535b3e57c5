namespace KITRA.Phone.FriendSearchAdd;

using System.Collections;
using Engine;
using KITRA.Common.Tab;
using KITRA.Friend;
using KITRA.Network.Api;
using KITRA.Network.Response;
using VemraUtil.Scene;

/// <summary>The page on which friends are found: a search, and the requests of others.</summary>
public sealed class FriendSearchAddController : UIBase
{
    const int AwaitingTab = 1;

    public FriendSearchUI searchUi = null!;
    public FriendAwaitingUI awaitingUi = null!;
    public TabViewController? tabs;
    public FriendNumBadge? awaitingBadge;

    bool bUpdatedView;

    /// <summary>On the phone's tab: requests that the player has not looked at.</summary>
    public FriendNumBadge? TabBadge { get; set; }

    protected override void OnEnable() => StartRoutine(Utility.EnterPage(() => bUpdatedView));

    public IEnumerator Prepare()
    {
        tabs?.OnSelect = ShowTab;
        var search = SceneManager.StartCoroutineByInstance(searchUi.Init());
        yield return FriendSearchAddApiManager.AwaitingApprovalList(call =>
        {
            if (this.Exists())
                awaitingUi.Init(call.response_data, count => awaitingBadge?.FriendCount = count);
        });
        UpdateTabBadge();
        yield return search;
        bUpdatedView = true;
    }

    void ShowTab(int index)
    {
        SetActive(searchUi, index != AwaitingTab);
        SetActive(awaitingUi, index == AwaitingTab);
        if (index != AwaitingTab || FriendStatus.RequestCount == 0)
            return;
        new UserViewRequestCount().Send(async: false);
        FriendStatus.RequestCount = 0;
        UpdateTabBadge();
    }

    void UpdateTabBadge() => TabBadge?.FriendCount = FriendStatus.RequestCount;
}
