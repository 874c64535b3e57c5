namespace Engine;

using System.Text;

/// <summary>Why a server could not even be asked.</summary>
public enum Unreached
{
    /// <summary>It was asked, or there is some other reason.</summary>
    No,
    UnknownName,
    Refused,

    /// <summary>For so long that another try would tell nothing new.</summary>
    Silent,

    /// <summary>This machine does not trust its certificate.</summary>
    Untrusted,
}

/// <summary>One HTTP call. Set it up, <see cref="Send"/> it, poll <see cref="IsDone"/>; disposing aborts it.</summary>
public sealed class WebRequest(string method, string url, byte[]? body = null) : IDisposable
{
    readonly CancellationTokenSource abort = new();
    readonly Dictionary<string, string> headers = new(StringComparer.OrdinalIgnoreCase);
    BackgroundWork? work;
    WebAnswer answer = new();

    public string Url => url;

    /// <summary>Takes the body in pieces; without one it is collected in <see cref="Data"/>.</summary>
    public DownloadHandler? Handler { get; init; }

    /// <summary>Makes the body on the worker, where a costly one holds no frame up.</summary>
    public Func<byte[]>? Body { get; init; }

    /// <summary>Someone waits for this answer: it does not queue behind downloads.</summary>
    public bool IsCall { get; init; }

    public bool IsDone => work is { IsFinished: true };

    /// <summary>No whole answer came: no connection, cut off, aborted, or the handler gave up.</summary>
    public bool IsNetworkError => IsDone && answer.Failure != null;

    /// <summary>The server answered with a status of 400 or more.</summary>
    public bool IsHttpError => IsDone && answer.Status >= 400;

    public string Error =>
        !IsDone ? "" : answer.Failure ?? (answer.Status >= 400 ? $"HTTP {answer.Status} {answer.Reason}".TrimEnd() : "");

    public Unreached Unreached => IsDone ? answer.Unreached : Unreached.No;

    /// <summary>The HTTP status, 0 while there is none.</summary>
    public int Status => IsDone ? answer.Status : 0;

    /// <summary>0 to 1. If the server names no length it nears 1, so that it still moves with every piece.</summary>
    public float Progress => IsDone && Error == "" ? 1 : answer.Progress;

    public byte[] Data => IsDone ? answer.Body : [];

    public string Text => Encoding.UTF8.GetString(Data);

    public static WebRequest Get(string url) => new("GET", url);

    public static WebRequest Post(string url, byte[] body) => new("POST", url, body);

    public WebRequest SetHeader(string name, string value)
    {
        if (value.AsSpan().ContainsAny('\r', '\n') || name.AsSpan().ContainsAny('\r', '\n'))
            throw new ArgumentException("A header has only one line.", nameof(value));
        headers[name] = value;
        return this;
    }

    /// <summary>A header of the answer, empty if it has none of that name.</summary>
    public string Header(string name) => IsDone ? answer.Headers.GetValueOrDefault(name, "") : "";

    public WebRequest Send()
    {
        if (work != null)
            throw new InvalidOperationException("A request is sent once.");
        work = Background.Run(() =>
            WebTransport.Exchange(method, url, () => body ?? Body?.Invoke(), headers, Handler, answer, IsCall, abort.Token)
        );
        return this;
    }

    /// <summary>Aborts the call if it still runs; the answer of one that is done stays readable.</summary>
    public void Dispose() => abort.Cancel();
}
