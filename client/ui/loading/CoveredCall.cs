namespace KITRA.Common.Loading;

using KITRA.Network.Api;

/// <summary>Server calls for which the player has to wait.</summary>
public static class CoveredCall
{
    /// <summary>Sends the call and waits for its answer behind the loading overlay.</summary>
    public static IEnumerator SendCovered(this Base call, QueueType queue = QueueType.Sync)
    {
        LoadingManager.SetSimpleLoading(true);
        try
        {
            yield return call.Send(queue);
        }
        finally
        {
            LoadingManager.SetSimpleLoading(false);
        }
    }
}
