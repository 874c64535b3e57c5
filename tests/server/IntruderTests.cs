namespace Tests.Server;

using System.Net;
using System.Net.Sockets;
using System.Runtime.Versioning;
using GameServer;
using KITRA.Network;
using Microsoft.Extensions.Logging;
using Shouldly;
using Xunit;

/// <summary>What a stranger on a shared server can try against the server and its players.</summary>
public sealed class IntruderTests : ServerTests
{
    readonly System.Collections.Concurrent.ConcurrentQueue<string> errors = new();

    int connectionsPerAddress = 200;
    Uri? publicUrl;
    TimeSpan longestCall = TimeSpan.FromMinutes(1);

    protected override HostOptions Options =>
        base.Options with
        {
            TakesFaultOrders = false,
            ReportError = errors.Enqueue,
            ConnectionsPerAddress = connectionsPerAddress,
            PublicUrl = publicUrl,
            LongestCall = longestCall,
        };

    [Theory]
    [InlineData("user/setUserName", "name", "a", @"\u0301\u0316", 1000)]
    [InlineData("user/setUserName", "name", "a", @"\u0301", 500)]
    [InlineData("user/setUserIntroduction", "introduction", "a", @"\u0301", 4000)]
    [InlineData("user/setUserName", "name", "a", @"\ufffe", 1)]
    [InlineData("user/setUserName", "name", "a", @"\ud800", 1)]
    [InlineData("user/setUserName", "name", "", @"\u3164", 3)]
    [InlineData("user/setUserName", "name", "", @"\u200b", 3)]
    [InlineData("user/searchFriend", "friend_code", "", @"\udc00", 1)]
    [InlineData("user/connectPf", "auth_code", "", @"\ud800", 1)]
    [InlineData("user/connectPf", @"\ud800uth_code", "", "", 0)]
    public async Task Hostile_texts_are_refused(string path, string field, string start, string repeated, int times)
    {
        using var client = Client();
        await client.Login();
        var text = start + string.Concat(Enumerable.Repeat(repeated, times));
        var answer = await client.SendJson(
            path,
            $$"""{"player_id":{{client.PlayerId}},"session_id":"{{client.Session}}","version_id":{{Protocol.Version}},"{{field}}":"{{text}}"}"""
        );
        PlainClient.Status(answer).ShouldBe(-9);
    }

    [Fact]
    public async Task Many_accounts_of_one_address_get_only_ten_guesses_a_day_and_keep_no_owner_out()
    {
        using var victim = Client();
        var code = (string)(await victim.Login())["takeover"]!["list"]![0]!["code"]!;
        await victim.Do("user/updateTakeoverPassword", new { password = "0473" });
        async Task<int> Guess(string password, int machine = 1)
        {
            using var guesser = new PlainClient(Host.BaseUrl, machine: machine);
            await guesser.Login();
            var answer = await guesser.Send(
                "user/getTakeoverCodeOther",
                new
                {
                    takeover_type = 1,
                    takeover_code = code,
                    password,
                }
            );
            return (int?)answer["takeover_status"]?["status"] ?? PlainClient.Status(answer);
        }
        for (var i = 0; i < 10; i++)
            (await Guess($"000{i}")).ShouldBe(0);
        (await Guess("0473")).ShouldBe(-9);
        (await Guess("0473", machine: 2)).ShouldBe(2);
        Clock.Now += TimeSpan.FromDays(1);
        (await Guess("0473")).ShouldBe(2);
    }

    [Fact]
    public async Task Strangers_cannot_fill_the_disk()
    {
        using var client = Client();
        async Task<int> Connect(int length) =>
            PlainClient.Status(await client.Send("user/connectPf", new { device_uuid = new string('x', length) }));

        (await Connect(1000)).ShouldBe(-9);
        // The server may hang up before the sender has looked for its answer.
        (await Should.ThrowAsync<HttpRequestException>(() => Connect(100_000))).StatusCode.ShouldBeOneOf(
            HttpStatusCode.RequestEntityTooLarge,
            null
        );
        for (var i = 1; i <= 60; i++)
            (await Connect(i)).ShouldBe(1);
        (await Connect(61)).ShouldBe(-2);
        (await Connect(60)).ShouldBe(1); // the same device tries other codes
        Clock.Now += TimeSpan.FromDays(1);
        (await Connect(61)).ShouldBe(1);
    }

