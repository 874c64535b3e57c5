namespace Tests.Content;

using Tests.Server;
using Xunit;

/// <summary>
/// Plays until a player has a record of every kind, and writes the accounts into .build/save, from where the README of
/// tests/saves tells how to keep them.
/// </summary>
public sealed class SaveMaker(ITestOutputHelper output)
{
    const int Lesson = 1;

    /// <summary>The event that runs on the first evenings, and one that was over before and has drawers.</summary>
    const int PresentEvent = 5,
        PastEvent = 4;
    const int FirstDrawer = 201,
        LetterPrice = 10;

    [Fact]
    public async Task Play_some_evenings_and_do_everything_else_once()
    {
        await using var season = await Season.Begin(seed: 2);
        var player = season.Player;
        await player.Ask("suggestion/start", new { suggestion_id = Lesson });
        for (var touch = 0; touch < 3; touch++)
            await player.Ask("suggestion/touch", new { suggestion_id = Lesson, ll = 30 });
        await season.PlayPrologue();
        for (var evening = 0; evening < 3; evening++)
            output.WriteLine(await season.PlayEvening());

        await DanceAtEvent(season, PresentEvent, most: 5);
        var hunt = (await player.Ask("event/getRevivalDetail", new { event_id = PresentEvent }))["release_event"]!["list"]![0]![
            "hunt"
        ]!;
        var reward_id = (int)hunt["reward"]![0]!["page_reward"]![0]!["hunt_event_reward_id"]!;
        object[] hunt_event_reward = [new { page_no = 1, reward_id }];
        await player.Ask("info/receiveHuntEventReward", new { hunt_event_reward });

        await EmptyDrawer(season);
        await Buy(season);
        await LookAround(player);

        // The game is closed in the middle of a boss duel.
        const int part_id = SeasonTests.FirstBoss;
        var stories = (await player.Ask("quest/startPart", new { part_id }))["part_save"]!["scenario"]!;
        await player.Ask("scenario/end", new { scenario_id = (int)stories[0]!["id"]! });
        await player.Ask("shop/trade", new { lineup_id = Evening.StickLineup });
        object[] item = [new { item_id = Client.SimulatedDuel.RainbowStick }];
        var start = new
        {
            part_id,
            team_no = 1,
            item,
        };
        await player.Ask("quest/startBattle", start);
        season.SaveTo(Path.Combine(Pack.Source.FindRoot(), ".build", "save"));
    }

    /// <summary>The event's first duel, as long as there is AP.</summary>
    static async Task DanceAtEvent(Season season, int id, int most = int.MaxValue)
    {
        var opening = new { part_id = 1_001_101 + id * 10_000 };
        await season.Player.Ask("quest/startPart", opening);
        await season.Player.Ask("quest/endPart", opening);
        var part_id = opening.part_id + 1;
        for (var duel = 0; duel < most; duel++)
        {
            await season.Player.Ask("quest/startPart", new { part_id });
            if (PlainClient.Status(await season.Send("quest/startBattle", new { part_id, team_no = 1 })) != 1)
            {
                await season.Player.Ask("quest/retirePart", new { part_id });
                return;
            }
            var end = new
            {
                part_id,
                result_type = 1,
                score = 1_000_000,
            };
            await season.Player.Ask("quest/endBattle", end);
            await season.Player.Ask("quest/endPart", new { part_id });
        }
    }

    /// <summary>Re-runs an event until the second drawer opens.</summary>
    async Task EmptyDrawer(Season season)
    {
        var which = new { event_id = PastEvent };
        object[] event_list = [new { id = PastEvent }];
        await season.Player.Ask("event/viewRevival", new { event_list });
        await season.Player.Ask("event/selectRevival", new { event_list });
        await season.Player.Ask("event/startRevivalEvent", which);
        await season.Player.Ask("gacha/viewBox", which);
        season.Player.DuelsAnEvening = 0;
        while (true)
        {
            await DanceAtEvent(season, PastEvent);
            var drawers = (await season.Player.Ask("gacha/getBoxList", which))["box_gacha"]!;
            var letters = (int)drawers["point"]! / LetterPrice;
            for (; letters > 0 && (int)drawers["box_id"]! == FirstDrawer; letters--)
                drawers = (await season.Player.Ask("gacha/buyBox", new { box_id = FirstDrawer, count = 1 }))["box_gacha"]!;
            if ((int)drawers["box_id"]! != FirstDrawer)
                return;
            output.WriteLine(await season.PlayEvening());
        }
    }

    static async Task Buy(Season season)
    {
        var account = (string)(await season.Player.Ask("shop/getList"))["user"]!["list"]![0]!["friend_code"]!;
        var gems = new SignedReceipt(account, "gems_310", "a-purchase");
        await season.Player.Ask(
            "shop/buy",
            new
            {
                lineup_id = 102,
                product_id = gems.Product,
                transaction_id = gems.Token,
                signature_items = gems.Data,
                signature = gems.Signature,
            }
        );
        var vip = new SignedReceipt(account, "season_month", "a-plan") { PaidUntil = season.Now.AddMonths(1) };
        await season.Player.Ask(
            "shop/subscriptionBuy",
            new
            {
                lineup_id = 502,
                product_id = vip.Product,
                purchase_token = vip.Token,
                original_json = vip.Data,
                signature = vip.Signature,
            }
        );
    }

    static async Task LookAround(Evening player)
    {
        var card_id = player.Cards.Keys.First();
        object[] card = [new { card_id, value = 1 }],
            parameter = [new { parameter_id = 2, value = 1 }];
        var stranger = (await player.Ask("user/searchFriend"))["friend"]!["list"]![0]!;
        foreach (
            var (path, fields) in new (string, object?)[]
            {
                ("quest/recoveryApByAd", null),
                ("card/onStoryFavorite", new { card_id }),
                ("card/setGoodCount", new { card }),
                ("info/startMovie", new { movie_id = 1 }),
                ("info/breakMovie", new { movie_id = 1, progress = 40 }),
                ("info/viewMovie", new { movie_id = 1 }),
                ("info/viewInfo", new { info_id = 1 }),
                ("info/closePopup", new { popup_id = 1 }),
                ("info/viewEventUrl", new { event_id = 1 }),
                ("ranking/viewPopup", new { event_id = PresentEvent }),
                ("weekQuest/viewUnlock", new { week_no = 1, difficulty_type = 2 }),
                ("gacha/view", new { gacha_id = 1 }),
                ("gacha/viewSpecify", new { gacha_id = 1 }),
                ("scenario/end", new { scenario_id = 1001, parameter }),
                ("user/requestFriend", new { friend_id = (int)stranger["id"]! }),
                ("user/updateTakeoverPassword", new { password = "open sesame" }),
            }
        )
            await player.Ask(path, fields);
    }
}
