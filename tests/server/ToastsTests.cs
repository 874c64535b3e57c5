namespace Tests.Server;

using GameServer;
using Shouldly;
using Xunit;
using MasterGacha = KITRA.Network.Response.MasterGacha;

/// <summary>It begins on the last evening of an event.</summary>
public sealed class ToastsTests() : PlayerTests("played", new(2027, 1, 17, 20, 0, 0, TimeSpan.Zero))
{
    [Fact]
    public async Task A_notice_is_gone_once_its_event_has_ended_or_its_letter_is_opened()
    {
        const int success = 1;
        const int enoughScraps = 7,
            freeLetter = 8,
            lastDay = 9,
            newVideo = 18;
        async Task<List<int>> Kept() =>
            [.. (await Client.Do("info/getHomeData"))["toast"]!["list"]!.AsArray().Select(row => (int)row!["type"]!)];

        foreach (var type in (int[])[enoughScraps, freeLetter, lastDay, newVideo])
            await Client.Do("info/setToast", new { toast_type = type });
        (await Kept()).ShouldBe([enoughScraps, freeLetter, lastDay, newVideo]);

        var free = Host.game.Tables.All<MasterGacha.List>().SelectMany(board => board.mode).Where(mode => mode.is_free == 1);
        foreach (var mode in free)
            while (PlainClient.Status(await Client.Send("gacha/buy", new { mode.mode_id })) == success) { }
        (await Kept()).ShouldBe([enoughScraps, lastDay, newVideo]);

        Clock.Now += TimeSpan.FromHours(12);
        (await Kept()).ShouldNotContain(lastDay);
    }
}