    [Fact]
    public async Task Only_a_proxy_of_this_machine_is_believed_when_it_names_the_caller()
    {
        publicUrl = new("https://game.example/");
        await Restart();
        async Task<int> ConnectManyFrom(int machine)
        {
            using var client = new PlainClient(Host.BaseUrl, machine: machine);
            var status = 0;
            for (var i = 0; i <= 60; i++)
            {
                client.Headers.Remove("X-Forwarded-For");
                client.Headers.Add("X-Forwarded-For", $"10.0.0.{i}");
                status = PlainClient.Status(await client.Send("user/connectPf", new { device_uuid = $"{machine}-{i}" }));
            }
            return status;
        }
        (await ConnectManyFrom(machine: 1)).ShouldBe(1);
        (await ConnectManyFrom(machine: 2)).ShouldBe(-2);
    }

    [Fact]
    public async Task An_account_keeps_only_so_much_and_carries_no_call_out_twice_for_that()
    {
        using var client = Client();
        await client.Login();
        async Task<int> Tell(int counter = 0)
        {
            var text = Convert.ToBase64String(System.Security.Cryptography.RandomNumberGenerator.GetBytes(200_000));
            object[] values = [new { key = $"{client.Counter % 3}", value = text }];
            return PlainClient.Status(
                await client.Send(
                    "scenario/break",
                    new
                    {
                        scenario_id = 1,
                        progress = client.Counter,
                        scenario_value = values,
                    },
                    counter
                )
            );
        }
        for (var i = 0; i < 20; i++)
            (await Tell()).ShouldBe(1);
        (await Tell(client.Counter - 15)).ShouldBe(-12);
        Host.ledger.Read(database =>
                database.One<int>(
                    "SELECT (SELECT sum(octet_length(value)) FROM story_value) + (SELECT sum(octet_length(answer)) FROM reply)"
                )
            )
            .ShouldBeLessThan(1_500_000);
    }

    [Fact]
    public async Task Many_small_answers_under_one_counter_count_towards_what_an_account_keeps()
    {
        using var client = Client();
        await client.Login();
        await Host.ledger.Run(Ledger.Server, database =>
        {
            for (var i = 0; i < 1000; i++)
                database.Run(
                    "INSERT INTO reply VALUES ($1, $2, $3, zeroblob(4000))",
                    client.PlayerId,
                    client.Counter + 1,
                    $"call {i}"
                );
            return 0;
        });
        await client.Do("user/setUserName", new { name = "Mira" });
        Host.ledger.Read(database => database.One<int>("SELECT sum(octet_length(answer)) FROM reply")).ShouldBeLessThan(500_000);
    }

    [Fact]
    public async Task Only_so_many_requests_wait_for_a_player_and_the_newest_is_among_them()
    {
        using var client = Client();
        await client.Login();
        for (var i = 0; i < 55; i++)
        {
            using var stranger = new PlainClient(Host.BaseUrl, machine: 2);
            await stranger.Login();
            await stranger.Do("user/requestFriend", new { friend_id = client.PlayerId });
        }
        var waiting = (await client.Do("user/awaitingApprovalFriend"))["friend"]!["list"]!.AsArray();
        waiting.Count.ShouldBe(50);
        waiting.ShouldContain(row => (int)row!["id"]! == client.PlayerId + 55);
    }

