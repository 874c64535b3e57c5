namespace KITRA.SceneMission;

using Engine;
using KITRA.SceneQuest.UI;
using static MissionDataController;

/// <summary>A tab whose missions are pages that open one after the other.</summary>
public sealed class MissionScreenToPanelUI : MissionPagedScreenBase
{
    public ClipPlayer? bannerAnim;
    public MissionPanelListUI? panelObj;
    public UnitPageUI? pagePrefab;

    readonly List<MissionPanelListUI> missionPanels = [];
    readonly List<UnitPageUI> pages = [];
    int preTabId = -1;

    public override bool isLoadedItem => missionPanels.TrueForAll(panel => panel.isLoadedItem);

    int Page => missionPanels.FindIndex(panel => panel.getMissionId == mission_id);

    protected override void OnCreate()
    {
        base.OnCreate();
        SetButtonListener(rewardDetailsBtn, ViewRewardInfo);
    }

    protected override void OnEnable() => RestPages();

    protected override void ShowOrders()
    {
        var lists = missionData.ListsOf(missionData.GetTab(tab_id)).ToList();
        if (mission_id == 0)
            mission_id = (lists.Find(list => !list.missionList!.IsComplete()) ?? lists[^1]).master_mission!.mission_id;
        FindList();
        if (preTabId != tab_id || lists.Count != missionPanels.Count)
            BuildPages(lists);
        else
            missionPanels.ForEach(panel => panel.CreateView());
        foreach (var (index, dot) in pages.Index())
            dot.SetPageOn = index == Page;
        ShowPageNumber(Page, missionPanels.Count);
        SetActive(rewardDetailsBtn, lists.Exists(list => list.master_mission is { card_id: > 0 } or { collection_id: > 0 }));
    }

    protected override void LockMove() => missionPanels.ForEach(panel => panel.LockMove());

    protected override void Turn(int step)
    {
        if (missionPanels.Count < 2)
            return;
        var leaving = missionPanels[Page];
        var coming = missionPanels[(Page + step + missionPanels.Count) % missionPanels.Count];
        mission_id = coming.getMissionId;
        CreateView();
        Slide(
            leaving.panelAnim!,
            step > 0 ? "Mission_PanelChange_C_L" : "Mission_PanelChange_C_R",
            coming.panelAnim!,
            step > 0 ? "Mission_PanelChange_R_C" : "Mission_PanelChange_L_C"
        );
        bannerAnim?.Play("Mission_PanelBanner_In");
    }

    void BuildPages(List<MissionDataList> lists)
    {
        preTabId = tab_id;
        missionPanels.ForEach(panel => panel.Node.Destroy());
        missionPanels.Clear();
        pages.ForEach(dot => dot.Node.Destroy());
        pages.Clear();
        foreach (var list in lists)
        {
            var panel = Instantiate(panelObj, panelObj!.Node.Parent)!;
            panel.reloadAct = GetAfterReload;
            panel.reCreateAction = ReCreateView;
            panel.nextCheckAct = NextCheck;
            panel.Init(missionData, tab_id, list.master_mission!.mission_id, null, returnHomeAct);
            missionPanels.Add(panel);
            pages.Add(Instantiate(pagePrefab, pagePrefab!.Node.Parent)!);
            SetActive(pages[^1], lists.Count > 1);
        }
        RestPages();
    }

    void RestPages()
    {
        foreach (var (index, panel) in missionPanels.Index())
            Rest(panel.Node, index == Page);
    }

    /// <summary>After a page's last reward the next page comes in.</summary>
    void NextCheck(MissionPanelListUI claimedOn)
    {
        if (
            Node.ActiveInTree
            && claimedOn.getMissionId == mission_id
            && missionDataList?.missionList?.IsComplete() == true
            && Page < missionPanels.Count - 1
        )
            ViewRight();
    }
}
