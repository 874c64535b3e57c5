namespace KITRA.ScenePost.UI;

using KITRA.Common.Tab;

/// <summary>A tab of the post box with its badge.</summary>
public sealed class ToggleMenu : UIBase
{
    const int EnableBadgePlusCount = 99;
    const float BadgeWidth = 32,
        BadgeWidthWithPlus = 60;

    public required TabToggle tabToggle;
    public required Node badgeNumObj;
    public required Text textBadgeNum,
        textBadgePlus;
    bool bNumber;

    public bool Interactable
    {
        set => tabToggle.IsInteractable = value;
    }

    /// <summary>Does not run the change action.</summary>
    public bool IsOn
    {
        set => tabToggle.SetOn(value, true);
    }

    public int BadgeNum
    {
        get;
        set
        {
            field = value;
            UpdateBadgeNum();
        }
    }

    /// <param name="bNumber">Without it the badge is a bare mark.</param>
    public void Initialize(string title, Action<bool> onChange, bool bNumber)
    {
        this.bNumber = bNumber;
        tabToggle.OnToggleChange = onChange;
        SetText(tabToggle.textTabName, title);
        if (!bNumber)
            badgeNumObj.Scale = new(.8f);
    }

    void UpdateBadgeNum()
    {
        badgeNumObj.Active = BadgeNum > 0;
        if (!bNumber)
            return;
        textBadgeNum.Value = $"{Math.Min(BadgeNum, EnableBadgePlusCount)}";
        var hasPlus = BadgeNum > EnableBadgePlusCount;
        textBadgePlus.Node.Active = hasPlus;
        badgeNumObj.Width = hasPlus ? BadgeWidthWithPlus : BadgeWidth;
    }
}
