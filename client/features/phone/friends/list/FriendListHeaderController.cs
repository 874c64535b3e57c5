namespace KITRA.Phone.FriendList;

/// <summary>The line above the friend list that says when AP can be sent again.</summary>
public sealed class FriendListHeaderController : UIBase
{
    public required Text textInfo;

    public void Init()
    {
        var dayTurns = ResponseCache.UserLogin?.border_time;
        textInfo.Value = LocalizeManager.Format("FRIENDLIST_HEADER_INFO_2", dayTurns?.border_h ?? 0, dayTurns?.border_m ?? 0);
    }
}
