using System.Collections;
using KITRA.Common.Loading;
using KITRA.Network.Api;

namespace KITRA.Option;

/// <summary>Server calls during which the player has to wait.</summary>
static class CoveredCall
{
    /// <summary>Sends the call behind the loading overlay.</summary>
    public static IEnumerator SendCovered(this Base request)
    {
        LoadingManager.SetSimpleLoading(true);
        yield return request.Send(false);
        LoadingManager.SetSimpleLoading(false);
    }
}
