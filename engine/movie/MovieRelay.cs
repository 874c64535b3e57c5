namespace Engine;

using System.Collections.Concurrent;
using System.Net;
using System.Security.Cryptography;

/// <summary>
/// Fetches movies for the decoder. The decoder gets an address on this machine only: cookies and passwords in the
/// headers would otherwise stand in its command line, which every user of the machine can read.
/// </summary>
sealed class MovieRelay : IDisposable
{
    static readonly ConcurrentDictionary<string, MovieRelay> open = new();
    static readonly Lazy<string> address = new(Listen);

    readonly string name = Guid.NewGuid().ToString("N");
    readonly string url;
    readonly Dictionary<string, string> headers;
    readonly CancellationTokenSource closed = new();

    public MovieRelay(string url, Dictionary<string, string> headers)
    {
        this.url = url;
        this.headers = headers;
        open[name] = this;
    }

    public string Address => address.Value + name;

    public void Dispose()
    {
        open.TryRemove(name, out _);
        closed.Cancel();
    }

    /// <summary>The movie from its start; HttpRequestException if the server does not give it.</summary>
    public Stream OpenRead()
    {
        var response = WebTransport.Open("GET", url, headers, closed.Token).GetAwaiter().GetResult();
        if (!response.IsSuccessStatusCode)
        {
            response.Dispose();
            throw new HttpRequestException($"HTTP {(int)response.StatusCode} {response.ReasonPhrase}".TrimEnd());
        }
        return response.Content.ReadAsStream(closed.Token);
    }

    static string Listen()
    {
        for (var tries = 0; ; tries++)
        {
            var listener = new HttpListener();
            // A number, as the decoder that a published game brings along crashes over names on some systems.
            var prefix = $"http://127.0.0.1:{RandomNumberGenerator.GetInt32(49152, 65536)}/";
            listener.Prefixes.Add(prefix);
            try
            {
                listener.Start();
            }
            catch (HttpListenerException) when (tries < 50)
            {
                continue;
            } // the port is taken
            _ = Serve(listener);
            return prefix;
        }
    }

    static async Task Serve(HttpListener listener)
    {
        while (true)
        {
            var context = await listener.GetContextAsync().ConfigureAwait(false);
            _ = Task.Run(() => Answer(context));
        }
    }

    static async Task Answer(HttpListenerContext context)
    {
        var answer = context.Response;
        try
        {
            if (!open.TryGetValue(context.Request.Url!.AbsolutePath.Trim('/'), out var movie))
            {
                answer.StatusCode = 404;
                return;
            }
            var headers = new Dictionary<string, string>(movie.headers);
            if (context.Request.Headers["Range"] is { } range)
                headers["Range"] = range;
            using var response = await WebTransport.Open("GET", movie.url, headers, movie.closed.Token).ConfigureAwait(false);
            answer.StatusCode = (int)response.StatusCode;
            var content = response.Content;
            if (content.Headers.ContentLength is { } length)
                answer.ContentLength64 = length;
            if (content.Headers.ContentRange is { } part)
                answer.Headers["Content-Range"] = part.ToString();
            if (response.Headers.AcceptRanges.Count > 0)
                answer.Headers["Accept-Ranges"] = "bytes";
            await content.CopyToAsync(answer.OutputStream, movie.closed.Token).ConfigureAwait(false);
        }
        catch (Exception e)
            when (e
                    is HttpRequestException
                        or HttpListenerException
                        or IOException
                        or OperationCanceledException
                        or ObjectDisposedException
            )
        {
            // One side has gone: the decoder sees the connection end, as it would with the server itself.
            answer.Abort();
        }
        finally
        {
            try
            {
                answer.Close();
            }
            catch (Exception e) when (e is HttpListenerException or ObjectDisposedException or InvalidOperationException) { }
        }
    }
}
