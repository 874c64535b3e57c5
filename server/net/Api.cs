using System.Security.Cryptography;
using System.Text.Json;

namespace GameServer;

/// <summary>The way of a call: read, find the player, act, keep the answer, write.</summary>
sealed class Api(Game game, Ledger ledger, Cipher cipher)
{
    public readonly Faults Faults = new();

    /// <summary>Far above any honest request.</summary>
    public const int BodyLimit = 512 * 1024;

    public Task Post(HttpContext http) => Serve(http, async path =>
    {
        if (!Routes.All.TryGetValue(path, out var handler)) return null;
        using var document = await Read(http);
        return document == null
            ? Envelope.Write(game, Status.Ignore)
            : await Act(handler, path, document.RootElement);
    });

    /// <summary>Master data and file lists: they need no player and no body.</summary>
    public Task Get(HttpContext http) => Serve(http, path => Task.FromResult(
        Content.All.TryGetValue(path, out var reader) ? reader(game, http.Request.Query) : null));

    async Task Serve(HttpContext http, Func<string, Task<byte[]?>> answer)
    {
        try { await ServeOrThrow(http, answer); }
        catch (BadHttpRequestException bad) when (!http.Response.HasStarted) { http.Response.StatusCode = bad.StatusCode; }
        catch (Exception) when (http.RequestAborted.IsCancellationRequested) { /* the caller has gone */ }
    }

    async Task ServeOrThrow(HttpContext http, Func<string, Task<byte[]?>> answer)
    {
        var path = http.Request.Path.Value!.TrimStart('/');
        var fault = Faults.Take(path);
        if (fault is { status: null, Acts: false })
        {
            await Faults.Strike(http, fault);
            return;
        }
        var plain = fault?.status is { } status ? Envelope.Write(game, (Status)status) : await answer(path);
        if (plain == null)
        {
            http.Response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }
        var body = cipher.Encrypt(plain);
        if (fault is { Acts: true } && await Faults.Spoil(http, fault, body)) return;
        http.Response.ContentType = "application/octet-stream";
        http.Response.ContentLength = body.Length;
        await http.Response.Body.WriteAsync(body);
    }

    /// <summary>The request's JSON, or null when the body is cut, wrongly enciphered or no record.</summary>
    async Task<JsonDocument?> Read(HttpContext http)
    {
        using var body = new MemoryStream();
        await http.Request.Body.CopyToAsync(body);
        try
        {
            var document = JsonDocument.Parse(cipher.Decrypt(body.GetBuffer().AsSpan(0, (int)body.Length)));
            if (document.RootElement.ValueKind == JsonValueKind.Object) return document;
            document.Dispose();
        }
        catch (Exception broken) when (broken is CryptographicException or JsonException or ArgumentException) { }
        return null;
    }

    async Task<byte[]> Act(Handler handler, string path, JsonElement body)
    {
        try
        {
            return await ledger.Run(database =>
            {
                var call = new Call(game, path, body, database);
                var isOpen = Routes.Open.Contains(path);
                if (!isOpen)
                {
                    call.Player = Sessions.Find(call);
                    if (Replies.Find(call) is { } first) return first;
                    Days.Begin(call);
                }
                var answer = handler(call);
                if (call.Player != null) Tutorials.Take(call);
                // Written before the player is saved: records may be worked out only while they are written.
                var bytes = Envelope.Write(call, answer);
                call.Player?.Save();
                if (!isOpen && call.Player!.Changed) Replies.Keep(call, bytes);
                return bytes;
            });
        }
        catch (Refusal refusal)
        {
            return Envelope.Write(game, refusal.Status);
        }
    }
}
