namespace Tests.Server;

using System.Text.Json.Nodes;
using Shouldly;
using Xunit;

public sealed class ProtocolTests : ServerTests
{
    [Fact]
    public async Task A_device_finds_the_server_and_logs_in_to_the_same_account_after_a_restart()
    {
        using var client = Client();
        var urls = (await client.Do("system/getUrl"))["url"]!["list"]!.AsArray();
        urls.Select(url => (int)url!["id"]!).ShouldBe([1, 2, 3, 5]);
        ((string)urls[0]!["url"]!).ShouldBe(Host.BaseUrl);

        var first = await client.Login();
        ((int)first["login"]!["is_created"]!).ShouldBe(1);
        var player = client.PlayerId;
        var session = client.Session;
        await client.Do("user/setConfig", new { config = new[] { new { id = 6, value = 1 } } });

        await Restart();
        using var again = Client();
        again.AuthCode = client.AuthCode;
        again.TermId = client.TermId;
        again.PlayerId = player;
        again.Session = session;
        await again.Do("user/getConfig", new { request_counter = 5 }); // the session outlives the server
        // A host whose clock was ahead and is put right takes no time back, and then counts on, closed or not.
        Clock.Now -= TimeSpan.FromDays(5);
        await Restart();
        again.Retarget(Host.BaseUrl);
        var second = await again.Login();
        Time(second).ShouldBe(Time(first));
        await Host.StopAsync();
        Clock.Now += TimeSpan.FromHours(8);
        Host = await GameServer.Host.StartAsync(Options);
        again.Retarget(Host.BaseUrl);
        Time(await again.Login()).ShouldBe(Time(first).AddHours(8));
        again.PlayerId.ShouldBe(player);
        ((int)second["login"]!["is_created"]!).ShouldBe(0);
        second["user_config"]!["list"]!.AsArray().Single(row => (int)row!["id"]! == 6)!["value"]!.GetValue<int>().ShouldBe(1);

        // It ran all that time, though nobody called it.
        Clock.Now += TimeSpan.FromDays(40);
        await Restart();
    }

    static DateTimeOffset Time(JsonObject answer) => DateTimeOffset.Parse((string)answer["server_time"]!["base_time"]!);

    [Fact]
    public async Task With_a_certificate_everything_goes_over_tls()
    {
        using var signed = SelfSigned.Make(Folder);
        await Host.StopAsync();
        Host = await GameServer.Host.StartAsync(Options with { Certificate = signed.File, CertificateKey = signed.KeyFile });
        Host.BaseUrl.ShouldStartWith("https://");
        using var client = new PlainClient(Host.BaseUrl, signed.Certificate);
        (await client.Do("system/getUrl"))["url"]!["list"]!
            .AsArray()
            .ShouldAllBe(row => ((string)row!["url"]!).StartsWith(Host.BaseUrl));
        await client.Login();
    }

    [Fact]
    public void Friends_are_told_an_address_that_the_certificate_covers()
    {
        const string own = "https://127.0.0.1:8080/";
        var plain = GameServer.Invitation.Address(Options, own);
        foreach (var (name, told) in new[] { (new Uri(plain).Host, plain), ("*.example.org", "https://*.example.org:8080/") })
        {
            using var signed = SelfSigned.Make(Folder, name);
            GameServer.Invitation.Address(Options with { Certificate = signed.File }, own).ShouldBe(told);
        }
    }

    [Fact]
    public async Task Only_the_newest_session_of_an_account_is_served()
    {
        using var client = Client();
        await client.Login();
        var player = client.PlayerId;
        var old = client.Session;
        await client.Login();
        var fresh = client.Session;

        foreach (
            var (id, session, status) in new[]
            {
                (player, old, -11),
                (player, "", -11),
                (player + 1, fresh, -11),
                (player, fresh, 1),
            }
        )
        {
            client.PlayerId = id;
            client.Session = session;
            PlainClient.Status(await client.Send("user/getConfig")).ShouldBe(status);
        }
    }

    [Fact]
    public async Task A_broken_body_is_answered_and_the_next_call_works()
    {
        using var client = Client();
        foreach (var body in new byte[][] { [], [1, 2, 3], new byte[64] })
            PlainClient.Status(await client.SendRaw("user/login", body)).ShouldBe(-9);
        // The server may hang up before the sender has looked for its answer.
        (
            await Should.ThrowAsync<HttpRequestException>(() => client.SendRaw("user/login", new byte[600_000]))
        ).StatusCode.ShouldBeOneOf(System.Net.HttpStatusCode.RequestEntityTooLarge, null);
        await client.Login();
    }

    [Fact]
    public async Task Ordered_mishaps_meet_the_named_call_once()
    {
        using var client = Client();
        await client.Login();
        await client.Debug(new { status = -4, path = "user/getConfig" });
        await client.Debug(new { fault = "lost", path = "user/setConfig" });
        await client.Do("system/getUrl");
        PlainClient.Status(await client.Send("user/getConfig")).ShouldBe(-4);
        await client.Do("user/getConfig");
        await Should.ThrowAsync<HttpRequestException>(() =>
            client.Send("user/setConfig", new { config = new[] { new { id = 3, value = 7 } } })
        );
        var config = await client.Do("user/getConfig");
        config.ToJsonString().ShouldContain("\"value\":7");
    }
}
