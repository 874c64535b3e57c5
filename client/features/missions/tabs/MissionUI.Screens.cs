namespace KITRA.SceneMission;

using KITRA.Common.Loading;
using VemraUtil;

// Loading and showing the screen of a tab.
public sealed partial class MissionUI
{
    Routine? coScreenLoad;
    bool ownsOverlay;

    MissionScreenUIBase? ShownScreen => missionListUIs.Find(screen => screen.Node.Active);

    public int GetNowMissionId() => ShownScreen?.getMissionId ?? 0;

    public void MissionListView(int tabId) => MissionListViewByMissionID(tabId, 0);

    /// <summary>With mission 0 the tab shows the one it showed last.</summary>
    public void MissionListViewByMissionID(int tabId, int missionID)
    {
        MissionApiManager.InfoViewMission(missionData.GetUserTab(tabId));
        Show(tabId, LoadScreen(tabId, missionID));
    }

    public void ViewLimited() => Show(MissionTabUI.LimitedTimeId, LoadLimited());

    /// <summary>After another app: shows the tab again once its list has come, scrolled to where it was.</summary>
    public void Resume()
    {
        if (tabUIs.Find(tab => tab.tabData.id == nowTabId) is not { } current)
            return;
        var screen = ShownScreen;
        var rows = screen?.rowScroll?.Content;
        var place = rows?.AnchoredPosition ?? default;
        var seen = rows != null ? screen?.FirstOpen() : null;
        Select(current);
        if (rows != null)
            StartRoutine(ScrollBack(coScreenLoad));

        IEnumerator ScrollBack(Routine? load)
        {
            yield return Wait.While(() => load is { IsRunning: true });
            rows.AnchoredPosition = place;
            if (seen is { } open)
                screen!.Follow(open);
        }
    }

    public void ReloadEventType(int eventType)
    {
        if (ShownScreen is { } screen && screen.missionDataList?.master_mission?.event_mission_type == eventType)
            screen.CreateView();
        TabBadge();
    }

    protected override void OnDisable() => HideOverlay();

    void Show(int tabId, IEnumerator load)
    {
        nowTabId = tabId;
        tabUIs.ForEach(tab => tab.NotSelect(tab.tabData.id == tabId));
        ShownScreen?.SaveMissionId();
        SetActive(ShownScreen, false);
        timeMission.Node.Active = false;
        coScreenLoad?.Stop();
        coScreenLoad = StartRoutine(load);
    }

    IEnumerator LoadScreen(int tabId, int missionId)
    {
        yield return WaitBehindOverlay(() => missionData.IsFetching);
        if (
            missionData.GetMissionList(tabId, missionId)?.master_mission is { } master
            && missionListUIs.ElementAtOrDefault(master.mission_type - 1) is { } screen
        )
        {
            screen.Init(missionData, tabId, missionId, TabBadge, returnHomeAct);
            screen.Node.Active = true;
        }
        HideOverlay();
        TabBadge();
    }

    IEnumerator LoadLimited()
    {
        yield return WaitBehindOverlay(() => missionData.IsFetching);
        HideOverlay();
        if (missionData.baseMission == null)
            yield break;
        timeMission.Node.Active = true;
        FillLimited();
    }

    void FillLimited()
    {
        if (missionData.baseMission is { } record)
            timeMission.InIt(record, TabBadge, missionData.baseTab?.time_limit);
    }

    /// <summary>Loads the pictures of the tab's missions; one that fails counts as ended.</summary>
    IEnumerator TexPreLoad(MissionTabUI tab)
    {
        var open = 0;
        foreach (var path in tab.tabData.mission.SelectMany(MissionPictures.NeededBy).Distinct())
        {
            open++;
            GeneralImageManager.Load(path, _ => open--, GeneralImageManager.LoadType.LoadOrDownload, "", false, null);
        }
        yield return Wait.While(() => open > 0);
    }

    /// <summary>While the player looks at the first tab, so that each of the others stands complete at the tap.</summary>
    IEnumerator PreloadOtherTabs()
    {
        foreach (var tab in tabUIs.ToArray())
            yield return TexPreLoad(tab);
    }

    IEnumerator WaitBehindOverlay(Func<bool> isWaiting)
    {
        while (isWaiting())
        {
            if (!LoadingManager.IsViewSimple)
            {
                ownsOverlay = true;
                LoadingManager.SetSimpleLoading(true, false, false, false);
            }
            yield return null;
        }
    }

    void HideOverlay()
    {
        if (ownsOverlay && !MissionApiManager.IsClaiming && LoadingManager.IsExistInstance)
            LoadingManager.SetSimpleLoading(false);
        ownsOverlay = false;
    }
}
