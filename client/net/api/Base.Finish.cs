namespace KITRA.Network.Api;

public abstract partial class Base
{
    const double StaleTimeSeconds = 2;

    /// <summary>How long the game stood still, as when minimised, while the call was under way.</summary>
    internal double SecondsStoodStill { get; set; }

    /// <summary>Counts up with each try that goes out, over all queues.</summary>
    internal int SendOrder { get; set; }

    /// <summary>How many changes had been answered when this call went out.</summary>
    internal int ChangesAtSend { get; set; }

    /// <summary>Ends the call: the answer is stored, its header applied, then whoever waits goes on, even if a store failed.</summary>
    public virtual void OnFinish(Status status, long responseCode)
    {
        Status = status;
        HttpResponseCode = responseCode;
        IsFinished = true;
        try
        {
            if (status == Status.Success && Response is { } answer)
                Store(answer);
        }
        finally
        {
            if (IsFinished)
                OnRequestFinish?.Invoke(this);
        }
    }

    void Store(ApiResponseBase answer)
    {
        CacheResponse();
        ResponseCache.Set(this);
        ApplyHeader(answer);
        // The synchronisation waits for its own calls: they must not wait for it.
        if (!answer.api_status.Is(AppStatus.MetaMismatch) || ApiPath.StartsWith("meta/", StringComparison.Ordinal))
            return;
        IsFinished = false;
        MetaDataManager.StartUpdate(UpdateMeta(answer.cdn_version));
    }

    /// <summary>Ends a call that will never be answered; nothing is stored and nobody called back.</summary>
    internal virtual void Drop()
    {
        Status = Status.None;
        IsFinished = true;
    }

    void ApplyHeader(ApiResponseBase answer)
    {
        AssetPathManager.SetVersion(answer.api_asset_version, answer.api_asset_valid != 0);
        answer.player.Cache();
        if (answer.server_time.base_time != "" && NetworkManager.TakesTimeFrom(this))
        {
            // An answer that has lain unread would set the clock back by the time that the game was away, and give that time's AP twice.
            if (SecondsStoodStill < StaleTimeSeconds || App.GameTimer.ServerBaseTime == DateTime.MaxValue)
            {
                App.GameTimer.SettingServerBaseTime(answer.server_time.base_time);
                answer.server_time.Cache();
            }
        }
        if (answer.local_push.list is { Length: > 0 })
            answer.local_push.Cache();
        answer.call_collection.Cache();
        if (answer.talks.version > 0)
            answer.talks.Cache();
        NoticeToastManager.ReceiveData(answer.notice_toast);
        CustomDataManager.Set(answer.custom);
        ServerConfig.SetVersion(answer.cdn_version);
    }

    /// <summary>The caller goes on only with the master data that the answer was made for.</summary>
    IEnumerator UpdateMeta(string version)
    {
        yield return Wait.While(() => MetaDataManager.IsLoadNow);
        if (MetaDataManager.CdnVersion != version)
            yield return MetaDataManager.Load(true, version);
        IsFinished = true;
        OnRequestFinish?.Invoke(this);
    }
}
