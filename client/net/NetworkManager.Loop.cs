namespace KITRA.Network;

using System.Text.RegularExpressions;
using KITRA.App;
using Hub = KITRA.Util.Ad.Event.Manager;

public partial class NetworkManager
{
    public void StartLoop()
    {
        for (var i = 0; i < QueueCount; i++)
            loops[i] = StartRoutine(Loop(i));
    }

    IEnumerator Loop(int index)
    {
        var queue = queueList[index];
        var mine = generation;
        // StartLoop stores this routine in loops[index] only after its first step.
        yield return null;
        while (true)
        {
            while (queue.Count == 0)
            {
                loops[index]!.Hold();
                yield return null;
            }
            var q = queue[0];
            if (q.api.IsNeedCancel)
            {
                Drop(queue, q);
                continue;
            }
            Hub.CrashlyticsSetCustomKey($"Last API [{index}]", q.api.ApiPath);
            if (!Internet.IsReachable(Url(q.api)))
            {
                if (q.api.IsDisplayModalIfFailed)
                    yield return OpenModal("NETWORK_00020", "NETWORK_00021", "NETWORK_00022");
                else
                    End(queue, q, Status.NetworkNoReachable, 0);
                yield return null;
                continue;
            }
            FillHeader(q);
            q.IsSending = true;
            yield return Request(queue, q, index);
            // A reset out of this very step has already put another loop in this one's place.
            if (mine != generation)
                yield break;
            q.IsSending = false;
            if (!q.HasEnded && !queue.Contains(q))
                Drop(queue, q);
            Hub.CrashlyticsSetCustomKey($"Last API [{index}]", "");
            Hub.CrashlyticsSetCustomKey($"Last POST [{index}]", "");
        }
    }

    void FillHeader(ApiQueue q)
    {
        q.id = ++id;
        if (q.api.Post is not { } header)
            return;
        header.player_id = currentPlayerId;
        header.session_id = currentSessionId;
        header.check_sum = "";
        header.version_id = Settings.ApiVersion;
        header.app_version = Settings.VersionCode;
        header.cdn_version = MetaDataManager.CdnVersion;
        if (q.api.RequestMethod == "POST" && currentPlayerId != 0)
            SetLogText(q);
    }

    /// <summary>Ends a call. A store or callback that fails must not end the loop, or all later calls would hang.</summary>
    static void End(List<ApiQueue> queue, ApiQueue q, Status status, long responseCode)
    {
        q.HasEnded = true;
        try
        {
            q.api.OnFinish(status, responseCode);
        }
        catch (Exception e)
        {
            Hub.CrashlyticsLogException(
                new InvalidOperationException($"[NetworkManager.Request] The end of {q.api.ApiPath} failed.", e)
            );
            q.api.IsFinished = true;
        }
        queue.Remove(q);
    }

    const string SecretKeys =
        "session_id|password|takeover_code|auth_code|authorization_code|term_id|android_id|device_uuid|device_token"
        + "|receipt|signature|signature_items|purchase_items|purchase_token|original_json|transaction_id|log_text"
        + "|name|birthday|introduction|word"; // what players write about themselves, or have checked before

    [GeneratedRegex($"""("(?:{SecretKeys})":)"(?:[^"\\]|\\.)*[\"]""")]
    private static partial Regex Secrets();

    /// <summary>A request as reports may show it.</summary>
    internal static string WithoutSecrets(string json) => Secrets().Replace(json, "$1\"\"");
}
