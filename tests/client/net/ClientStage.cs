namespace Tests.Client;

using System.Collections;
using System.Net.Http.Json;
using Engine;
using KITRA.App;
using KITRA.Data;
using KITRA.Network;
using KITRA.Network.Api;
using KITRA.SceneRoot;
using Shouldly;
using Xunit;

/// <summary>The real client beside the real server, without screens; time is counted in frames.</summary>
public abstract class ClientStage : IAsyncLifetime
{
    sealed class Stage : Component;

    protected readonly string Folder = Directory.CreateTempSubdirectory("client-test").FullName;
    readonly Component stage;
    GameServer.Host host = null!;

    internal readonly RecordingDialogs Dialogs = new();
    protected virtual string Profile => "new";
    protected virtual TimeProvider Time => TimeProvider.System;

    protected virtual void WriteTables() => Server.SmallTables.Write(Tables);

    protected string ServerUrl => host.BaseUrl;
    protected string Tables => Path.Combine(Folder, "tables");
    protected string Persistent => Path.Combine(Folder, "client");
    protected string Content => Path.Combine(Folder, "content");

    /// <summary>What was reported and counted, events as "name value…".</summary>
    protected readonly List<string> Logged = [];
    readonly Action<LogLevel, string> sink = Log.Sink;

    protected ClientStage()
    {
        FrameLoop.Reset();
        Log.Sink = (_, line) => Logged.Add(line);
        stage = Node.Create("Stage").Add<Stage>();
        StartClient();
    }

    /// <summary>As after a new start of the program: only the files are left.</summary>
    protected void StartClient()
    {
        Files.Start("test", Persistent);
        Platform.Reports = new Reports(Logged);
        BehaviourSingleton<NetworkManager>.DestroySingleton();
        SaveData.Forget();
        GameTimer.Forget();
        Internet.Forced = null;
        NetworkManager.Dialogs = Dialogs;
        ResetList.Run();
    }

    protected async Task StartServer(int port = 0, int version = Protocol.Version) =>
        host = await GameServer.Host.StartAsync(
            new()
            {
                DataFolder = Path.Combine(Folder, "server"),
                ContentFolder = Content,
                TablesFolder = Tables,
                Seed = 1,
                TakesFaultOrders = true,
                Townsfolk = false,
                Profile = Profile,
                Port = port,
                Time = Time,
                ProtocolVersion = version,
            }
        );

    /// <summary>A server that goes away and comes back at the same place.</summary>
    protected async Task RestartServer(Action meanwhile, int version = Protocol.Version)
    {
        var port = new Uri(host.BaseUrl).Port;
        await host.StopAsync();
        meanwhile();
        await StartServer(port, version);
    }

    public virtual async ValueTask InitializeAsync()
    {
        WriteTables();
        await StartServer();
        ServerConfig.UseServer(host.BaseUrl);
    }

    public async ValueTask DisposeAsync()
    {
        Log.Sink = sink;
        FrameLoop.Reset();
        await host.StopAsync();
        Directory.Delete(Folder, recursive: true);
        GC.SuppressFinalize(this);
    }

    /// <summary>Makes the server's next answers go wrong.</summary>
    protected async Task Order(object fault)
    {
        using var http = new HttpClient();
        (await http.PostAsJsonAsync(host.BaseUrl + "debug/next", fault)).EnsureSuccessStatusCode();
    }

    /// <summary>Steps frames until the routine has ended; gives how many.</summary>
    protected int Run(IEnumerator routine, int maxFrames = 2000)
    {
        var handle = stage.StartRoutine(routine);
        for (var frames = 0; frames <= maxFrames; frames++)
        {
            if (handle.IsFinished)
            {
                if (handle.Failure != null)
                    throw new InvalidOperationException("The routine failed.", handle.Failure);
                return frames;
            }
            FrameLoop.Run(1);
        }
        throw new TimeoutException(
            $"{routine} still runs after {maxFrames} frames; dialogs: {string.Join(", ", Dialogs.Opened)}"
        );
    }

    protected static IEnumerator Until(KITRA.Network.Api.Base api, bool send = false)
    {
        yield return send ? api.Send(false) : new KITRA.Network.Api.Base.Operation(api);
    }

    protected T Send<T>(T api)
        where T : KITRA.Network.Api.Base
    {
        Run(Until(api, send: true));
        return api;
    }

    /// <summary>The way from the first call to a playable state.</summary>
    protected void LogIn()
    {
        Send(new SystemGetUrl()).Status.ShouldBe(Status.Success);
        var connect = Send(
            new UserConnectPf
            {
                post_data =
                {
                    auth_code = authCode,
                    term_id = termId,
                    platform_id = 2,
                },
            }
        );
        authCode = connect.response_data.pf_user.auth_code;
        termId = connect.response_data.pf_user.term_id;
        Send(
            new UserLogin
            {
                post_data =
                {
                    auth_code = authCode,
                    term_id = termId,
                    platform_id = 2,
                    config = [new() { id = 1, value = 2 }],
                },
            }
        )
            .Status.ShouldBe(Status.Success);
        Run(MetaDataManager.Load(false, ""));
    }

    protected string authCode = "",
        termId = "";
}

sealed class Reports(List<string> lines) : IReports
{
    public bool IsReady => true;
    public string Tracker => "";
    public string UserId { get; set; } = "";

    public void Check(Action<bool> done) => done(true);

    public void Line(string text) => lines.Add(text);

    public void SetKey(string key, string value) { }

    public void Failure(Exception exception) => lines.Add($"failure {exception}");

    public void Event(string name, params ReadOnlySpan<(string Name, string Value)> values) =>
        lines.Add(string.Join(' ', [name, .. values.ToArray().Select(x => x.Value)]));
}

/// <summary>A player who reads each dialog and taps it in the next frame.</summary>
sealed class RecordingDialogs : INetworkDialogs
{
    public readonly List<string> Opened = [];
    public readonly List<Uri> Pages = [];
    public int Returned,
        Most;
    public Action? OnOpen;
    public string Address = "";
    int open;

    public void Close() { }

    public void OpenUrl(Uri page) => Pages.Add(page);

    public void ReturnToRoot() => Returned++;

    public IOperation Open(string title, string text, string buttonText, string address)
    {
        Opened.Add(text);
        Address = address;
        Most = Math.Max(Most, ++open);
        OnOpen?.Invoke();
        return new Dialog(this, Clock.Frame);
    }

    sealed class Dialog(RecordingDialogs dialogs, long frame) : IOperation
    {
        bool isOpen = true;

        public bool IsFinished
        {
            get
            {
                if (isOpen && Clock.Frame > frame)
                {
                    isOpen = false;
                    dialogs.open--;
                }
                return !isOpen;
            }
        }
    }
}
