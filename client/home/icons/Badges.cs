namespace KITRA.SceneHome.UI.MenuIcon;

/// <summary>A badge with a count up to "99+", or with "!"; hidden at 0.</summary>
public sealed class BadgeNumIcon : UIBase
{
    const int badgeNumRimit = 99;
    const float badgeNumBGExtendWidth = 55;

    public required Picture badgeNumBGImage;
    public required Text badgeNumLabel,
        badgeNumPlusLabel;

    int badgeNum;
    float? badgeNumBGInitWidth;
    bool isDrawNumber = true;

    public int BadgeNum => badgeNum;

    public int SetBadgeNum
    {
        set
        {
            if (value == badgeNum)
                return;
            badgeNum = value;
            Draw();
        }
    }

    public bool IsDrawNumber
    {
        get => isDrawNumber;
        set
        {
            isDrawNumber = value;
            Draw();
        }
    }

    protected override void OnCreate() => Draw();

    void Draw()
    {
        var isOver = isDrawNumber && badgeNum > badgeNumRimit;
        var ground = badgeNumBGImage.Node;
        badgeNumBGInitWidth ??= ground.Width;
        ground.Size = ground.Size with { X = isOver ? badgeNumBGExtendWidth : badgeNumBGInitWidth.Value };
        badgeNumBGImage.Node.Active = badgeNum > 0;
        badgeNumLabel.Node.Active = badgeNum > 0;
        badgeNumPlusLabel.Node.Active = isOver;
        badgeNumLabel.Value = isDrawNumber ? Math.Min(badgeNumRimit, badgeNum).ToString() : "!";
    }
}

/// <summary>The phone icon's second badge, for what friends have sent.</summary>
public sealed class BadgeNumFriendIcon : UIBase
{
    public const int BadgeNumMax = 99;

    public required Node rectBadgeFriend;
    public required Text textBadgeFriend;

    public int BadgeCount
    {
        get;
        set
        {
            field = value;
            rectBadgeFriend.Active = value > 0;
            textBadgeFriend.Value = Math.Min(BadgeNumMax, value).ToString();
        }
    }

    protected override void OnCreate() => rectBadgeFriend.Active = BadgeCount > 0;
}
