namespace KITRA.Data;

using KITRA.App;
using KITRA.Network.Response;
using Hub = KITRA.Util.Ad.Event.Manager;

/// <summary>Every player row received, and which of them is the player's own.</summary>
public static class UserManager
{
    static readonly EntryList<User.List> users = new(x => x.id);

    public static void Clear() => users.Clear();

    public static User.List? GetCurrentUser() => ResponseCache.UserLogin?.login is { } login ? Get(login.id) : null;

    public static User.List? Get(int player_id) => users.Get(player_id);

    public static void Set(User? user)
    {
        if (user?.list == null)
            return;
        foreach (var row in user.list)
            if (row != null && GetCurrentUser() is { } me && me.id == row.id && row.level > me.level)
                Hub.PlayerLevelUP(me.level, row.level);
        users.PutAll(user.list);
        if (GetCurrentUser() is { } current)
            DressupSetManager.HomeSettingCharaID = current.set_character_id;
    }

    public static bool IsVipUser() => GetCurrentUser()?.is_vip == 1;

    public static string GetVipExpiresDateTimeString() => GetCurrentUser()?.vip_expires_datetime ?? "";

    public static bool TryGetVipExpiresDateTime(out DateTime time)
    {
        var text = GetVipExpiresDateTimeString();
        time = text == "" ? DateTime.MinValue : text.ToDateTime();
        return text != "";
    }

    public static bool IsOverVipExpiredDateTime() => TryGetVipExpiresDateTime(out var time) && GameTimer.Now >= time;

    public static bool IsSubscriptionStateCancel() => GetCurrentUser()?.is_cancel == 1;

    public static int MaxFriend() => GetCurrentUser()?.max_friend ?? 0;

    public static int MaxGetFriendAp() => GetCurrentUser()?.max_friend_ap ?? 0;

    public static string FriendCode() => GetCurrentUser()?.friend_code ?? "";

    public static bool IsTermOfService() => GetCurrentUser() is { is_term_view: not 0 };

    public static bool IsPrivacyPolicy() => GetCurrentUser() is { is_privacy_policy_view: not 0 };

    public static bool IsNeedTermView() => !(IsTermOfService() && IsPrivacyPolicy());
}
