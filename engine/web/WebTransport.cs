namespace Engine;

using System.Net;
using System.Net.Http.Headers;
using System.Net.Security;
using System.Security.Authentication;

/// <summary>What has come back for one request. The worker fills it, the main thread reads it once the work is published.</summary>
sealed class WebAnswer
{
    public volatile float Progress;
    public int Status;
    public string Reason = "";
    public string? Failure;
    public Unreached Unreached;
    public byte[] Body = [];
    public Dictionary<string, string> Headers = new(StringComparer.OrdinalIgnoreCase);
}

/// <summary>Carries requests over one shared client, six downloads and six calls at a time.</summary>
static class WebTransport
{
    const int PieceSize = 128 * 1024;

    /// <summary>Far more than any answer has. One without end would take all of the computer's memory.</summary>
    const int MostInMemory = 64 << 20;

    static readonly SemaphoreSlim downloadSlots = new(6);
    static readonly SemaphoreSlim callSlots = new(6);

    static readonly HttpClient client = new(
        new SocketsHttpHandler
        {
            UseCookies = false, // a "Cookie" header set by the caller must go out as it stands
            UseProxy = true,
            Proxy = new ProxyExceptLoopback(HttpClient.DefaultProxy),
            PooledConnectionLifetime = TimeSpan.FromMinutes(5),
            // The server may have fallen asleep since: a new connection then fails in time, on an old one nothing is heard for a minute.
            PooledConnectionIdleTimeout = TimeSpan.FromSeconds(5),
            ConnectTimeout = TimeSpan.FromSeconds(15),
            SslOptions = new() { RemoteCertificateValidationCallback = (_, _, _, errors) => IsTrusted(errors) },
        }
    )
    {
        Timeout = Timeout.InfiniteTimeSpan,
    }; // callers count their time-outs in frame time and abort

    public static async Task Exchange(
        string method,
        string url,
        Func<byte[]?> body,
        Dictionary<string, string> headers,
        DownloadHandler? handler,
        WebAnswer answer,
        bool isCall,
        CancellationToken abort
    )
    {
        var slots = isCall ? callSlots : downloadSlots;
        var entered = false;
        try
        {
            await slots.WaitAsync(abort).ConfigureAwait(false);
            entered = true;
            using var request = Build(method, url, body(), headers);
            using var response = await Send(request, abort).ConfigureAwait(false);
            foreach (var (name, values) in response.Headers.Concat(response.Content.Headers))
                answer.Headers[name] = string.Join(", ", values);
            answer.Reason = response.ReasonPhrase ?? "";
            answer.Status = (int)response.StatusCode;
            await Receive(response, answer.Status >= 400 ? null : handler, answer, isCall, abort).ConfigureAwait(false);
        }
        catch (OperationCanceledException)
        {
            answer.Failure = "Aborted";
        }
        catch (Exception e)
        {
            answer.Failure = e.InnerException is AuthenticationException reason ? reason.Message : e.Message;
            answer.Unreached = ReasonOf(e);
        }
        finally
        {
            if (entered)
                slots.Release();
            try
            {
                handler?.Close();
            }
            catch (Exception e)
            {
                answer.Failure ??= e.Message;
            }
        }
    }

    /// <summary>Throws its reason instead of saying no, which would look like any other failure of the handshake.</summary>
    static bool IsTrusted(SslPolicyErrors errors) => errors == SslPolicyErrors.None ? true : throw new UntrustedException(errors);

    sealed class UntrustedException(SslPolicyErrors errors)
        : AuthenticationException($"The certificate is not trusted: {errors}");

    static Unreached ReasonOf(Exception failure) =>
        failure switch
        {
            { InnerException: UntrustedException } => Unreached.Untrusted,
            { InnerException: OperationCanceledException } => Unreached.Silent,
            HttpRequestException { HttpRequestError: HttpRequestError.NameResolutionError } => Unreached.UnknownName,
            HttpRequestException { HttpRequestError: HttpRequestError.ConnectionError } => Unreached.Refused,
            _ => Unreached.No,
        };

    /// <summary>An answer whose body the caller reads as it comes; it disposes it.</summary>
    public static async Task<HttpResponseMessage> Open(
        string method,
        string url,
        Dictionary<string, string> headers,
        CancellationToken abort
    )
    {
        using var request = Build(method, url, null, headers);
        return await Send(request, abort).ConfigureAwait(false);
    }

    static async Task<HttpResponseMessage> Send(HttpRequestMessage request, CancellationToken abort)
    {
        try
        {
            return await client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, abort).ConfigureAwait(false);
        }
        catch (OperationCanceledException late) when (!abort.IsCancellationRequested)
        {
            throw new HttpRequestException(HttpRequestError.ConnectionError, "No connection came about in time.", late);
        }
    }

    static HttpRequestMessage Build(string method, string url, byte[]? body, Dictionary<string, string> headers)
    {
        var request = new HttpRequestMessage(new HttpMethod(method), url);
        if (body != null)
        {
            request.Content = new ByteArrayContent(body);
            request.Content.Headers.ContentType = new MediaTypeHeaderValue("application/octet-stream");
        }
        foreach (var (name, value) in headers)
        {
            if (request.Headers.TryAddWithoutValidation(name, value) || request.Content == null)
                continue;
            request.Content.Headers.Remove(name);
            request.Content.Headers.TryAddWithoutValidation(name, value);
        }
        return request;
    }

    static async Task Receive(
        HttpResponseMessage response,
        DownloadHandler? handler,
        WebAnswer answer,
        bool isCall,
        CancellationToken abort
    )
    {
        var length = response.Content.Headers.ContentLength;
        using var collected = handler == null ? new MemoryStream((int)Math.Clamp(length ?? 0, 0, MostInMemory)) : null;
        using var stream = await response.Content.ReadAsStreamAsync(abort).ConfigureAwait(false);
        var piece = System.Buffers.ArrayPool<byte>.Shared.Rent(PieceSize);
        try
        {
            long received = 0;
            while (true)
            {
                var count = await stream.ReadAsync(piece.AsMemory(0, PieceSize), abort).ConfigureAwait(false);
                if (count == 0)
                    break;
                if (handler != null && !handler.Receive(piece, count))
                    throw new IOException("The download was given up.");
                collected?.Write(piece, 0, count);
                received += count;
                // What takes the answer to a call keeps it in memory, too.
                if ((handler == null || isCall) && received > MostInMemory)
                    throw new IOException("The answer is too large.");
                answer.Progress = length > 0 ? (float)((double)received / length.Value) : received / (received + 1048576f);
            }
        }
        finally
        {
            System.Buffers.ArrayPool<byte>.Shared.Return(piece);
        }
        handler?.Complete();
        answer.Body = collected?.ToArray() ?? [];
    }

    /// <summary>The system's proxy settings often forget the machine itself, where the local server runs.</summary>
    sealed class ProxyExceptLoopback(IWebProxy system) : IWebProxy
    {
        public ICredentials? Credentials
        {
            get => system.Credentials;
            set => system.Credentials = value;
        }

        public Uri? GetProxy(Uri destination) => IsBypassed(destination) ? null : system.GetProxy(destination);

        public bool IsBypassed(Uri host) => host.IsLoopback || system.IsBypassed(host);
    }
}
