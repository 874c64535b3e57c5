namespace KITRA.SceneMission;

using KITRA.Common;
using KITRA.Tutorial;

/// <summary>The bar of tabs, and beside it the screen of the chosen one.</summary>
public sealed partial class MissionUI : UIBase
{
    public required MissionTabUI missionDailyTab,
        missionContinuousTab,
        missionCharaTab,
        missionLimitedTimeTab,
        eventTabPrefab;
    public required ToggleGroup toggleGroup;

    /// <summary>The screens, by mission_type less one.</summary>
    public List<MissionScreenUIBase> missionListUIs = [];
    public required MissionScreenUILimitedUI timeMission;
    public required ScrollView scroll;
    public required Node arrowTop,
        arrowBottom,
        badgeAbove,
        badgeBelow;

    readonly List<MissionTabUI> tabUIs = [];
    MissionDataController missionData = new();
    Action? returnHomeAct;
    int nowTabId;

    public IEnumerator Init(MissionDataController missionData, Action returnHomeAct, int missionId)
    {
        this.missionData = missionData;
        this.returnHomeAct = returnHomeAct;
        MissionTabCreate();
        Node.RemoveParticlesInChilren();
        if (missionId == SceneMission.Option.WithReward)
            missionId = MissionWithReward();
        var wanted = tabUIs.Find(tab => tab.tabData.mission.Any(mission => mission.mission_id == missionId));
        if ((wanted ?? tabUIs.FirstOrDefault()) is not { } first)
            yield break;
        yield return TexPreLoad(first);
        Select(first, wanted == null ? 0 : missionId);
        StartRoutine(ScrollTo(first));
        StartRoutine(PreloadOtherTabs());
    }

    /// <summary>0 if none has one that the player can reach.</summary>
    int MissionWithReward() =>
        tabUIs
            .SelectMany(tab => missionData.GetOrder(tab.tabData, 0, true))
            .FirstOrDefault(order => order.IsClaimable)
            ?.mission_id
        ?? 0;

    void MissionTabCreate()
    {
        var skipsEvents = MissionRecords.IsSkipEventTabs;
        foreach (var entry in missionData.missionTab)
        {
            var master = ResponseCache.MetaGetData?.GetMissionTab(entry.mission_tab_id);
            var tab = master?.Kind() switch
            {
                MissionTabType.Beginner => Instantiate(eventTabPrefab, toggleGroup.Node),
                MissionTabType.Event when !skipsEvents => Instantiate(eventTabPrefab, toggleGroup.Node),
                MissionTabType.Daily => missionDailyTab,
                MissionTabType.Chain => missionContinuousTab,
                MissionTabType.Chara => missionCharaTab,
                _ => null,
            };
            if (tab == null)
                continue;
            tab.Init(master!, () => MissionListView(entry.mission_tab_id), entry, missionData.ListsOf(master).Count());
            Add(tab);
        }
        if (missionData.baseTab?.time_limit is { Length: > 0 })
        {
            missionLimitedTimeTab.Init(ViewLimited);
            // It stands above the events, so that it needs no scrolling.
            Add(missionLimitedTimeTab, tabUIs.FindLastIndex(tab => tab.tabData.Kind() != MissionTabType.Event) + 1);
        }
        // A beginner's tab stands on top, wherever the server lists it.
        foreach (var (index, tab) in tabUIs.OrderBy(tab => tab.tabData.Kind() != MissionTabType.Beginner).Index())
        {
            tab.Node.SetLast();
            ListEntrance.Show(tab.Node, index);
        }
        TabBadge();

        void Add(MissionTabUI tab, int? index = null) => tabUIs.Insert(index ?? tabUIs.Count, tab);
    }

    void Select(MissionTabUI tab, int missionId = 0)
    {
        tab.isOn = true;
        if (tab.isLimitedTime)
            ViewLimited();
        else
            MissionListViewByMissionID(tab.tabData.id, missionId);
    }

    public void TabBadge()
    {
        foreach (var tab in tabUIs)
        {
            tab.SetUserTabData(missionData.GetUserTab(tab.tabData.id));
            tab.TabBadge(
                !tab.isLimitedTime ? missionData.GetOrder(tab.tabData, 0, true).Count(row => row.IsClaimable)
                : missionData.baseMission is { time_limit_able: 1 } ? 1
                : 0
            );
        }
    }

    /// <summary>Rebuilds the shown screen and drops tabs that have lost their missions.</summary>
    public void Reload()
    {
        if (!this.Exists())
            return;
        ShownScreen?.CreateView();
        if (timeMission.Node.Active)
            FillLimited();
        foreach (var tab in tabUIs.FindAll(tab => !tab.isLimitedTime && missionData.GetMissionList(tab.tabData.id, 0) == null))
            DestroyTab(tab.tabData.id);
        TabBadge();
    }

    public void RaiseRows() => ShownScreen?.RaiseRows();

    /// <summary>The rewards of a claim have been seen.</summary>
    public void AfterReward(int missionId)
    {
        if (GetNowMissionId() == missionId)
            ShownScreen?.AfterReward();
    }

    public void DestroyTab(int tabId)
    {
        if (tabUIs.Find(tab => tab.tabData.id == tabId) is not { } gone)
            return;
        tabUIs.Remove(gone);
        gone.Node.Destroy();
        if (nowTabId != tabId || tabUIs.Count == 0)
            return;
        Select(tabUIs[0]);
        scroll.VerticalPosition = 1;
    }

    public IEnumerator MissionTutorial() => TutorialManager.IntroduceOnce(TutorialType.Mission);

    protected override void OnCreate()
    {
        SetButtonListener(arrowTop.Get<Button>(), () => Glide(1));
        SetButtonListener(arrowBottom.Get<Button>(), () => Glide(0));
    }

    protected override void OnFrame() => ScrollCheck();

    /// <summary>An arrow shows while a good part of a tab lies out of view on its side, with a dot if such a tab has news.</summary>
    public void ScrollCheck()
    {
        const float slack = 24;
        var above = scroll.Content!.AnchoredPosition.Y;
        arrowTop.Active = above > slack;
        arrowBottom.Active = scroll.Content.Height - scroll.Node.Height - above > slack;
        var view = scroll.Node.Rect;
        var isNewsAbove = false;
        var isNewsBelow = false;
        foreach (var tab in tabUIs)
        {
            if (!tab.HasBadge)
                continue;
            var middle = scroll.Node.ToLocal(tab.Node.ToWorld(tab.Node.Rect.Centre)).Y;
            isNewsAbove |= middle > view.Top;
            isNewsBelow |= middle < view.Y;
        }
        badgeAbove.Active = isNewsAbove;
        badgeBelow.Active = isNewsBelow;
    }

    void Glide(float to)
    {
        SePlayer.PlaySE(SeId.Select, false);
        var from = scroll.VerticalPosition;
        scroll.StopMovement();
        Tween.Run(scroll.Node, share => scroll.VerticalPosition = float.Lerp(from, to, share), .3f, Curve.Names["out"]);
    }

    IEnumerator ScrollTo(MissionTabUI tab)
    {
        // The bar has its height only after a layout.
        yield return null;
        if (tabUIs.IndexOf(tab) > tabUIs.Count / 2)
            scroll.VerticalPosition = 0;
    }
}
