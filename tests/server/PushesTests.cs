namespace Tests.Server;

using Shouldly;
using Xunit;

public sealed class PushesTests : ServerTests
{
    protected override string Profile => "played";

    [Fact]
    public async Task The_device_hears_of_waiting_calls_and_coming_announcements()
    {
        using var first = Client();
        await first.Login();
        WriteRules("phone", """{ "opening": ["s21"], "first_chats": 0, "ringing": { "en": "Ringing" } }""");
        WriteRules(
            "home",
            """{ "announcements": [{ "id": 1, "weekdays": [3], "hour": 21, "hours_kept": 24, "message": { "en": "Post" } }] }"""
        );
        await Restart();
        using var client = Client();
        client.PlayerId = first.PlayerId;
        client.Session = first.Session;
        client.Counter = first.Counter;

        var home = await client.Do("info/getHomeData");
        home["local_push"]!["list"]!
            .AsArray()
            .Select(row => ((int)row!["type"]!, (string)row["message"]!, (string)row["notice_time"]!))
            .ShouldBe([(3, "Ringing", "2026-03-02 10:00:00 +00:00"), (5, "Post", "2026-03-04 21:00:00 +00:00")]);
    }
}
