namespace KITRA.SceneMission;

using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Network.Api;
using KITRA.Network.Response;

/// <summary>The server calls of the missions app, and the claims that are under way.</summary>
public static partial class MissionApiManager
{
    /// <summary>The orders whose claims have not been answered yet.</summary>
    public static readonly List<int> loadingOrderId = [];
    public static bool IsClaiming => loadingOrderId.Count > 0;

    public static void Reset() => loadingOrderId.Clear();

    /// <summary>Fills the model from the cache and fetches the list in the background, then <paramref name="didGetList"/> runs.</summary>
    public static IEnumerator GetMissionData(MissionDataController missionData, Action? didGetList)
    {
        yield return Wait.While(NetworkManager.ExistQueue<InfoReceiveMission>);
        yield return new InfoGetMissionTabList().Send(QueueType.Less);
        yield return Wait.While(NetworkManager.ExistQueue<InfoGetMissionTabList>);
        missionData.SetTab(ResponseCache.InfoGetMissionTabList?.mission_tab);
        Refill(missionData);
        missionData.IsFetching = true;
        ToastCommonManager.StartCoroutineByInstance(FetchList(missionData, didGetList));
    }

    static IEnumerator FetchList(MissionDataController missionData, Action? didGetList)
    {
        try
        {
            yield return new InfoGetMissionList().Send(QueueType.Less);
            // A newer call may have replaced this one; a refused one leaves the cached list.
            yield return Wait.While(NetworkManager.ExistQueue<InfoGetMissionList>);
            Refill(missionData);
            didGetList?.Invoke();
        }
        finally
        {
            missionData.IsFetching = false;
        }
    }

    static void Refill(MissionDataController missionData)
    {
        if (ResponseCache.InfoGetMissionList == null)
            return;
        missionData.Reset();
        missionData.SetFromCache();
    }

    /// <summary>Fetches the whole list behind the loading overlay.</summary>
    public static IEnumerator ListGet()
    {
        ShowOverlay(true, true);
        yield return Wait.While(() =>
            NetworkManager.ExistQueue<InfoReceiveMission>() || NetworkManager.ExistQueue<InfoReceiveMissionTimeLimit>()
        );
        yield return new InfoGetMissionList().Send(QueueType.Sync);
        ShowOverlay(false, true);
    }

    /// <summary>Claims the orders. The outcome is a <see cref="MissionAnswer"/>, or nothing after a refusal.</summary>
    public static IEnumerator GetReward(int[] order_id)
    {
        loadingOrderId.AddRange(order_id);
        ShowOverlay(true, false);
        return SendClaim(order_id);
    }

    static IEnumerator SendClaim(int[] ids)
    {
        // One claim after the other, so that each knows the player as the one before has left him.
        yield return Wait.While(() => loadingOrderId.IndexOf(ids[0]) > 0);
        var before = UserManager.GetCurrentUser();
        var api = new InfoReceiveMission();
        api.post_data.mission = [.. ids.Select(id => new InfoReceiveMissionRequest.Mission { mission_order_id = id })];
        yield return api.Send(QueueType.Sync);
        // Ignore a claim that was sent before a return to the title.
        if (loadingOrderId.RemoveAll(ids.Contains) == 0)
            yield break;
        if (!IsClaiming)
            ShowOverlay(false, false);
        if (api.Status != Status.Success)
            yield break;
        StoreEntries(api.response_data.mission);
        yield return new Outcome(new MissionAnswer(api.response_data.mission_result, before, UserManager.GetCurrentUser()));
    }

    /// <summary>Stores all missions of the answer: a claim may finish orders elsewhere, for example by a level that it brings.</summary>
    static void StoreEntries(Mission answer)
    {
        var cached = ResponseCache.InfoGetMissionList?.mission.list ?? [];
        foreach (var fresh in answer.list ?? [])
        {
            var index = Array.FindIndex(cached, entry => entry.mission_id == fresh.mission_id);
            if (index >= 0)
                cached[index] = fresh;
        }
    }

    public static void InfoViewMission(MissionTab.List? tabData)
    {
        if (tabData is not { is_new: not 0 })
            return;
        new InfoViewMission { post_data = { mission_tab_id = tabData.mission_tab_id } }.Send(QueueType.Sync);
        tabData.is_new = 0;
    }

    public static InfoReceiveMissionTimeLimit InfoReceiveMissionTimeLimit()
    {
        var api = new InfoReceiveMissionTimeLimit();
        api.Send(QueueType.Sync);
        return api;
    }

    static void ShowOverlay(bool visible, bool blocksTaps)
    {
        if (!LoadingManager.IsScreenCapVisible)
            LoadingManager.SetSimpleLoading(visible, false, blocksTaps, false);
    }
}

/// <summary>What a claim has brought, and the player before and after it.</summary>
public sealed record MissionAnswer(MissionResult Result, User.List? Before, User.List? After);
