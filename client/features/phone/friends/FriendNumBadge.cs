namespace KITRA.Friend;

/// <summary>A count on a tab or a button; hidden at 0.</summary>
public sealed class FriendNumBadge : UIBase
{
    public required Text textNum;
    public int BadgeVisibleMax = 99;

    public int FriendCount
    {
        get;
        set
        {
            field = value;
            UpdateBadgeCount();
        }
    }

    void UpdateBadgeCount()
    {
        textNum.Value = $"{Math.Clamp(FriendCount, 0, BadgeVisibleMax)}";
        SetActive(Node, FriendCount > 0);
    }
}
