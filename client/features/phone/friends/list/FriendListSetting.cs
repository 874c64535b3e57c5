namespace KITRA.Phone.FriendList;

using KITRA.Friend;
using KITRA.Network.Response;

/// <summary>What the friend list shares with the other pages and the header while the phone is open.</summary>
public static class FriendListSetting
{
    public static FriendDeleteController DeleteCtrl { get; } = new();
    public static FriendSendApController SendApCtrl { get; } = new();
    public static FriendReceiveApController ReceiveApCtrl { get; } = new();

    /// <summary>The list is fetched again when it is next shown.</summary>
    public static bool UpdateFriend { get; set; }

    /// <summary>Takes the number of friends and their limit.</summary>
    public static Action<int, int>? OnUpdateHeaderFriendNum { get; set; }

    /// <summary>Claiming AP also sends some back.</summary>
    public static bool AutoSend
    {
        get => SaveData.Instance.userData.bAutoSendAp;
        set
        {
            SaveData.Instance.userData.bAutoSendAp = value;
            SaveData.Instance.SaveSoon();
        }
    }

    public static void UpdateHeaderFriendNum(Friend? friend) =>
        OnUpdateHeaderFriendNum?.Invoke(friend?.GetFriendsWithoutMe().Length ?? 0, UserManager.MaxFriend());

    public static void Dispose()
    {
        DeleteCtrl.Dispose();
        SendApCtrl.Dispose();
        ReceiveApCtrl.Dispose();
        UpdateFriend = false;
        OnUpdateHeaderFriendNum = null;
    }
}
