namespace KITRA.SceneMission;

using KITRA.Common.Tab;
using KITRA.Network.Response;

/// <summary>A toggle with a count: the base of tabs and of mission selectors.</summary>
public abstract class MissionToggleUI : UIBase
{
    const int MaxBadge = 99;

    public required TabToggle toggle;
    public required Text badgeText;
    public required Node badgeObj,
        badgePlusObj;

    /// <summary>Setting it does not run the toggle's action.</summary>
    public bool isOn
    {
        get => toggle.IsOn;
        set => toggle.SetOn(value, false);
    }

    /// <summary>The one that is shown does not answer to taps.</summary>
    public void NotSelect(bool isNotSelect) => toggle.IsInteractable = !isNotSelect;

    public virtual void TabBadge(int num)
    {
        badgeObj.Active = num > 0;
        badgeText.Value = Math.Min(num, MaxBadge).ToString();
        badgePlusObj.Active = num > MaxBadge;
    }

    protected void OnSelected(Action action) =>
        toggle.OnToggleChange = isSelected =>
        {
            if (isSelected)
                action();
        };
}

/// <summary>One tab of the bar.</summary>
public sealed class MissionTabUI : MissionToggleUI
{
    public const int LimitedTimeId = -999;

    public required Text nameText;
    public required Picture sign;
    public required Sprite beginnerSign;
    public required Node newBadgeObj;

    public MasterMission.Tab tabData { get; private set; } = new();
    public MissionTab.List? tabData_user { get; private set; }
    public bool HasBadge => badgeObj.Active || newBadgeObj.Active;
    public bool isLimitedTime => tabData.id == LimitedTimeId;

    public void Init(MasterMission.Tab tabData, Action tabAction, MissionTab.List userTabData, int missionNum)
    {
        this.tabData = tabData;
        tabData_user = userTabData;
        Node.Name = $"Tab{tabData.id}";
        OnSelected(tabAction);
        if (tabData.Kind() == MissionTabType.Beginner)
            sign.Sprite = beginnerSign;
        nameText.Value = tabData.Kind() switch
        {
            MissionTabType.Daily => LocalizeManager.Get("MISSION_TAB_TYPE2"),
            MissionTabType.Chain => LocalizeManager.Get("MISSION_TAB_TYPE3"),
            MissionTabType.Chara => LocalizeManager.Get("MISSION_TAB_TYPE4", missionNum != 1),
            _ => tabData.title,
        };
    }

    /// <summary>Makes it the tab of the tea break.</summary>
    public void Init(Action tabAction)
    {
        tabData = new() { id = LimitedTimeId };
        OnSelected(tabAction);
        nameText.Value = LocalizeManager.Get("MISSION_LIMIT_BTM_TITLE");
    }

    public void SetUserTabData(MissionTab.List? userTabData) => tabData_user = userTabData;

    public override void TabBadge(int num)
    {
        base.TabBadge(num);
        newBadgeObj.Active = num == 0 && tabData_user is { is_new: 1 };
    }
}
