namespace GameServer;

using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.HttpOverrides;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.Extensions.FileProviders;

/// <summary>A running game server, inside the game's own process or alone.</summary>
public sealed class Host : IAsyncDisposable
{
    /// <summary>Several for each of some hundred players.</summary>
    const int MostConnections = 2000;

    readonly WebApplication web;
    internal readonly Ledger ledger;
    internal readonly Game game;
    readonly Api api;

    /// <summary>Where the calls of this machine go, ending with a slash.</summary>
    public string BaseUrl { get; private init; } = "";

    Host(WebApplication web, Ledger ledger, Game game, Api api)
    {
        this.web = web;
        this.ledger = ledger;
        this.game = game;
        this.api = api;
    }

    /// <summary>Makes the next calls of a path (of any, if empty) go wrong: by a status number or a mishap's name. False if either is unknown.</summary>
    public bool Spoil(string path, string how, int count = 1, double seconds = 1)
    {
        if (path != "" && !Routes.All.ContainsKey(path) && !Content.All.ContainsKey(path))
            return false;
        var fault = new Fault
        {
            path = path,
            count = count,
            seconds = seconds,
        };
        if (int.TryParse(how, out var status))
            fault.status = status;
        else if (how != "clear")
            fault.fault = how;
        return api.Faults.Add(fault);
    }

    /// <summary>From now on it takes no play money, as one that strangers can reach.</summary>
    public void StopSelling() => game.Options = game.Options with { OpenToNetwork = true, TakesPlayMoney = false };

    public void MoveClock(TimeSpan by) => game.Clock.Advance(by);

    /// <summary>The computer's date, while a player who was away for over a month must confirm it. Until then no time passes, and calls are refused.</summary>
    public DateTimeOffset? DateInDoubt => game.Clock.DateInDoubt;

    public void ConfirmDate() => game.Clock.ConfirmDate();

    /// <summary>Once an hour, so that a server that is cut off has neither been away nor been without a copy for longer.</summary>
    public async Task LookAfterAccounts()
    {
        await api.Caretaker.KeepTime();
        await api.Caretaker.CopyRest();
    }

    /// <summary>Nobody has played here yet.</summary>
    public bool IsNew => ledger.Read(Accounts.RealPlayers).Count == 0;

    /// <summary>A player's account as a file that only the code and the password open, with what the store has still to deliver.</summary>
    public byte[] MakeTransferFile(int playerId, string code, string password, string purchases = "[]") =>
        ledger.Read(database => TransferFile.Make(database, playerId, code, password, purchases, game.Options.DataFolder));

    /// <summary>What the accounts hold for a player at this moment.</summary>
    public Balances ReadBalances(int playerId) => ledger.Read(database => Balances.Of(new Player(database, playerId), game));

    /// <summary>What has gone wrong with a personal server's data folder since its start.</summary>
    public StorageException? Trouble => api.Caretaker.Trouble;

    /// <exception cref="StorageException">The data folder is damaged, full, read-only or in use.</exception>
    public static async Task<Host> StartAsync(HostOptions options)
    {
        var settings = Settings.Find();
        var clock = new ServerClock(options.Time);
        var house = Path.Combine(settings.Root, "content", "tables");
        var folder = options.TablesFolder ?? Path.Combine(settings.Root, ".build", "tables");
        if (!Directory.Exists(folder))
            throw new DirectoryNotFoundException($"no master tables in {folder}: tools/pack makes them");
        var ledger = OpenLedger(options.DataFolder, options.ExpectsAccounts);
        WebApplication? web = null;
        try
        {
            var game = new Game
            {
                Options = options,
                Clock = clock,
                Errors = new ErrorLog(options.ReportError, clock),
                StoreKey = settings.StoreKey,
                TablesFolder = folder,
                Rules = new Rules(folder, house),
                ContentFolder = Path.GetFullPath(options.ContentFolder ?? Path.Combine(settings.Root, ".build", "content")),
                Random = new Random(options.Seed ?? RandomNumberGenerator.GetInt32(int.MaxValue)),
            };
            await ledger.Run(Ledger.Server, database =>
            {
                Backups.Verify(database);
                clock.Restore(database, options.FirstDate);
                if (options.TrustsDate)
                    clock.ConfirmDate();
                game.TurnCalendar(database);
                Townsfolk.MoveIn(game, database);
                Devices.LetOwnerIn(database, options.OwnersCodes);
                return 0;
            });
            if (!options.IsPersonal && clock.DateInDoubt is { } date)
                throw new IOException(
                    $"This computer's clock shows {date.ToLocalTime():yyyy-MM-dd HH:mm}, over a month after these accounts were last in use. "
                        + "If that is right, start it once with --trust-date. If not, put the clock right first: the players' time never runs back."
                );
            var api = new Api(game, ledger, settings.ApiKey);
            web = Build(game, settings, api);
            await web.StartAsync();
            var port = new Uri(
                web.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!.Addresses.First()
            ).Port;
            return new Host(web, ledger, game, api)
            {
                BaseUrl = $"{(options.Certificate == null ? "http" : "https")}://127.0.0.1:{port}/",
            };
        }
        catch (Exception failure)
        {
            if (web != null)
                await web.DisposeAsync();
            await ledger.DisposeAsync();
            if (
                failure is Microsoft.Data.Sqlite.SqliteException
                && StorageException.From(failure, options.DataFolder) is { } trouble
            )
                throw trouble;
            if (Explain(failure, options) is { } reason)
                throw reason;
            throw;
        }
    }

