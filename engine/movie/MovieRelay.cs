namespace Engine;

using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;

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

    /// <summary>
    /// On a plain socket, as Windows lets only administrators offer HTTP under a number. It is a number because the decoder
    /// that a published game brings along crashes over names on some systems.
    /// </summary>
    static string Listen()
    {
        var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        _ = Serve(listener);
        return $"http://{listener.LocalEndpoint}/";
    }

    static async Task Serve(TcpListener listener)
    {
        while (true)
            try
            {
                var decoder = await listener.AcceptTcpClientAsync().ConfigureAwait(false);
                _ = Task.Run(() => Answer(decoder));
            }
            catch (SocketException)
            {
                // While the game can open no more files or connections, each further try would fail at once.
                await Task.Delay(100).ConfigureAwait(false);
            }
    }

    static async Task Answer(TcpClient decoder)
    {
        using var _ = decoder;
        try
        {
            var line = decoder.GetStream();
            using var request = new StreamReader(line, Encoding.Latin1);
            var wish = await request.ReadLineAsync().ConfigureAwait(false); // GET /NAME HTTP/1.1
            string? range = null;
            while (await request.ReadLineAsync().ConfigureAwait(false) is { Length: > 0 } header)
                if (header.StartsWith("Range:", StringComparison.OrdinalIgnoreCase))
                    range = header[6..].Trim();
            if (wish?.Split(' ') is not [_, ['/', .. var name], ..] || !open.TryGetValue(name, out var movie))
                return;
            var headers = new Dictionary<string, string>(movie.headers);
            if (range != null)
                headers["Range"] = range;
            using var response = await WebTransport.Open("GET", movie.url, headers, movie.closed.Token).ConfigureAwait(false);
            var told = response
                .Headers.Concat(response.Content.Headers)
                .Where(header => header.Key is "Content-Length" or "Content-Range" or "Accept-Ranges")
                .Select(header => $"{header.Key}: {string.Join(", ", header.Value)}\r\n");
            await line.WriteAsync(
                    Encoding.Latin1.GetBytes(
                        $"HTTP/1.1 {(int)response.StatusCode} {response.ReasonPhrase}\r\nConnection: close\r\n{string.Concat(told)}\r\n"
                    )
                )
                .ConfigureAwait(false);
            await response.Content.CopyToAsync(line, movie.closed.Token).ConfigureAwait(false);
        }
        catch (Exception e)
            when (e is HttpRequestException or IOException or OperationCanceledException or ObjectDisposedException)
        { /* One side has gone: the decoder sees the connection end, as it would with the server itself. */
        }
    }
}
