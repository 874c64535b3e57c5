namespace KITRA.SceneMission;

using KITRA.App;
using KITRA.Common;
using KITRA.Modal;
using KITRA.Network.Api;
using KITRA.Network.Response;

// A claimed row is stamped lightly at once; the server's answer brings the rewards and the ink.
public sealed partial class SceneMission
{
    const int TimeOver = 2;

    /// <summary>A claim is showing a dialog; the next one waits.</summary>
    static bool isResultWait;

    /// <summary>The claims whose rewards are being shown or wait for their turn.</summary>
    static readonly HashSet<object> presentations = [];

    public static bool IsPresenting => presentations.Count > 0;

    /// <summary>Claims the orders on a singleton, so that it outlives the screen that asked.</summary>
    public static void Claim(params int[] orderId) => ToastCommonManager.StartCoroutineByInstance(GetMissionReward(orderId));

    public static IEnumerator GetMissionReward(int[] orderId)
    {
        if (orderId.Length == 0 || Array.Exists(orderId, MissionApiManager.loadingOrderId.Contains))
            yield break;
        if (IsTooLate(orderId[0]))
        {
            yield return ShowTimeOver(orderId[0]);
            yield break;
        }
        var app = Instance;
        bool IsInFront() => isActive && app.Exists();

        SePlayer.PlaySE(SeId.DecideSmall, false);
        var claim = MissionApiManager.GetReward(orderId);
        if (IsInFront())
            app!.ShowList();
        yield return claim;
        var answer = claim.Result<MissionAnswer>();
        // Before the stamps, which hide the tiles that the rewards fly from.
        if (IsInFront() && answer != null)
            app!.SendRewards(orderId, answer);
        if (IsInFront())
            app!.ShowList();
        if (answer == null)
            yield break;
        SendEvent(orderId, answer.Result);
        var missionId = GetMissionIdFromOrderIds(orderId);
        if (GetMissionList(orderId[0], out var entry, out _) && entry.IsComplete())
        {
            EventIconManager.GetIconData((int)EventIconType.Mission, missionId)?.IsCompleteMission = true;
            if (IsInFront() && entry.order.Length > 1)
                SePlayer.PlaySE(SeId.MissionsDone, false);
        }
        if (answer.Result.is_ok == TimeOver && IsInFront())
            ToastCommonManager.StartCoroutineByInstance(ShowTimeOver(orderId[0]));

        presentations.Add(answer);
        try
        {
            yield return Present(answer, IsInFront);
        }
        finally
        {
            presentations.Remove(answer);
        }
        if (IsInFront())
            app!.missionUI.AfterReward(missionId);
    }

    /// <summary>Its mission's rewards have expired, or it is an order of yesterday.</summary>
    static bool IsTooLate(int orderId) =>
        GetMissionList(orderId, out var entry, out _)
        && (
            entry.IsRewardClosed()
            || (
                ResponseCache.MetaGetData?.GetMission(entry.mission_id)?.Kind() == MissionType.Daily
                && ResponseCache.InfoGetMissionList!.server_time.LoginBaseTime <= GameTimer.Now
            )
        );

    /// <summary>Shows the missions as they are now: claimed ones, those that a claim has finished elsewhere, and next steps.</summary>
    void ShowList()
    {
        MissionData.SetFromCache();
        missionUI.Reload();
    }

    /// <summary>Says that the time to claim has passed, then fetches the list and shows it afresh.</summary>
    static IEnumerator ShowTimeOver(int orderId)
    {
        var isPosted = GetMissionList(orderId, out var entry, out _) && entry.IsRewardClosed();
        SePlayer.PlaySE(SeId.DecideSmall, false);
        var dialog = ModalManager.Open1Button(
            Size.S,
            "",
            LocalizeManager.Get(isPosted ? "MISSION_POSTED_MODAL_MESSAGE" : "MISSION_TIMEOVER_MODAL_MESSAGE"),
            LocalizeManager.Get("MISSION_TIMEOVER_MODAL_OK_BUTTON"),
            null
        );
        yield return Wait.While(() => dialog.Exists());
        if (!isActive)
            yield break;
        yield return MissionApiManager.ListGet();
        if (isActive && Instance is { } app)
            app.ShowNewList();
    }

    void ShowNewList()
    {
        // Rows are sorted by their first status, which would still be the old list's.
        MissionData.Reset();
        MissionData.SetFromCache(isReset: true);
        missionUI.Reload();
        missionUI.RaiseRows();
    }

    /// <summary>Lets the rewards fly to their counters; those with an entrance of their own come later.</summary>
    void SendRewards(int[] orderId, MissionAnswer answer)
    {
        var tiles = missionUI.Node.GetAll<MissionRewardItemUI>(hidden: false).FindAll(tile => orderId.Contains(tile.OrderId));
        List<Node> TilesOf(Predicate<MissionRewardItemUI> isWanted)
        {
            var same = tiles.FindAll(isWanted);
            // What lies in a list that is not shown starts from the claimed rows that are.
            return (same.Count > 0 ? same : tiles).ConvertAll(tile => tile.Node);
        }
        if (answer.Result.reward_rp > 0)
            RewardFlight.SendExp(answer.Result.reward_rp, answer.Before, answer.After, TilesOf(tile => tile.IsExp));
        var rewards = (answer.Result.list ?? []).Where(reward => !HasEntrance(reward)).ToList();
        foreach (var kind in rewards.Where(reward => reward.item_id > 0).GroupBy(reward => reward.item_id))
            RewardFlight.Send(kind.Key, kind.Sum(reward => reward.get_count), TilesOf(tile => tile.ItemId == kind.Key));
        foreach (var reward in rewards.Where(reward => reward.item_id < 1))
            TilesOf(tile => tile.CollectionId == reward.collection_id).Take(1).ToList().ForEach(RewardFlight.Send);
    }

    static bool HasEntrance(MissionResult.List reward) => reward.card_result.card_id > 0 || reward.is_last == 1;

    static IEnumerator Present(MissionAnswer answer, Func<bool> isInFront)
    {
        var entrances = (answer.Result.list ?? []).Where(HasEntrance).ToList();
        var isLevelUp = answer.After?.level > answer.Before?.level;
        if (!isLevelUp && entrances.Count == 0)
            yield break;
        yield return RewardFlight.Finish();
        yield return Wait.While(() => isResultWait);
        isResultWait = true;
        try
        {
            if (isLevelUp && ModalPlayerLvUp.CreatePlayerLvUp(answer.Before) is { } levelUp)
            {
                levelUp.Init(answer.Before, answer.After, null);
                yield return Wait.While(() => levelUp.Exists() && isInFront());
            }
            foreach (var reward in entrances.TakeWhile(_ => isInFront()))
                yield return MissionCardGetModal.Open(reward);
            if (entrances.Count > 0 && isInFront())
                new InfoGetMissionTabList().Send(QueueType.Less);
        }
        finally
        {
            isResultWait = false;
        }
    }
}