    /// <summary>A reason that whoever starts the server can mend, in one sentence.</summary>
    static IOException? Explain(Exception failure, HostOptions options) =>
        failure switch
        {
            IOException { InnerException: AddressInUseException } => new(
                $"port {options.Port} is taken by another program; --port chooses another",
                failure
            ),
            SocketException { SocketErrorCode: SocketError.AccessDenied } => new(
                $"port {options.Port} is reserved for the system; --port chooses another",
                failure
            ),
            CryptographicException or InvalidOperationException or NotSupportedException when options.Certificate != null => new(
                $"the certificate {options.Certificate} cannot be used with its key: {failure.Message}",
                failure
            ),
            _ => null,
        };

    static Ledger OpenLedger(string folder, bool expectsAccounts)
    {
        try
        {
            return new Ledger(folder, expectsAccounts);
        }
        catch (Exception failure) when (failure is not StorageException && StorageException.From(failure, folder) is { } trouble)
        {
            throw trouble;
        }
    }

    /// <summary>Only a proxy on this machine is believed when it names the caller: anybody else could name whomever they like.</summary>
    static IPAddress? ProxyOf(HostOptions options) => options.PublicUrl == null ? null : IPAddress.Loopback;

    static string? FullPath(string? file) => file == null ? null : Path.GetFullPath(file);

    static WebApplication Build(Game game, Settings settings, Api api)
    {
        var options = game.Options;
        var builder = WebApplication.CreateSlimBuilder(new WebApplicationOptions { ContentRootPath = settings.Root });
        builder.Logging.ClearProviders().AddProvider(game.Errors).SetMinimumLevel(LogLevel.Error);
        // Why it does not start is thrown as well.
        builder.Logging.AddFilter("Microsoft.Extensions.Hosting", LogLevel.None);
        builder.Services.AddSingleton<IHostLifetime, GuestLifetime>();
        builder.WebHost.UseKestrelHttpsConfiguration();
        builder.Configuration["Kestrel:Certificates:Default:Path"] = FullPath(options.Certificate);
        builder.Configuration["Kestrel:Certificates:Default:KeyPath"] = FullPath(options.CertificateKey);
        builder.WebHost.ConfigureKestrel(kestrel =>
        {
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxRequestBodySize = Api.BodyLimit;
            kestrel.Limits.MaxConcurrentConnections = MostConnections;
            kestrel.Listen(options.OpenToNetwork ? IPAddress.Any : IPAddress.Loopback, options.Port, listen =>
            {
                // With HTTP/2 each connection could bring a hundred calls at a time, and all take memory.
                listen.Protocols = HttpProtocols.Http1;
                if (!options.IsPersonal)
                    listen.Use(new ConnectionShare(options.ConnectionsPerAddress, MostConnections, ProxyOf(options)).Guard);
                if (options.Certificate != null)
                    listen.UseHttps();
            });
        });
        var web = builder.Build();
        if (ProxyOf(options) is { } proxy)
        {
            var believed = new ForwardedHeadersOptions { ForwardedHeaders = ForwardedHeaders.XForwardedFor };
            believed.KnownIPNetworks.Clear();
            believed.KnownProxies.Clear();
            believed.KnownProxies.Add(proxy);
            web.UseForwardedHeaders(believed);
        }

        Directory.CreateDirectory(game.ContentFolder);
        var files = new PhysicalFileProvider(game.ContentFolder);
        web.Use(Pages.In(files));
        web.UseStaticFiles(
            new StaticFileOptions
            {
                FileProvider = files,
                RequestPath = "/content",
                ServeUnknownFileTypes = true,
                DefaultContentType = "application/octet-stream",
            }
        );
        web.UseRouting(); // after the files, which a route of two parts would hide
        if (options.TakesFaultOrders)
            web.MapPost("/debug/next", api.Faults.Order);
        web.MapPost("/{area}/{action}", api.Post);
        web.MapGet("/{area}/{action}", api.Get);
        return web;
    }

    /// <summary>Lets running calls end, then closes the accounts file.</summary>
    public async Task StopAsync()
    {
        using var limit = new CancellationTokenSource(TimeSpan.FromSeconds(2));
        await web.StopAsync(limit.Token);
        await web.DisposeAsync();
        await LookAfterAccounts();
        await ledger.DisposeAsync();
    }

    public async ValueTask DisposeAsync() => await StopAsync();

    /// <summary>Signals belong to the game whose process this is, not to its server.</summary>
    sealed class GuestLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancel) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancel) => Task.CompletedTask;
    }
}
