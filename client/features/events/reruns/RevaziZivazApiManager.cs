namespace KITRA.SceneRevaziZivaz;

using KITRA.Common.Loading;
using KITRA.Network.Api;
using KITRA.Network.Response;

/// <summary>What the app of past events asks of the server.</summary>
public static class RevaziZivazApiManager
{
    /// <summary>The last list that came; the screen changes its entries in place.</summary>
    public static RevivalEvent.List[] Entries => ResponseCache.EventGetRevivalList?.revival_event.list ?? [];

    public static IEnumerator RevivalList()
    {
        yield return new EventGetRevivalList().Send(false);
    }

    /// <summary>Calls back only with a detail that has come.</summary>
    public static IEnumerator RevivaDetail(int eventId, Action<RevivalDetail> endAct)
    {
        var api = new EventGetRevivalDetail { post_data = { event_id = eventId } };
        // The picture of the screen before stays until the whole app is ready.
        yield return LoadingManager.IsScreenCapVisible ? api.Send(QueueType.Sync) : api.SendCovered();
        if (api.Status == Status.Success)
            endAct(api.response_data.revival_detail);
    }

    /// <summary>Pays with that item, 0 for the free opening. Only after success is the entry marked as running.</summary>
    public static IEnumerator RevivalStart(RevivalEvent.List entry, int itemId, Action onStarted)
    {
        var api = new EventStartRevivalEvent { post_data = { event_id = entry.event_id, item_id = itemId } };
        yield return api.SendCovered();
        if (api.Status != Status.Success)
            yield break;
        entry.close_datetime = api.response_data.revival_detail.close_datetime;
        entry.is_revival = 1;
        entry.is_free = 0;
        onStarted();
    }

    /// <summary>The player has seen these in the app.</summary>
    public static IEnumerator EventSelectRevival(int[] eventId)
    {
        yield return new EventSelectRevival
        {
            post_data = { event_list = [.. eventId.Select(id => new EventSelectRevivalRequest.EventList { id = id })] },
        }.Send(false);
    }
}
