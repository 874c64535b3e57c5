namespace KITRA.Network;

using System.Diagnostics;
using System.Text;
using Hub = KITRA.Util.Ad.Event.Manager;

public partial class NetworkManager
{
    /// <summary>Seconds without progress that end a try.</summary>
    internal static float TimeoutSec = 300;

    /// <summary>The same for the first try of an ordinary call.</summary>
    internal static float TimeoutSecFirst = 60;

    static string Url(Api.Base api) => (api.IsCdn ? ServerConfig.CdnApiUrl : ServerConfig.ApiUrl) + api.ApiPath + api.GetQuery();

    /// <summary>One try. The entry leaves its queue when the call has ended; else the loop sends it again.</summary>
    IEnumerator Request(List<ApiQueue> queue, ApiQueue q, int index)
    {
        var api = q.api;
        var name = $"{q.api.ApiPath}{q.id}";
        var isPost = api.RequestMethod == "POST";
        var answer = new AnswerReader(api);
        using var request = new WebRequest(api.RequestMethod, Url(api))
        {
            Body = isPost ? q.Build : null,
            Handler = answer,
            IsCall = true,
        };
        q.postJson = "";
        request.Send();
        api.SendOrder = ++sendCount;
        api.ChangesAtSend = changeCount;
        var stoodStillAtSend = Clock.RealTime - Clock.UnscaledTime;

        var timeout = TimeoutSec;
        if (q.bFirstRequest && !api.ApiPath.Contains("meta") && !api.ApiPath.Contains("cdn"))
        {
            q.bFirstRequest = false;
            timeout = TimeoutSecFirst;
        }
        var time = 0f;
        var progress = 0f;
        var isTold = false;
        while (!request.IsDone && time < timeout && !api.IsNeedCancel)
        {
            TellStart();
            time += Clock.UnscaledDelta;
            if (request.Progress != progress)
            {
                progress = request.Progress;
                time = 0;
            }
            yield return null;
        }
        TellStart();

        if (api.IsNeedCancel || isPost && q.postJson == "" && request.IsDone)
        {
            if (!api.IsNeedCancel)
                Hub.CrashlyticsLogException(
                    new InvalidOperationException($"[NetworkManager.CreatePostThread] Error {name} {request.Error}")
                );
            Drop(queue, q);
            yield break;
        }
        if (!request.IsDone)
        {
            request.Dispose(); // a late answer must not meet the next try
            Report($"[NetworkManager.Request] Timeout api={name}");
            yield return RequestError(queue, q, Status.Timeout, 0);
            yield break;
        }
        if (request.IsNetworkError || request.IsHttpError)
        {
            Report($"[NetworkManager.Request] Error api={name} request.error={request.Error} responseCode={request.Status}");
            yield return RequestError(queue, q, Status.NetworkError, request.Status, request.Unreached);
            yield break;
        }
        if (answer.Failure != null)
            Hub.CrashlyticsLogException(
                new InvalidDataException($"[NetworkManager.CreateResponseThread] Error {name}", answer.Failure)
            );
        AddNetworkLog(
            $"{name} time request={answer.RequestTime}ms. response={answer.ReadTime}ms."
                + (api.IsCdn ? $" len={answer.Data.Length} url={request.Url}" : "")
        );
        // A damaged answer leaves an empty one, whose status is 0.
        api.TakeResponse(answer.Response);
        api.RawDatas = answer.Data;
        api.SecondsStoodStill = Clock.RealTime - Clock.UnscaledTime - stoodStillAtSend;
        yield return HandleStatus(queue, q, request.Status);

        // A crash during the call must show what was sent. The worker builds that first.
        void TellStart()
        {
            if (isTold || isPost && q.postJson == "")
                return;
            isTold = true;
            var post = WithoutSecrets(q.postJson);
            Hub.CrashlyticsLog($"[NetworkManager.Request] Start api={name}\npost={post}");
            Hub.CrashlyticsSetCustomKey($"Last POST [{index}]", post);
        }
    }

    static void Report(string text)
    {
        Hub.CrashlyticsLog(text);
        AddNetworkLog(text);
    }

    public sealed partial class ApiQueue
    {
        /// <summary>Runs on a worker.</summary>
        internal byte[] Build()
        {
            postJson = "";
            var json = api.PostToJson();
            var body = Crypt.TripleDES.Encrypt(ApiTripleDesKey, json);
            postJson = json;
            return body;
        }
    }

    /// <summary>Deciphers and reads an answer; what it made is taken over on the main thread.</summary>
    internal static Api.ApiResponseBase Read(Api.Base api, byte[] data) =>
        api.ReadResponse(Encoding.UTF8.GetString(Crypt.TripleDES.Decrypt(ApiTripleDesKey, data)));

    /// <summary>Reads the answer on the worker that received it.</summary>
    sealed class AnswerReader(Api.Base api) : DownloadHandler
    {
        readonly MemoryStream received = new();
        readonly Stopwatch watch = Stopwatch.StartNew();

        public byte[] Data { get; private set; } = [];
        public Api.ApiResponseBase? Response { get; private set; }
        public Exception? Failure { get; private set; }
        public long RequestTime { get; private set; }
        public long ReadTime { get; private set; }

        public override bool Receive(byte[] data, int length)
        {
            received.Write(data, 0, length);
            return true;
        }

        public override void Complete()
        {
            RequestTime = watch.ElapsedMilliseconds;
            Data = received.ToArray();
            try
            {
                Response = Read(api, Data);
            }
            catch (Exception e)
            {
                Failure = e;
            }
            ReadTime = watch.ElapsedMilliseconds - RequestTime;
        }
    }
}
