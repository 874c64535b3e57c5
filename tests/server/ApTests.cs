namespace Tests.Server;

using System.Text.Json.Nodes;
using KITRA.Network;
using Shouldly;
using Xunit;

/// <summary>AP as time, duels, gems, levels and VIP move them. One comes every five minutes.</summary>
public sealed class ApTests() : PlayerTests("played", new(2027, 1, 13, 19, 0, 0, TimeSpan.Zero))
{
    const int Duel = 11106;

    async Task<int> Ap() =>
        (int)
            (await Client.Do("user/recoveryAp"))["item"]!["list"]!.AsArray().Single(item => (int)item!["id"]! == Purse.Ap)![
                "free_count"
            ]!;

    async Task<(int Level, int MaxAp)> Me()
    {
        var user = (await Client.Do("info/getHomeData"))["user"]!["list"]![0]!;
        return ((int)user["level"]!, (int)user["max_ap"]!);
    }

    int Price => Host.game.Tables.Get<KITRA.Network.Response.MasterBattleStage.List>(Duel).cost_ap;

    Task Dance(int count = 1) => Client.Do("quest/quickBattle", new { part_id = Duel, count });

    Task Buy(int ap) =>
        Client.Do("shop/supply", new { type = 1, quantity = ap / Host.game.Rules.Setting(ServerSettingType.ApRecoveryHc) });

    [Fact]
    public async Task Each_comes_when_it_is_due_whatever_happens_meanwhile()
    {
        var full = (await Me()).MaxAp;
        (string What, double Minutes, Func<Task>? Deed, int Ap)[] evening =
        [
            ("a duel begins the first interval", 0, () => Dance(), full - Price),
            ("a second one does not begin it anew", 3, () => Dance(), full - 2 * Price),
            ("the first is there", 2, null, full - 2 * Price + 1),
            ("the next is not", 4.9, null, full - 2 * Price + 1),
            ("but now", .1, null, full - 2 * Price + 2),
            ("no more than the maximum", 24 * 60, null, full),
            ("unless they are bought", 0, () => Buy(10), full + 10),
            ("time takes none of these", 24 * 60, null, full + 10),
            ("nor gives one before the next interval is over", 0, () => Dance(2), full + 10 - 2 * Price),
            ("which begins with the duel", 5, null, full + 10 - 2 * Price + 1),
            ("until they are full again", 24 * 60, null, full),
            ("VIP holds more", 24 * 60, JoinVip, full),
            ("and fills up in the same steps", 5, null, full + 1),
            ("to the new maximum", 24 * 60, null, full + 20),
            ("which are kept when it ends", 40 * 24 * 60, null, full + 20),
        ];
        foreach (var it in evening)
        {
            Clock.Now += TimeSpan.FromMinutes(it.Minutes);
            if (it.Deed != null)
                await it.Deed();
            (await Ap()).ShouldBe(it.Ap, it.What);
        }
        (await Me()).MaxAp.ShouldBe(full);
    }

    [Fact]
    public async Task A_video_brings_some_three_times_a_day_to_who_has_few()
    {
        Task<JsonObject> Watch() => Client.Send("quest/recoveryApByAd");
        PlainClient.Status(await Watch()).ShouldNotBe(1, "there are plenty");
        for (var day = 0; day < 2; day++, Clock.Now += TimeSpan.FromDays(1))
        for (var video = 1; video <= 4; video++)
        {
            while (await Ap() is >= 50 and var ap) // a new level fills them up
                await Dance(ap / Price);
            (await Changes(Watch)).ShouldBe(Purse.Owed(Purse.Item(Purse.Ap, video <= 3 ? 20 : 0)), $"video {video}");
        }
    }

    [Fact]
    public async Task A_new_level_fills_them_up_and_takes_none_away()
    {
        await JoinVip();
        var before = await Me();
        await Buy(1100);
        var ap = await Ap();
        await Dance(99);
        var risen = await Me();
        risen.Level.ShouldBeGreaterThan(before.Level);
        risen.MaxAp.ShouldBeGreaterThan(before.MaxAp, "what VIP adds stays");
        (await Ap()).ShouldBe(ap - 99 * Price);

        await Dance((await Ap() - 1) / Price);
        (await Me()).Level.ShouldBeGreaterThan(risen.Level);
        (await Ap()).ShouldBe((await Me()).MaxAp);
    }
}
