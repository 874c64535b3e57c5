namespace KITRA.Phone.FriendList;

using System.Numerics;
using KITRA.App;
using KITRA.Friend;
using KITRA.Network.Response;
using VemraUtil.Scene;

/// <summary>The player among their friends, by strength, and the AP they give each other.</summary>
public sealed class FriendListViewController : UIBase
{
    /// <summary>Until the first bolt of AP arrives.</summary>
    public const float FlightSeconds = .5f;
    const float BoltDelay = .08f;
    const int MaxBolts = 6;

    public required ScrollView scrollRect;
    public required FriendListItem rowTemplate;
    public required FriendListFooterController footerCtrl;
    public required FriendListHeaderController headerCtrl;
    public required Node deleteDialogTemplate,
        boltTemplate;

    /// <summary>In place of friends: how one gets some.</summary>
    public required Node noFriends;
    public required Modal.Button findButton;

    PooledRows<FriendListItem>? rows;
    bool bUpdatedView;
    DateTime fetchedAt;

    /// <summary>Leads to the page on which friends are found.</summary>
    public Action? OnFind { get; set; }

    /// <summary>On the phone's tab.</summary>
    public FriendNumBadge? TabBadge { get; set; }

    static Friend? Friends => ResponseCache.UserGetFriendList?.friend;

    protected override void OnEnable()
    {
        if (FriendListSetting.UpdateFriend)
            SceneManager.StartCoroutineByInstance(ReUpdateView());
        StartRoutine(Utility.EnterPage(() => bUpdatedView));
    }

    /// <summary>On a new day AP can be sent again, from a list that was left open too.</summary>
    protected override void OnFrame()
    {
        if (bUpdatedView && GameDay.HasTurnedSince(fetchedAt))
            SceneManager.StartCoroutineByInstance(ReUpdateView());
    }

    public IEnumerator Prepare()
    {
        headerCtrl.Init();
        footerCtrl.Init(UpdateView, ShowReceived);
        findButton.SetButtonListener(() => OnFind?.Invoke(), false);
        return ReUpdateView();
    }

    /// <summary>Fetches the list and shows it; after a refusal the last one stays until the page is shown again.</summary>
    IEnumerator ReUpdateView()
    {
        bUpdatedView = false;
        FriendListSetting.UpdateFriend = false;
        fetchedAt = GameTimer.Now;
        yield return FriendApiManager.UserGetFriendList(
            static call => FriendListSetting.UpdateFriend |= call.Status != Status.Success,
            false
        );
        bUpdatedView = true;
        if (this.Exists())
            UpdateView(Friends);
    }

    void UpdateView(Friend? friend)
    {
        // Later look-ups, such as the player's own rank, read the stored list.
        if (friend != null)
            ResponseCache.UserGetFriendList?.friend = friend;
        var isAlone = friend?.GetFriendsWithoutMe() is [];
        rows ??= new(scrollRect, rowTemplate);
        rows.Show(isAlone ? [] : [.. (friend?.list ?? []).OfType<Friend.List>().OrderBy(user => user.sort_no)], (row, user) =>
            row.Init(user, ResponseCache.UserGetFriendList?.target_access, Delete, userId => SendAp(userId, row))
        );
        noFriends.Active = isAlone;
        FriendListSetting.UpdateHeaderFriendNum(friend);
        footerCtrl.UpdateFooterButtons(friend);
        TabBadge?.FriendCount = friend?.can_get_ap ?? 0;
    }

    void Delete(int friendId) => FriendListSetting.DeleteCtrl.Delete(friendId, deleteDialogTemplate, UpdateView);

    void SendAp(int userId, FriendListItem row) => FriendListSetting.SendApCtrl.SendAp(userId, friend =>
        {
            if (friend.HasSentTo([userId]))
                FlyBolts(row.buttonApSend.Node, row.friendListParts.buttonIcon.Node, 1);
            UpdateView(friend);
        });

    void ShowReceived(Friend friend)
    {
        FlyBolts(footerCtrl.buttonApReceive.Node, footerCtrl.apIcon, friend.get_ap - (Friends?.get_ap ?? 0));
        UpdateView(friend);
    }

    void FlyBolts(Node? from, Node? to, int count)
    {
        if (from == null || to == null)
            return;
        Vector2 PlaceOf(Node node) => Node.ToLocal(node.ToWorld(node.Rect.Centre)) - Node.Rect.Centre;
        for (var i = 0; i < Math.Min(count, MaxBolts) && Instantiate(boltTemplate, Node) is { } bolt; i++)
        {
            bolt.Active = true;
            bolt.AnchoredPosition = PlaceOf(from);
            Tween.Move(bolt, PlaceOf(to), FlightSeconds, Curve.Names["inOut"], i * BoltDelay).OnFinished(bolt.Destroy);
        }
    }
}
