namespace KITRA.Friend;

using Engine;

/// <summary>A count on a tab or a button; hidden at 0.</summary>
public sealed class FriendNumBadge : UIBase
{
    public Text? textNum;
    public int BadgeVisibleMax = 99;

    public int FriendCount
    {
        get;
        set
        {
            field = value;
            SetText(textNum, $"{Math.Clamp(value, 0, BadgeVisibleMax)}");
            SetActive(Node, value > 0);
        }
    }
}
