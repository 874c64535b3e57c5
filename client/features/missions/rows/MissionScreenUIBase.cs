namespace KITRA.SceneMission;

using System.Numerics;
using KITRA.Common;
using KITRA.Common.Effect;
using static MissionDataController;

/// <summary>A screen that shows the missions of one tab. It is filled while hidden.</summary>
public abstract class MissionScreenUIBase : UIBase
{
    /// <summary>Rows that are claimed together get their stamps so far apart.</summary>
    const float StampStepSeconds = .08f;

    const float ClaimAllHeight = 76;

    public Node? RootObj,
        effectRootObj,
        rewardModalPrefab;
    public ScrollView? rowScroll;
    public Button? receiveAllBtn;

    /// <summary>Particle templates, by effect_type less one.</summary>
    public List<Node> effectPrefab = [];

    protected readonly List<MissionListItemUIBase> rows = [];
    protected readonly Dictionary<int, int> saveMissionId = [];
    protected MissionDataController missionData = new();
    protected Action? tabBadgeAct,
        returnHomeAct;
    protected int mission_id;

    Node? particle;

    public MissionDataList? missionDataList { get; private set; }
    public int tab_id { get; private set; }

    public int getMissionId => missionDataList?.master_mission?.mission_id ?? 0;
    public bool isDataHave => missionDataList is { missionDatas.Count: > 0 };

    public virtual void Init(
        MissionDataController missionData,
        int tabId,
        int missionId,
        Action? tabBadgeAct,
        Action? returnHomeAct
    )
    {
        this.missionData = missionData;
        this.tabBadgeAct = tabBadgeAct;
        this.returnHomeAct = returnHomeAct;
        tab_id = tabId;
        mission_id = missionId != 0 ? missionId : saveMissionId.GetValueOrDefault(tabId);
        BeginList();
    }

    public virtual void CreateView() => FindList();

    /// <summary>The rewards of a claim on the shown mission have been seen.</summary>
    public virtual void AfterReward() => StartRoutine(ShowOpenRows());

    public void SaveMissionId()
    {
        if (isDataHave)
            saveMissionId[tab_id] = getMissionId;
    }

    public void ViewRewardInfo() =>
        OpenCardList()?.Init([.. missionData.ListsOf(missionData.GetTab(tab_id)).Select(list => list.master_mission!)]);

    public void ViewPanelRewardInfo()
    {
        if (missionDataList?.master_mission is { } master)
            OpenCardList()?.Init(master.order, master.mission_title);
    }

    public void SetEffect(int effectType, string texName)
    {
        particle?.Destroy();
        particle = SaveData.Instance.userData.IsEffect
            ? Instantiate(effectPrefab.ElementAtOrDefault(effectType - 1), effectRootObj)
            : null;
        SetActive(particle, true);
        EffectLoader.LoadTexture(particle?.Get<Particles>(), texName);
    }

    protected override void OnEnable() => RaiseRows();

    /// <summary>Offers to claim all that waits among these, once there are several.</summary>
    /// <param name="reached">Orders that the claim itself finishes.</param>
    protected void OfferClaimAll(IEnumerable<MissionData> orders, IEnumerable<MissionData>? reached = null)
    {
        int[] waiting = [.. orders.Where(order => order.IsClaimable).Union(reached ?? []).Select(order => order.OrderId)];
        SetActive(receiveAllBtn, waiting.Length > 1);
        SetButtonListener(receiveAllBtn, () => SceneMission.Claim(waiting));
    }

    /// <summary>A list that takes all the height leaves room for the button while that is shown.</summary>
    protected void EndListAboveClaimAll()
    {
        var list = rowScroll!.Node;
        list.OffsetMin = list.OffsetMin with { Y = receiveAllBtn is { Node.Active: true } ? ClaimAllHeight : 0 };
    }

    protected void FindList() => missionDataList = missionData.GetMissionList(tab_id, mission_id);

    protected MissionCardListModal? OpenCardList()
    {
        SePlayer.PlaySE(SeId.Select, false);
        return Instantiate(rewardModalPrefab)?.Get<MissionCardListModal>();
    }

    /// <summary>Shows one row for each order, reusing the rows that exist.</summary>
    protected void FillRows(MissionListItemUIBase prefab, IEnumerable<MissionData> orders)
    {
        var count = 0;
        foreach (var order in orders)
        {
            if (count == rows.Count)
                rows.Add(Instantiate(prefab, RootObj)!);
            var row = rows[count++];
            row.StampDelay = rows.Take(count - 1).Count(above => above.isAnim) * StampStepSeconds;
            row.Init(order, returnHomeAct, missionDataList!.master_mission!.event_mission_type);
            row.Node.Active = true;
        }
        foreach (var spare in rows.Skip(count))
            spare.Node.Destroy();
        rows.RemoveRange(count, rows.Count - count);
    }

    public void RaiseRows()
    {
        if (!rowScroll.Exists())
            return;
        foreach (var (index, row) in rows.Index())
            ListEntrance.Show(row.Node, index);
    }

    /// <summary>The first order in view that is not over, and how far below the list's top it lies. Null if none is seen.</summary>
    public (int Order, float Depth)? FirstOpen() =>
        rows.Find(row => row.Status is MissionStatus.InProgress or MissionStatus.Receivable && IsFootInView(row.Node)) is { } seen
            ? (seen.orderId, DepthOf(seen.Node))
            : null;

    /// <summary>Scrolls on as far as the order has moved since, when claimed rows have left their places.</summary>
    public void Follow((int Order, float Depth) seen)
    {
        if (rows.Find(row => row.orderId == seen.Order) is { } row)
            rowScroll!.Content!.AnchoredPosition += new Vector2(0, DepthOf(row.Node) - seen.Depth);
    }

    float DepthOf(Node row)
    {
        var list = rowScroll!.Content!;
        return list.Rect.Top - list.ToLocal(row.ToWorld(row.Rect.Corner)).Y;
    }

    /// <summary>Shows the list from its top, where claimed rows no longer keep the place that they were claimed at.</summary>
    protected void BeginList()
    {
        rowScroll?.StopMovement();
        rowScroll?.Content!.AnchoredPosition = default;
        missionData.GetMissionList(tab_id, mission_id)?.SetData();
        CreateView();
    }

    /// <summary>Once nothing waits to be claimed and only claimed rows are in view, the list glides on to what can still be done.</summary>
    IEnumerator ShowOpenRows()
    {
        yield return RewardFlight.Finish();
        yield return Wait.While(() => rows.Exists(row => row.isAnim));
        if (rowScroll is not { IsDragging: false } || rows.Exists(row => row.Status == MissionStatus.Receivable))
            yield break;
        if (rows.Find(row => row.Status == MissionStatus.InProgress) is not { } open || IsFootInView(open.Node))
            yield break;
        rowScroll.Reveal(rows[^1].Node);
        rowScroll.Reveal(open.Node);
    }

    bool IsFootInView(Node row)
    {
        var view = rowScroll!.Viewport;
        return view.Rect.Contains(view.ToLocal(row.ToWorld(row.Rect.Corner)));
    }
}