    [Fact]
    public async Task Calls_that_break_off_leave_nothing_in_the_log()
    {
        for (var i = 0; i < 20; i++)
        {
            using var line = new Socket(SocketType.Stream, ProtocolType.Tcp);
            await line.ConnectAsync(IPAddress.Loopback, new Uri(Host.BaseUrl).Port);
            await line.SendAsync("POST /user/login HTTP/1.1\r\nHost: a\r\nContent-Length: 900\r\n\r\nx"u8.ToArray());
            await Task.Delay(10);
            line.Close(0); // resets the connection
        }
        await Restart();
        errors.ShouldBeEmpty();
    }

    [Fact, UnsupportedOSPlatform("windows")]
    public async Task Other_users_of_the_machine_do_not_get_to_accounts_that_an_older_server_left_open()
    {
        const UnixFileMode Closed =
            UnixFileMode.UserRead
            | UnixFileMode.UserWrite
            | UnixFileMode.UserExecute
            | UnixFileMode.GroupRead
            | UnixFileMode.GroupExecute;
        File.SetUnixFileMode(Options.DataFolder, Closed | UnixFileMode.OtherRead | UnixFileMode.OtherExecute);
        await Restart();
        File.GetUnixFileMode(Options.DataFolder).ShouldBe(Closed);
    }

    [Fact]
    public async Task A_call_by_an_impossible_name_is_refused()
    {
        using var client = Client();
        client.Headers.Host = "xn--a";
        (await Should.ThrowAsync<HttpRequestException>(() => client.Send("system/getUrl"))).StatusCode.ShouldBe(
            HttpStatusCode.BadRequest
        );
        errors.ShouldBeEmpty();
    }

    [Fact]
    public void A_fault_is_reported_once_an_hour()
    {
        var log = new ErrorLog(errors.Enqueue, new ServerClock(Clock));
        void Fail(int call)
        {
            try
            {
                throw new InvalidOperationException($"fault of call {call}");
            }
            catch (InvalidOperationException fault)
            {
                log.LogError(fault, "call {Call} has failed", call);
            }
        }
        Fail(1);
        Fail(2);
        log.LogError("something else");
        errors.Count.ShouldBe(2);
        Clock.Now += TimeSpan.FromHours(1);
        Fail(3);
        errors.Count.ShouldBe(3);
    }

    [Fact]
    public async Task Who_sends_a_call_too_slowly_is_cut_off()
    {
        longestCall = TimeSpan.FromSeconds(.5);
        await Restart();
        using var line = new Socket(SocketType.Stream, ProtocolType.Tcp);
        await line.ConnectAsync(IPAddress.Loopback, new Uri(Host.BaseUrl).Port);
        await line.SendAsync("POST /user/login HTTP/1.1\r\nHost: a\r\nContent-Length: 30000\r\n\r\n"u8.ToArray());
        async Task Drip()
        {
            for (var i = 0; i < 1000; i++)
            {
                await line.SendAsync(new byte[10]);
                await Task.Delay(10);
            }
        }
        await Should.ThrowAsync<SocketException>(Drip);
    }

    [Theory, InlineData("ffffffffff"), InlineData("none")]
    public async Task A_call_of_impossible_length_is_refused(string length)
    {
        using var line = new TcpClient();
        await line.ConnectAsync(IPAddress.Loopback, new Uri(Host.BaseUrl).Port);
        using var reader = new StreamReader(line.GetStream());
        var call = $"POST /user/login HTTP/1.1\r\nHost: a\r\nTransfer-Encoding: chunked\r\n\r\n{length}\r\nx";
        await line.GetStream().WriteAsync(System.Text.Encoding.ASCII.GetBytes(call));
        (await reader.ReadLineAsync()).ShouldBe("HTTP/1.1 400 Bad Request");
        errors.ShouldBeEmpty();
    }

