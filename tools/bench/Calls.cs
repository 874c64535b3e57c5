/*
 * Measures what the client's calls and master data cost against a server running in the same
 * process, and prints each figure through Report. Run points the client at that server and logs in
 * before anything is measured. The parts for a single client drive coroutines through Wait, which
 * steps the engine and counts frames. MeasureCrowd goes round the engine instead: it posts
 * encrypted requests as tasks through an HttpClient of its own, so that many players are under way
 * together, and it moves the server's clock by days as it goes.
 */
namespace Bench;

using System.Collections;
using System.Diagnostics;
using Engine;
using KITRA.Data;
using KITRA.Network;
using KITRA.Network.Api;

/// <summary>The client's calls to a server in the same process, counted in frames as in the game.</summary>
static class Calls
{
    /// <summary>So many new players the server takes from one address in a day, the one of LogIn among them.</summary>
    const int PlayersADay = 59;
    /// <summary>
    /// Effort.Of takes the brief figure in a brief run and the first one otherwise. The brief 60
    /// players are one more than PlayersADay, so even that run makes two groups, of 59 and 1.
    /// </summary>
    static readonly int players = Effort.Of(200, brief: PlayersADay + 1),
        rounds = Effort.Of(10),
        callsSent = Effort.Of(1000, brief: 10),
        fillings = Effort.Of(30);

    public static void Run() => OwnServer.Run("played", null, server =>
        {
            ServerConfig.UseServer(server.BaseUrl);
            AssetPathManager.Reset();
            LogIn();
            MeasureCalls();
            MeasureMasterData();
            MeasureFilling();
            // Blocks here because OwnServer.Run stops the server and deletes its folder as soon as
            // this callback returns.
            MeasureCrowd(server).GetAwaiter().GetResult();
        });

    /// <summary>
    /// Adds no sleep of its own to a frame, unlike the one in Downloads, so a count of frames from
    /// here says nothing about seconds.
    /// </summary>
    static int Wait(IEnumerator routine) => OwnServer.Wait(routine, static () => FrameLoop.Run(1));

    static int Send(Base api)
    {
        // The count runs until the routine behind the yield has gone on, not just until the answer
        // is in. The answer is left in the api object, where the caller reads it.
        return Wait(Call());
        IEnumerator Call()
        {
            yield return api.Send(false);
        }
    }

    /// <summary>
    /// The order is fixed: UserLogin posts the auth_code and term_id that UserConnectPf has just
    /// brought back.
    /// </summary>
    static void LogIn()
    {
        NetworkManager.Reset();
        var connect = new UserConnectPf();
        Send(connect);
        Send(
            new UserLogin
            {
                post_data =
                {
                    auth_code = connect.response_data.pf_user.auth_code,
                    term_id = connect.response_data.pf_user.term_id,
                },
            }
        );
        Wait(MetaDataManager.Load(false, ""));
        // Lets background work run out, so that none of it falls into the first measurement.
        while (Background.Pending > 0)
            FrameLoop.Run(1);
    }

