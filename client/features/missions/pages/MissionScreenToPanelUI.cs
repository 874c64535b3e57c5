/*
 * Shows one mission page at a time and slides between them, with a dot for each page when there
 * are several. The shared state is mission_id: Page is derived from it, and a turn changes it
 * before refreshing the view. ShowOrders builds the pages or refreshes them in place, ChangePage
 * runs the slide and the banner swap, and AfterReward moves on from a page whose orders are
 * complete.
 */
namespace KITRA.SceneMission;

using KITRA.SceneQuest.UI;
using static MissionDataController;

/// <summary>A tab whose missions are pages that open one after the other.</summary>
public sealed class MissionScreenToPanelUI : MissionPagedScreenBase
{
    public required ClipPlayer bannerAnim;
    public required MissionPanelListUI panelObj;
    public required UnitPageUI pagePrefab;

    readonly List<MissionPanelListUI> missionPanels = [];
    readonly List<UnitPageUI> pages = [];
    Routine? opening;
    int preTabId = -1;
    bool isTurning;

    /// <summary>
    /// Gives -1 when no page has the current mission, as before the pages are built; RestPages
    /// would then hide them all.
    /// </summary>
    int Page => missionPanels.FindIndex(panel => panel.getMissionId == mission_id);

    protected override void OnCreate()
    {
        base.OnCreate();
        SetButtonListener(rewardDetailsBtn, ViewRewardInfo);
    }

    protected override void OnEnable()
    {
        // A turn that was cut off never reaches the line that clears this, and Turn ignores input
        // while it is true.
        isTurning = false;
        RestPages();
        ShowBanner();
    }

    protected override void ShowOrders()
    {
        var lists = missionData.ListsOf(missionData.GetTab(tab_id)).ToList();
        // With no page chosen, the first unfinished one opens, or the last if all are complete: of
        // complete, open, open it is the second.
        if (mission_id == 0)
            mission_id = (lists.Find(list => !list.missionList!.IsComplete()) ?? lists[^1]).master_mission!.mission_id;
        // CreateView looked the list up with the old mission_id, perhaps 0, so it is looked up
        // again.
        FindList();
        // Pages are kept while the tab and their number stay the same, so a refresh does not
        // destroy one that is still moving or stamping.
        if (preTabId != tab_id || lists.Count != missionPanels.Count)
            BuildPages(lists);
        else
            missionPanels.ForEach(panel => panel.CreateView());
        foreach (var (index, dot) in pages.Index())
            dot.SetPageOn = index == Page;
        ShowPageNumber(Page, missionPanels.Count);
        OfferClaimAll(missionDataList!.missionDatas);
        rewardDetailsBtn.Node.Active = lists.Exists(list => list.master_mission is { card_id: > 0 } or { collection_id: > 0 });
    }

    protected override void LockMove() => missionPanels.ForEach(panel => panel.LockMove());

    protected override void Turn(int step)
    {
        if (missionPanels.Count > 1 && !isTurning)
            StartRoutine(ChangePage(step));
    }

    protected override void SetBannerAndLogo(string missionCode)
    {
        // During a turn the old banner fades out first.
        if (!isTurning)
            base.SetBannerAndLogo(missionCode);
    }

    IEnumerator ChangePage(int step)
    {
        // Both pages are picked before mission_id changes, because Page follows it. Adding the
        // count wraps a step to the left: with three pages, page 0 and step -1 give (0 - 1 + 3) %
        // 3 = 2.
        var leaving = missionPanels[Page];
        var coming = missionPanels[(Page + step + missionPanels.Count) % missionPanels.Count];
        // Must come before CreateView, which would otherwise swap the banner at once.
        isTurning = true;
        mission_id = coming.getMissionId;
        CreateView();
        var outAnim = StartRoutine(PanelOutAnim(leaving, step > 0 ? "Mission_PanelChange_C_L" : "Mission_PanelChange_C_R"));
        SlideIn(coming.panelAnim, step > 0 ? "Mission_PanelChange_R_C" : "Mission_PanelChange_L_C");
        using (new Hold(Off.Taps))
        {
            yield return bannerAnim.Play("Mission_PanelBanner_Out");
            ShowBanner();
            // The old page's clip may outlast the banner's. A new turn before its end could bring
            // that page back while PanelOutAnim still waits to hide it.
            yield return Wait.While(() => outAnim.IsRunning);
        }
        isTurning = false;
    }

    void ShowBanner()
    {
        if (missionDataList?.master_mission is { } master)
            base.SetBannerAndLogo(master.mission_code);
        bannerAnim.Play("Mission_PanelBanner_In");
    }

    static IEnumerator PanelOutAnim(MissionPanelListUI panelUi, string clip)
    {
        panelUi.panelAnim.Play(clip);
        yield return Wait.While(() => panelUi.Exists() && panelUi.panelAnim.IsPlaying);
        SetActive(panelUi, false);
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
            var panel = Instantiate(panelObj, panelObj.Node.Parent)!;
            // Init also fills the page. It gets no badge action, since this screen's own
            // CreateView invokes that.
            panel.Init(missionData, tab_id, list.master_mission!.mission_id, null, returnHomeAct);
            missionPanels.Add(panel);
            pages.Add(Instantiate(pagePrefab, pagePrefab.Node.Parent)!);
            SetActive(pages[^1], lists.Count > 1);
        }
        RestPages();
    }

    void RestPages()
    {
        foreach (var (index, panel) in missionPanels.Index())
            Rest(panel.Node, index == Page);
    }

    public override void AfterReward()
    {
        // Rewards seen while the routine is running do not start a second one.
        if (IsShownAndComplete(missionPanels[Page]) && opening is not { IsRunning: true })
            opening = StartRoutine(OpenEndNextPage(missionPanels[Page]));
    }

    bool IsShownAndComplete(MissionPanelListUI panel) =>
        panel.Exists() && panel.getMissionId == mission_id && missionDataList?.missionList?.IsComplete() == true;

    /// <summary>After a page's last reward a light crosses its picture, and the next page comes in.</summary>
    IEnumerator OpenEndNextPage(MissionPanelListUI finished)
    {
        // After quick claims the page's card may still be to come.
        yield return Wait.While(() => SceneMission.IsPresenting || finished.IsAnim());
        if (finished.Exists())
            finished.shineAnim.Play("Shine");
        yield return Wait.While(finished.IsAnim);
        // Checked again because another page may have been opened during the waits. ViewRight
        // would wrap from the last page to the first, so the last one stays.
        if (IsShownAndComplete(finished) && Page < missionPanels.Count - 1)
            ViewRight();
    }
}
