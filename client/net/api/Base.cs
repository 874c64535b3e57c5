namespace KITRA.Network.Api;

/// <summary>One call to the game server: what it sends, what came back and how it ended.</summary>
public abstract partial class Base
{
    /// <summary>Runs once when the call has ended and its answer is stored.</summary>
    public Action<Base>? OnRequestFinish;

    /// <summary>On a lasting failure the pipeline shows its dialog and sends again instead of ending the call.</summary>
    public bool IsDisplayModalIfFailed = true;

    /// <summary>Maintenance and app update end the call instead of opening their dialogs.</summary>
    public bool IsSkipMaintenanceAndAppUpdate;

    /// <summary>The first failure ends the call.</summary>
    public bool IsNoRetry;

    /// <summary>Refusals that the caller explains itself; for the others the pipeline shows its dialog.</summary>
    public AppStatus[] HandledStatuses = [];

    public Status Status;
    public long HttpResponseCode;
    public bool IsFinished;
    public bool IsNeedCancel;

    /// <summary>The enciphered answer as it came.</summary>
    public byte[]? RawDatas;

    public virtual string ApiPath => "";
    public virtual PostBase? Post => null;
    public virtual ApiResponseBase? Response => null;
    public virtual string RequestMethod => "POST";

    /// <summary>The player pays with what he holds, so a refusal adds that nothing was spent.</summary>
    public virtual bool Spends => false;

    /// <summary>What the player reads after a refusal, by key.</summary>
    public virtual string RefusedText => Spends ? "NETWORK_REFUSED_PAYMENT_TEXT" : "NETWORK_REFUSED_TEXT";

    /// <summary>The call changes nothing on the server. An answer that a change has overtaken is old, and is asked for again.</summary>
    public bool OnlyReads => Protocol.OnlyReads(ApiPath);
    public virtual bool IsCdn => ApiPath.StartsWith("cdn", StringComparison.Ordinal);

    public virtual string PostToJson() => "";

    public virtual void PostFromJson(string json) { }

    public void ResponseFromJson(string json) => TakeResponse(ReadResponse(json));

    public virtual void CacheResponse() { }

    public virtual string GetQuery() => "";

    /// <summary>Runs on a worker, so it changes nothing; the main thread then takes what it made, null for an empty answer.</summary>
    internal abstract ApiResponseBase ReadResponse(string json);
    internal abstract void TakeResponse(ApiResponseBase? response);

    public virtual Operation Send(bool async) => Send(async ? QueueType.Async : QueueType.Sync);

    public virtual Operation Send(QueueType queueType)
    {
        IsFinished = false;
        IsNeedCancel = false;
        NetworkManager.AddQueue(this, queueType);
        return new Operation(this);
    }

    /// <summary>For answers without which nobody can play: after a refusal, and its dialog, the call is sent again.</summary>
    public IEnumerator SendUntilGranted(QueueType queueType)
    {
        yield return Send(queueType);
        while (Status == Status.ApiError)
        {
            yield return Wait.UnscaledSeconds(1);
            yield return Send(queueType);
        }
    }

    public void Cancel() => IsNeedCancel = true;

    internal bool Handles(AppStatus status) => HandledStatuses.Contains(status);

    /// <summary>What a routine waits on until the call has ended. Test the call's <see cref="Status"/> afterwards.</summary>
    /// <remarks>
    /// <c>Success</c>: the answer is stored. <c>ApiError</c>: the server refused and changed nothing; with
    /// <see cref="IsDisplayModalIfFailed"/> the player has been told. <c>None</c>: the call was replaced by a newer one of
    /// its kind, cancelled or dropped, and nobody is called back. Without that flag a failure on the line ends it too.
    /// Unless it succeeded, its records are empty, not null.
    /// </remarks>
    public sealed class Operation(Base? api) : IOperation
    {
        public bool IsDone => api is { IsFinished: true };
        public bool IsFinished => IsDone;
    }
}

/// <summary>A call with its two records; the answer's records store themselves.</summary>
public abstract class Base<TPost, TResponse> : Base
    where TPost : PostBase, new()
    where TResponse : ApiResponseBase, new()
{
    public TPost post_data = new();
    public TResponse response_data = new();

    public override PostBase? Post => post_data;
    public override ApiResponseBase? Response => response_data;

    public override string PostToJson() => Json.Write(post_data);

    public override void PostFromJson(string json) => post_data = Json.Read<TPost>(json);

    public override void CacheResponse() => response_data.CacheRecords();

    internal override ApiResponseBase ReadResponse(string json) => Json.Read<TResponse>(json);

    internal override void TakeResponse(ApiResponseBase? response) => response_data = (TResponse?)response ?? new();
}
