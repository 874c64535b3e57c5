namespace KITRA.Network;

using KITRA.Network.Api;
using Hub = KITRA.Util.Ad.Event.Manager;

public partial class NetworkManager
{
    const int RetryCountMax = 10,
        ReadAgainCountMax = 2;

    /// <summary>Decides by the server's status: end, ask the player and send again, or start over.</summary>
    IEnumerator HandleStatus(List<ApiQueue> queue, ApiQueue q, long code)
    {
        var api = q.api;
        var answer = api.Response!;
        var status = (AppStatus)answer.api_status.api_status;
        Hub.CrashlyticsLog($"[NetworkManager.Request] Finish api={api.ApiPath}{q.id} api_status={(int)status}");
        if (api.IsCdn)
        {
            End(queue, q, status == AppStatus.Success ? Status.Success : Status.ApiError, code);
            yield break;
        }
        ServerSettingManager.SetStoreUrl(answer.store_url);
        isServerOlder = answer.version_id < Protocol.Version;
        switch (status)
        {
            case AppStatus.Success when IsOvertaken(api) && q.readAgainCount < ReadAgainCountMax:
                q.readAgainCount++;
                // With the old number the server would repeat its first answer.
                api.Post?.request_counter = ++requestCount;
                break;
            case AppStatus.Success or AppStatus.MetaMismatch:
                if (!api.OnlyReads && answer.HasRecords)
                    changeCount++;
                if (answer is UserLogin.ResponseData login)
                {
                    currentPlayerId = login.login.id;
                    currentSessionId = login.session.id;
                }
                End(queue, q, Status.Success, code);
                break;
            case 0:
                yield return RequestError(queue, q, Status.ZeroStatus, code);
                break;
            case AppStatus.Retry:
                LogStatus();
                yield return OpenModal("NETWORK_00023", "NETWORK_00024", "NETWORK_00025");
                break;
            case AppStatus.Maintenance when !api.IsSkipMaintenanceAndAppUpdate:
                yield return OpenMaintenanceModal();
                break;
            case AppStatus.AppUpdate when !api.IsSkipMaintenanceAndAppUpdate:
                yield return OpenAppUpdateModal();
                break;
            case AppStatus.Reboot or AppStatus.SessionExpired or AppStatus.RequestDuplicate:
                LogStatus();
                yield return OpenModal("NETWORK_00005", "NETWORK_00006", "NETWORK_00007");
                StartOver();
                break;
            case AppStatus.BanTarget:
                LogStatus();
                yield return OpenModal("NETWORK_00026", "NETWORK_00027", "NETWORK_00028");
                StartOver();
                break;
            case AppStatus.Ignore or AppStatus.ShopRefresh when api.IsDisplayModalIfFailed && !api.Handles(status):
                yield return OpenModal("NETWORK_REFUSED_TITLE", api.RefusedText, "NETWORK_REFUSED_BUTTON");
                End(queue, q, Status.ApiError, code);
                break;
            default:
                End(queue, q, Status.ApiError, code);
                break;
        }

        void LogStatus() =>
            Hub.CrashlyticsLogException(
                new InvalidOperationException($"[NetworkManager.Request] api={api.ApiPath} status={(int)status}")
            );
    }

    /// <summary>Sends a failed call again up to ten times if that may help, then asks the player or ends it.</summary>
    IEnumerator RequestError(
        List<ApiQueue> queue,
        ApiQueue q,
        Status error,
        long responseCode,
        Unreached unreached = Unreached.No
    )
    {
        RevertLogs(q);
        if (!q.api.IsNoRetry && unreached is Unreached.Untrusted or Unreached.Silent)
            q.retryCount = RetryCountMax;
        var isLast = q.retryCount >= RetryCountMax;
        if (!isLast && !q.api.IsNoRetry)
        {
            q.retryCount++;
            yield return Wait.UnscaledSeconds(1);
            yield break;
        }
        Hub.CrashlyticsLogException(
            new InvalidOperationException(
                $"[NetworkManager.RequestError] api={q.api.ApiPath} error={error} responseCode={responseCode}"
            )
        );
        if (!isLast || !q.api.IsDisplayModalIfFailed)
        {
            End(queue, q, error, responseCode);
            yield break;
        }
        if (error == Status.Timeout)
            yield return OpenModal("NETWORK_00014", "NETWORK_00015", "NETWORK_00016");
        else
            yield return OpenModal("NETWORK_00017", ReasonOf(q.api, unreached), "NETWORK_00019", AddressOf(q.api));
        q.retryCount = 0;
    }

    /// <summary>The game's own server has no address that the player could have got wrong.</summary>
    static string ReasonOf(Api.Base api, Unreached unreached) =>
        unreached switch
        {
            _ when Platform.Account.Server == "" => "NETWORK_00018",
            Unreached.UnknownName => "NETWORK_UNKNOWN_NAME",
            Unreached.Refused or Unreached.Silent => "NETWORK_NO_SERVER",
            Unreached.Untrusted => "NETWORK_UNTRUSTED",
            _ when api is SystemGetUrl => "NETWORK_OTHER_SERVER",
            _ => "NETWORK_00018",
        };

    static string AddressOf(Api.Base api) => new Uri(Url(api)).GetLeftPart(UriPartial.Authority);
}
