namespace KITRA.SceneRevaziZivaz;

using System.Collections;
using KITRA.Network.Api;

/// <summary>What the app of past events asks of the server. None looks at the outcome: the answers are in their stores.</summary>
public static partial class RevaziZivazApiManager
{
    /// <summary>The player was told that these can run again.</summary>
    public static IEnumerator viewRevival(int[] eventId)
    {
        yield return new EventViewRevival
        {
            post_data = { event_list = [.. eventId.Select(id => new EventViewRevival.EventList { id = id })] },
        }.Send(false);
    }
}
