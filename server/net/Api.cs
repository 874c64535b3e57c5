namespace GameServer;

using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text.Json;
using System.Threading.RateLimiting;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.Data.Sqlite;

/// <summary>The way of a call: read, find the player, act, keep the answer, write.</summary>
sealed class Api(Game game, Ledger ledger, string key)
{
    public readonly Faults Faults = new();
    public readonly Caretaker Caretaker = new(game, ledger);

    /// <summary>The longest list that a call may bring fits in. Each call under way costs so much memory several times.</summary>
    public const int BodyLimit = 32 * 1024;
    const int LargeBodyLimit = 512 * 1024;

    /// <summary>Works out two calls of each caller at a time: whoever sends many leaves the processor to the others.</summary>
    readonly PartitionedRateLimiter<string> turns = PartitionedRateLimiter.Create<string, string>(caller =>
        RateLimitPartition.GetConcurrencyLimiter(caller, _ => new() { PermitLimit = 2, QueueLimit = int.MaxValue })
    );

    public Task Post(HttpContext http) => Serve(http, async path =>
        {
            if (!Routes.All.TryGetValue(path, out var handler))
                return null;
            if (Routes.Large.Contains(path))
                http.Features.GetRequiredFeature<IHttpMaxRequestBodySizeFeature>().MaxRequestBodySize = LargeBodyLimit;
            using var document = await Read(http);
            if (document == null)
                return Encipher(Envelope.Write(game, AppStatus.Ignore));
            var caller = CallerOf(document.RootElement, http);
            using var turn = await turns.AcquireAsync(caller, cancellationToken: http.RequestAborted);
            return Encipher(
                await Act(handler, path, caller, database =>
                    Admit(new(game, path, document.RootElement, database, BaseUrl(http), AddressOf(http)))
                )
            );
        });

    /// <summary>A game of another build is sent away before anything is misunderstood. It may still ask where everything is, so that its title comes up.</summary>
    Call Admit(Call call) =>
        call.Path == "system/getUrl" || call.Header.version_id == game.Options.ProtocolVersion
            ? call
            : throw new Refusal(AppStatus.AppUpdate, $"the game speaks version {call.Header.version_id} of the protocol");

    byte[] Encipher(byte[] answer) => Crypt.TripleDES.Encrypt(key, answer);

    string BaseUrl(HttpContext http)
    {
        if (game.Options.PublicUrl is { } known)
            return known.AbsoluteUri;
        try
        {
            var host = http.Request.Host;
            return $"{http.Request.Scheme}://{(host.HasValue ? host.ToUriComponent() : $"127.0.0.1:{http.Connection.LocalPort}")}/";
        }
        catch (ArgumentException wrong)
        {
            throw new BadHttpRequestException("the server has no such name", wrong);
        }
    }

    /// <summary>Whose call it is, as far as a stranger can be told apart.</summary>
    static string AddressOf(HttpContext http)
    {
        const int homeBytes = 8;
        var address = http.Connection.RemoteIpAddress;
        // With IPv6 a home has so many addresses that only their common beginning tells it apart.
        return address is { AddressFamily: AddressFamily.InterNetworkV6, IsIPv4MappedToIPv6: false }
            ? Convert.ToHexString(address.GetAddressBytes(), 0, homeBytes)
            : address?.ToString() ?? "";
    }

    /// <summary>Who waits for a turn: a session, whose code only its player knows. Without one, all of an address together.</summary>
    string CallerOf(JsonElement body, HttpContext http) =>
        body.TryGetProperty(nameof(PostBase.session_id), out var session)
        && session is { ValueKind: JsonValueKind.String }
        && session.GetString() is { Length: Sessions.CodeLength } code
        && IsOpen(code)
            ? code
            : AddressOf(http);

    bool IsOpen(string session)
    {
        try
        {
            return ledger.Read(database => Sessions.IsOpen(database, session));
        }
        catch (SqliteException)
        {
            return false; // the call itself will report it
        }
    }

    /// <summary>All master data and the list of all files are long to encipher and the same for everyone: kept ready for each language.</summary>
    sealed class EncipheredContent
    {
        public readonly Once<(string Path, Tables.Edition)> Answers = new();
    }

    /// <summary>Master data and file lists: they need no player and no body.</summary>
    public Task Get(HttpContext http) => Serve(http, async path =>
        {
            using var turn = await turns.AcquireAsync(AddressOf(http), cancellationToken: http.RequestAborted);
            return Look(path, http.Request.Query);
        });

    byte[]? Look(string path, IQueryCollection query)
    {
        if (!Content.All.TryGetValue(path, out var reader))
            return null;
        if (path == "meta/getInfo" || query.ContainsKey("key"))
            return Encipher(reader(game, query));
        return game.Remember(() => new EncipheredContent())
            .Answers.Get((path, Content.Edition(game, query)), () => Encipher(reader(game, query)));
    }

    /// <summary>Sends the enciphered answer, or none when there is no such call, unless a mishap is wished for.</summary>
    async Task Serve(HttpContext http, Func<string, Task<byte[]?>> answer)
    {
        try
        {
            await ServeOrThrow(http, answer);
        }
        catch (BadHttpRequestException bad) when (!http.Response.HasStarted)
        {
            http.Response.StatusCode = bad.StatusCode;
        }
        // The reading of a call may end before the request is marked as aborted.
        catch (Exception gone)
            when (gone is ConnectionResetException or OperationCanceledException || http.RequestAborted.IsCancellationRequested)
        {
            http.Abort(); // the caller has gone, so nobody must look for the rest of the call
        }
    }

