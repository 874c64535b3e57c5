/*
 * Fills one page of a paged mission tab by pairing its fixed slots with the orders of its mission,
 * by position. Init lets the base class look up the mission and call CreateView, then shows the
 * picture; later refreshes call CreateView alone, so the picture stays. The owning screen polls
 * IsAnim to learn when the page has come to rest.
 */
namespace KITRA.SceneMission;

/// <summary>One page: a picture under slots, each of which flips away when its order is claimed.</summary>
public sealed class MissionPanelListUI : MissionScreenUIBase
{
    public required ClipPlayer panelAnim,
        shineAnim;
    public required Node lockObj;
    public required RawPicture picture;
    public List<MissionListItemUIBase> panels = [];

    public override void Init(
        MissionDataController missionData,
        int tabId,
        int missionId,
        Action? tabBadgeAct,
        Action? returnHomeAct
    )
    {
        base.Init(missionData, tabId, missionId, tabBadgeAct, returnHomeAct);
        MissionPictures.Show(picture, MissionPictures.Page(missionDataList!.master_mission!.mission_code));
    }

    public override void CreateView()
    {
        base.CreateView();
        if (missionDataList?.master_mission is not { } master)
            return;
        var isLocked = missionData.GetTab(tab_id)!.IsLockedPage(master.mission_id, missionData.GetEntry);
        lockObj.Active = isLocked;
        SetActive(RootObj, !isLocked);
        foreach (var (index, slot) in panels.Index())
        {
            // With five slots and three orders, slots 3 and 4 get null and are hidden; an order
            // beyond the last slot is not shown.
            var order = missionDataList.missionDatas.ElementAtOrDefault(index);
            SetActive(slot, order != null);
            if (order == null)
                continue;
            slot.SetColor(master.order_color, master.clear_order_color);
            slot.Init(order, returnHomeAct, EventMissionType.None);
        }
    }

    /// <summary>
    /// A destroyed or hidden page counts as at rest, so a routine that waits for it does not hang.
    /// </summary>
    public bool IsAnim() =>
        this.Exists() && Node.ActiveInTree && (panels.Exists(slot => slot.isAnim) || shineAnim is { IsPlaying: true });

    public void LockMove() => panels.ForEach(slot => slot.LockMove());

    // Hiding stops the clip midway, which would leave the light visible.
    protected override void OnDisable() => shineAnim.Node.Need<Group>().Alpha = 0;
}
