/*
 * Shows a tab's missions as a row of selectors above the orders of the current one. Init prepares
 * the selectors, and CreateView fills title, prize, rows and badges from the list that the base
 * class holds. Tapping a selector runs Select, which stores the mission id, rebuilds the list and
 * marks the selector. Subclasses decide through Choices which missions appear, in what order, and
 * with which caption and picture.
 */
namespace KITRA.SceneMission;

using KITRA.Network.Response;

/// <summary>A list of orders under a row of selectors, one for each mission of the tab.</summary>
public abstract class MissionSelectScreenBase : MissionScreenUIBase
{
    public required MissionSelectItemUI selectorPrefab;
    public required MissionListItemUIBase panelPrefab;
    public required Text missionTitleText,
        prizeText;

    /// <summary>What the mission gives once all its orders are finished.</summary>
    public required MissionRewardItemUI prize;

    /// <summary>
    /// Selectors are reused and not removed: after five choices, a refill with three hides the last
    /// two.
    /// </summary>
    readonly List<MissionSelectItemUI> missionSelectTab = [];

    public override void Init(
        MissionDataController missionData,
        int tabId,
        int missionId,
        Action? tabBadgeAct,
        Action? returnHomeAct
    )
    {
        base.Init(missionData, tabId, missionId, tabBadgeAct, returnHomeAct);
        SetSelectTab();
    }

    public override void CreateView()
    {
        base.CreateView();
        // With no mission to show, title, prize, rows and badges stay as they are.
        if (missionDataList == null)
            return;
        missionTitleText.Value = missionDataList.master_mission!.mission_title;
        ShowPrize(missionDataList.master_mission);
        FillRows(panelPrefab, missionDataList.missionDatas);
        // The claim-all offer gets the orders of all the tab's missions, not just those in the
        // visible list.
        OfferClaimAll(missionData.ListsOf(missionData.GetTab(tab_id)).SelectMany(list => list.missionDatas));
        EndListAboveClaimAll();
        tabBadgeAct?.Invoke();
        TabBadge();
    }

    void ShowPrize(MasterMission.Tab.Mission mission)
    {
        // The prize disappears only when all orders are received; one that is finished but still
        // unclaimed keeps it visible.
        var hasPrize = (mission.card_id > 0 || mission.collection_id > 0) && !missionDataList!.missionList!.IsComplete();
        prize.Node.Active = hasPrize;
        prizeText.Node.Active = hasPrize;
        if (!hasPrize)
            return;
        // A card takes precedence over a collection when a mission names both.
        if (mission.card_id > 0)
            prize.SetCard(mission.card_id, mission.card_type, mission.card_lv);
        else
            prize.SetCollection(mission.collection_id);
        // NameOf takes a claim result, so the prize is wrapped in one to get its name, though
        // nothing has been claimed here.
        MissionResult.List reward = new()
        {
            collection_id = mission.collection_id,
            card_result = new() { card_id = mission.card_id, card_type = mission.card_type },
        };
        prizeText.Value = LocalizeManager.Format("MISSION_PRIZE_FOR_ALL", SceneMission.NameOf(reward) ?? "");
    }

    /// <summary>The missions that get a selector, with its caption and picture.</summary>
    protected abstract IEnumerable<(MasterMission.Tab.Mission Mission, string Title, string Icon)> Choices(
        IEnumerable<MasterMission.Tab.Mission> missions
    );

    protected override void OnEnable()
    {
        base.OnEnable();
        StartRoutine(TabOn());
    }

    void SetSelectTab()
    {
        // ListsOf leaves out missions without master data or rows, so they get no selector. The
        // list is made once because it is counted and indexed below.
        var choices = Choices(missionData.ListsOf(missionData.GetTab(tab_id)).Select(list => list.master_mission!)).ToList();
        // New selectors are added under the prefab's own parent.
        while (missionSelectTab.Count < choices.Count)
            missionSelectTab.Add(Instantiate(selectorPrefab, selectorPrefab.Node.Parent)!);
        foreach (var (index, selector) in missionSelectTab.Index())
        {
            selector.Node.Active = index < choices.Count;
            if (index < choices.Count)
                selector.Init(choices[index].Mission, Select, choices[index].Title, choices[index].Icon);
        }
        // Marks and badges look up each selector's mission_Id, so they must follow the Init calls
        // above.
        TabActive();
        TabBadge();
    }

    void Select(int missionId)
    {
        mission_id = missionId;
        BeginList();
        RaiseRows();
        TabActive();
    }

    /// <summary>
    /// The argument is true for the selector of the current mission and false for the rest.
    /// </summary>
    void TabActive() => missionSelectTab.ForEach(selector => selector.NotSelect(selector.mission_Id == getMissionId));

    IEnumerator TabOn()
    {
        // The toggles join their group when they are shown.
        yield return null;
        missionSelectTab.Find(selector => selector.mission_Id == getMissionId)?.isOn = true;
    }

    void TabBadge()
    {
        // IsClaimable excludes orders whose claim is still unanswered, so the badge falls as soon
        // as a claim is registered and this runs again. A mission that is not found counts 0.
        foreach (var selector in missionSelectTab)
            selector.TabBadge(
                missionData.GetMissionListByMissionID(selector.mission_Id)?.missionDatas.Count(order => order.IsClaimable) ?? 0
            );
    }
}

/// <summary>The long-run missions.</summary>
public sealed class MissionScreenToContinuousUI : MissionSelectScreenBase
{
    /// <summary>
    /// Keeps the order in which the missions arrive.
    /// </summary>
    protected override IEnumerable<(MasterMission.Tab.Mission Mission, string Title, string Icon)> Choices(
        IEnumerable<MasterMission.Tab.Mission> missions
    ) => missions.Select(mission => (mission, mission.mission_title, MissionPictures.Icon(mission.mission_code)));
}

/// <summary>One mission for each of the seven.</summary>
public sealed class MissionScreenToCharaUI : MissionSelectScreenBase
{
    /// <summary>
    /// Sorted by character id and captioned with the character's name, not the mission title;
    /// without master data the caption is empty.
    /// </summary>
    protected override IEnumerable<(MasterMission.Tab.Mission Mission, string Title, string Icon)> Choices(
        IEnumerable<MasterMission.Tab.Mission> missions
    ) =>
        from mission in missions
        let id = mission.character_id
        orderby id
        select (mission, ResponseCache.MetaGetData?.GetCharacterFromId(id)?.title ?? "", MissionPictures.Face(id));
}