    async Task ServeOrThrow(HttpContext http, Func<string, Task<byte[]?>> answer)
    {
        var path = http.Request.Path.Value!.TrimStart('/');
        if (game.IsCalendarDue && Caretaker.Trouble == null)
            await TurnCalendar();
        var fault = Faults.Take(path);
        if (fault is { status: null, Acts: false })
        {
            await Faults.Strike(http, fault);
            return;
        }
        var body = fault?.status is { } status ? Encipher(Envelope.Write(game, (AppStatus)status)) : await answer(path);
        if (body == null)
        {
            http.Response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }
        if (fault is { Acts: true } && await Faults.Spoil(http, fault, body))
            return;
        http.Response.ContentType = "application/octet-stream";
        http.Response.ContentLength = body.Length;
        await http.Response.Body.WriteAsync(body);
    }

    async Task TurnCalendar()
    {
        try
        {
            await ledger.Run(Ledger.Server, game.TurnCalendar);
        }
        catch (Exception failure) when (Caretaker.Notice(failure) != null)
        {
            // The present tables will do until the folder is in order.
        }
    }

    /// <summary>The request's JSON, or null when the body is cut, wrongly enciphered or no record.</summary>
    async Task<JsonDocument?> Read(HttpContext http)
    {
        using var body = new MemoryStream();
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(http.RequestAborted);
        limit.CancelAfter(game.Options.LongestCall);
        try
        {
            await http.Request.Body.CopyToAsync(body, limit.Token);
        }
        catch (IOException broken) when (broken is not (BadHttpRequestException or ConnectionResetException))
        {
            // Kestrel reports the length of a chunk that fits into no number like a fault of ours.
            throw new BadHttpRequestException("the body cannot be read", broken);
        }
        try
        {
            var json = Crypt.TripleDES.Decrypt(key, body.ToArray());
            ThrowIfNotUnicode(json);
            var document = JsonDocument.Parse(json);
            if (document.RootElement.ValueKind == JsonValueKind.Object)
                return document;
            document.Dispose();
        }
        catch (Exception broken)
            when (broken is CryptographicException or JsonException or ArgumentException or InvalidOperationException) { }
        return null;
    }

    /// <summary>The parser lets half surrogate pairs and bad UTF-8 through; they would fail in whichever handler reads them.</summary>
    static void ThrowIfNotUnicode(byte[] json)
    {
        if (!System.Text.Unicode.Utf8.IsValid(json))
            throw new JsonException("the body is no UTF-8");
        var reader = new Utf8JsonReader(json);
        while (reader.Read())
            if (reader.ValueIsEscaped)
                reader.GetString();
    }

    async Task<byte[]> Act(Handler handler, string path, string caller, Func<Database, Call> makeCall)
    {
        var dateInDoubt = game.Clock.DateInDoubt;
        // Starting over brings the player to the title, which asks what to do.
        if (Caretaker.Trouble != null || (game.Options.IsPersonal && dateInDoubt != null))
            return Envelope.Write(game, AppStatus.Reboot);
        if (dateInDoubt is { } date)
            game.Errors.Report(
                "date",
                $"This computer's clock has leapt to {date.ToLocalTime():yyyy-MM-dd HH:mm}. The players' time goes on without that leap. "
                    + "Put the clock right, or, if the date is right, start the server anew with --trust-date."
            );
        try
        {
            var answer =
                Protocol.OnlyReads(path) && TryRead(handler, path, makeCall) is { } read
                    ? read
                    : await ledger.Run(caller, database => Act(handler, makeCall(database)));
            Caretaker.AfterCall(path);
            return answer;
        }
        catch (Exception failure) when (failure is SqliteException or StorageException && Caretaker.Notice(failure) is { } status)
        {
            return Envelope.Write(game, status);
        }
        catch (Refusal refusal)
        {
            game.Options.ReportRefusal?.Invoke($"{path} was refused: {refusal.Message}");
            return Envelope.Write(game, refusal.Status);
        }
    }

    /// <summary>
    /// Calls that fetch something seldom change anything, so they are tried side by side first. Null when the call did
    /// change something after all: what it did is forgotten, and the ledger carries it out.
    /// </summary>
    byte[]? TryRead(Handler handler, string path, Func<Database, Call> makeCall)
    {
        try
        {
            return ledger.Read(database =>
            {
                var call = makeCall(database);
                if (Routes.Open.Contains(path))
                    return Envelope.Write(call, handler(call));
                var answer = Answer(handler, call);
                return answer.IsRepeated || !call.Player.HasChanged ? answer.Bytes : null;
            });
        }
        catch (SqliteException)
        {
            return null; // it wanted to write
        }
    }

    static byte[] Act(Handler handler, Call call)
    {
        if (Routes.Open.Contains(call.Path))
        {
            var opening = Envelope.Write(call, handler(call));
            call.Player?.Save();
            call.Game.Clock.Keep(call.Database);
            return opening;
        }
        var (bytes, isRepeated) = Answer(handler, call);
        if (isRepeated)
            return bytes;
        call.Player.Save();
        if (!call.Player.HasStored)
            return bytes;
        Accounts.WasHere(call, call.Player.Id, call.Now);
        Replies.Keep(call, bytes);
        call.Game.Clock.Keep(call.Database);
        return bytes;
    }

    /// <summary>Works out a session's answer, or repeats the first one when the call is sent again.</summary>
    static (byte[] Bytes, bool IsRepeated) Answer(Handler handler, Call call)
    {
        call.Player = Sessions.Find(call);
        if (Replies.Find(call) is { } first)
            return (first, true);
        Days.Begin(call);
        var answer = handler(call);
        Tutorials.Take(call);
        Missions.CountSpending(call);
        // Written before the player is saved: records may be worked out only while they are written.
        return (Envelope.Write(call, answer), false);
    }
}