    [Fact]
    public async Task One_machine_cannot_take_all_connections()
    {
        connectionsPerAddress = 2;
        await Restart();
        // The server takes lines that come at once in any order.
        using var first = await Connect(1);
        (await IsServed(first)).ShouldBeTrue();
        using var second = await Connect(1);
        (await IsServed(second)).ShouldBeTrue();
        using var third = await Connect(1);
        (await IsServed(third)).ShouldBeFalse();
        using var neighbour = await Connect(2);
        (await IsServed(neighbour)).ShouldBeTrue();

        first.Close();
        var isFree = false;
        for (var tries = 0; tries < 100 && !isFree; tries++)
        {
            await Task.Delay(20);
            using var next = await Connect(1);
            isFree = await IsServed(next);
        }
        isFree.ShouldBeTrue();

        async Task<Socket> Connect(byte machine)
        {
            var line = new Socket(SocketType.Stream, ProtocolType.Tcp);
            line.Bind(new IPEndPoint(new IPAddress([127, 0, 0, machine]), 0));
            try
            {
                await line.ConnectAsync(IPAddress.Loopback, new Uri(Host.BaseUrl).Port);
            }
            catch (SocketException)
            {
                // The server may hang up before the caller knows that it was through.
            }
            return line;
        }

        static async Task<bool> IsServed(Socket line)
        {
            try
            {
                await line.SendAsync("GET /none HTTP/1.1\r\nHost: a\r\n\r\n"u8.ToArray());
                return await line.ReceiveAsync(new byte[9]) > 0;
            }
            catch (SocketException)
            {
                return false;
            }
        }
    }

    [Fact]
    public void Greedy_machines_leave_room_for_a_newcomer()
    {
        var share = new ConnectionShare(most: 200, total: 2000, proxy: null);
        for (byte machine = 1; machine <= 50; machine++)
        for (var i = 0; i < 200; i++)
            share.Enter(new([10, 0, 0, machine]));
        share.Enter(new([10, 0, 0, 99])).ShouldBeTrue();
    }

    [Fact]
    public async Task A_linked_sign_in_stays_with_its_owner_and_is_not_found_by_trying()
    {
        using PlainClient owner = Client(),
            other = new(Host.BaseUrl, machine: 2);
        object Link(string code) => new { takeover_type = 2, takeover_code = code };
        async Task<int> Try(string call, string code) => PlainClient.Status(await other.Send(call, Link(code)));
        var digest = new string('a', 64);
        await owner.Login();
        await other.Login();
        PlainClient.Status(await owner.Send("user/updateTakeoverCode", Link("mira"))).ShouldBe(-9);
        await owner.Do("user/updateTakeoverCode", Link(digest));

        var found = (await other.Do("user/getTakeoverCodeOther", Link(digest)))["takeover_status"]!;
        ((int)found["status"]!).ShouldBe(2);
        (await Try("user/updateTakeoverCode", digest)).ShouldBe(-9);
        ((string)(await owner.Login())["takeover"]!["list"]![1]!["code"]!).ShouldBe(digest);

        // That was one try; whoever looks a free one up and links it then needs one for both.
        for (var i = 1; i < 10; i++)
        {
            var free = digest[..^1] + i;
            (await Try("user/getTakeoverCodeOther", free)).ShouldBe(1);
            (await Try("user/updateTakeoverCode", free)).ShouldBe(1);
        }
        (await Try("user/updateTakeoverCode", digest[..^1] + "b")).ShouldBe(-9);
        (await Try("user/getTakeoverCodeOther", digest[..^1] + "b")).ShouldBe(-9);
    }

    [Fact]
    public async Task Faults_cannot_be_ordered_and_clients_are_sent_the_way_they_came()
    {
        using var client = Client();
        (await client.Debug(new { status = -4 })).StatusCode.ShouldBe(HttpStatusCode.NotFound);
        client.Retarget(Host.BaseUrl.Replace("127.0.0.1", "localhost"));
        (await client.Do("system/getUrl"))["url"]!["list"]!
            .AsArray()
            .ShouldAllBe(row => ((string)row!["url"]!).StartsWith("http://localhost:"));
    }
}