    static void MeasureCalls()
    {
        var frames = new Times();
        var times = new Times();
        // As many calls again without measuring, so that one-time costs such as compilation stay
        // out of both the times and the memory.
        for (var i = 0; i < callsSent; i++)
            Send(new UserRecoveryAp());
        // Passing true collects garbage first, here and after the loop, so the difference is what
        // stays reachable and not what is merely waiting for collection.
        var before = GC.GetTotalMemory(true);
        for (var i = 0; i < callsSent; i++)
        {
            var start = Stopwatch.GetTimestamp();
            frames.Add(Send(new UserRecoveryAp()));
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        Report.Line("call to the next step of its caller, median", frames.At(.5), "frames");
        Report.Line("call to the next step of its caller, 99th percentile", frames.At(.99), "frames");
        Report.Line("call, median", times.At(.5), "ms");
        Report.Line($"memory kept by {callsSent} calls", (GC.GetTotalMemory(true) - before) / 1024.0, "KB");
    }

    static void MeasureMasterData()
    {
        var times = new Times();
        for (var i = 0; i < 9; i++)
        {
            // Both stores are emptied before the clock starts, so each of the nine turns has to
            // load again. The median keeps one slow first turn from deciding the figure.
            MetaDataManager.Reset();
            ResponseCache.MetaGetData = null;
            var start = Stopwatch.GetTimestamp();
            Wait(MetaDataManager.Load(false, ""));
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        Report.Line("master data from its file", times.At(.5), "ms");

        // Filled by the last turn of the loop above.
        var master = ResponseCache.MetaGetData!;
        double LookUp()
        {
            var start = Stopwatch.GetTimestamp();
            // Asks for plain runs of ids, cards from 1001 to 1300 and the rest from 1 to 300,
            // which makes 1,800 look-ups. Nothing checks that an id has a row.
            for (var id = 1; id <= 300; id++)
                _ = (
                    master.GetItem(id),
                    master.GetCharaCard(1000 + id),
                    master.GetCollection(id),
                    master.GetLineupMaster(id),
                    master.GetGachaMode(id),
                    master.GetMission(id)
                );
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        // This pass is thrown away, so that work done only on a first look-up is not in the
        // reported one.
        LookUp();
        Report.Line("six look-ups for each of 300 rows", LookUp(), "ms");
    }

    /// <summary>What the main thread spends on an answer that has been read: the worst of those that bring most.</summary>
    static void MeasureFilling()
    {
        // Ends as the largest of the medians, one for each call, not as their sum.
        var worst = 0.0;
        foreach (
            var api in new Base[]
            {
                new InfoGetHomeData(),
                new QuestGetChapter(),
                new GachaGetList(),
                new ShopGetList(),
                new CardGet { post_data = { page_no = 1 } },
                new CharacterGetCollection(),
            }
        )
        {
            // Sent once; the loop then stores the same answer again and again, so no network time
            // is in the figure.
            Send(api);
            var times = new Times();
            for (var i = 0; i < 2 * fillings; i++)
            {
                var start = Stopwatch.GetTimestamp();
                api.CacheResponse();
                // The first half only warms up: with 30 fillings, turns 0 to 29 go unmeasured and
                // 30 to 59 count.
                if (i >= fillings)
                    times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
            worst = Math.Max(worst, times.At(.5));
        }
        Report.Line("stores filled from the largest answer", worst, "ms");
    }

    /// <summary>Many players open their home screen at the same time.</summary>
    static async Task MeasureCrowd(GameServer.Host server)
    {
        using var http = new HttpClient(new SocketsHttpHandler { UseProxy = false }) { BaseAddress = new Uri(server.BaseUrl) };
        var players = new List<UserConnectPf>();
        // 200 players come in groups of 59, 59, 59 and 23. The clock moves on a day after each, so
        // that the next group meets a fresh daily allowance.
        foreach (var group in Enumerable.Range(0, Calls.players).Chunk(PlayersADay))
        {
            players.AddRange(await Task.WhenAll(group.Select(_ => Exchange(http, new UserConnectPf()))));
            server.MoveClock(TimeSpan.FromDays(1));
        }
        var ready = await Task.WhenAll(players.Select(player => LogIn(http, player)));
        var times = new Times();
        // The first rounds warm the server up; one of them looks into the answers.
        for (var i = 0; i < rounds; i++)
            await OpenHome(read: i == 0);
        // OpenHome captures the variable and not the list, so from here on it fills this new list
        // and the warm-up times are dropped.
        times = new Times();
        // Counts the whole process, so the figure holds the client's share of a call as well as
        // the server's.
        var before = Environment.CpuUsage.TotalTime;
        for (var i = 0; i < rounds; i++)
            await OpenHome(read: false);
        Report.Line($"home calls of {Calls.players} players at once, 99th percentile", times.At(.99), "ms");
        // Other programs lengthen the line above, but hardly this one.
        Report.Line(
            "processor time of one of these calls",
            (Environment.CpuUsage.TotalTime - before).TotalMilliseconds / times.Count,
            "ms"
        );

        // One round: the players run side by side, but each sends its six calls one after another.
        // With 200 players and 10 rounds that gives 12,000 times.
        Task OpenHome(bool read) =>
            Task.WhenAll(
                ready.Select(async login =>
                {
                    foreach (
                        var api in new Base[]
                        {
                            new InfoGetHomeData(),
                            new GachaGetList(),
                            new CharacterGetCardStory(),
                            new CharacterGetChat(),
                            new CharacterGetPhone(),
                            new InfoGetMissionList(),
                        }
                    )
                    {
                        api.Post!.player_id = login.login.id;
                        api.Post.session_id = login.session.id;
                        var start = Stopwatch.GetTimestamp();
                        await Exchange(http, api, read);
                        // Players may go on from their awaits on different threads, and they share
                        // this list.
                        lock (times)
                            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
                    }
                })
            );
    }

    static async Task<UserLogin.ResponseData> LogIn(HttpClient http, UserConnectPf player)
    {
        var pf = player.response_data.pf_user;
        var login = await Exchange(http, new UserLogin { post_data = { auth_code = pf.auth_code, term_id = pf.term_id } });
        return login.response_data;
    }

    /// <summary>
    /// Sends the post data as encrypted JSON and reads the answer back with the same key. An HTTP
    /// error throws whatever read says, but a refusal written inside the answer is noticed only
    /// when read is true.
    /// </summary>
    static async Task<T> Exchange<T>(HttpClient http, T api, bool read = true)
        where T : Base
    {
        api.Post!.version_id = KITRA.App.Settings.ApiVersion;
        using var answer = await http.PostAsync(
            api.ApiPath,
            new ByteArrayContent(Crypt.TripleDES.Encrypt(NetworkManager.ApiTripleDesKey, api.PostToJson()))
        );
        // The body is fetched in full even when it is not read, so timed calls include the
        // transfer but neither decryption nor parsing.
        var body = await answer.EnsureSuccessStatusCode().Content.ReadAsByteArrayAsync();
        if (!read)
            return api;
        api.ResponseFromJson(System.Text.Encoding.UTF8.GetString(Crypt.TripleDES.Decrypt(NetworkManager.ApiTripleDesKey, body)));
        if (!api.Response!.api_status.Is(AppStatus.Success))
            throw new InvalidOperationException($"{api.ApiPath} was refused.");
        return api;
    }
}
