namespace Tests.Server;

using Shouldly;
using Xunit;

public sealed class OpeningTests : ServerTests
{
    [Fact]
    public async Task A_new_player_is_led_through_story_battle_and_first_meeting()
    {
        using var client = Client();
        var login = await client.Login();
        login["tutorial"]!["list"]!.AsArray().ShouldNotContain(row => (int)row!["type"]! == 1);
        ((int)login["user"]!["list"]![0]!["is_term_view"]!).ShouldBe(0);
        await client.Do("user/viewTerm");
        await client.Do("user/setUserName", new { name = "Mira", birthday = "2000-03-02 00:00:00 +00:00" });
        PlainClient.Status(await client.Send("quest/startPart", new { part_id = 102 })).ShouldBe(-9); // the story comes first

        await client.Do("quest/startPart", new { part_id = 101 });
        await client.Do("scenario/start", new { scenario = new[] { new { scenario_id = 1 } } });
        var home = await client.Do("info/getHomeData");
        ((int)home["part_save"]!["scenario"]![0]!["status"]!).ShouldBe(1); // so that home can offer to go on
        await client.Do("scenario/end", new { scenario_id = 1 });
        await client.Do(
            "quest/endPart",
            new
            {
                part_id = 101,
                tutorial_type = 1,
                tutorial_step = 2,
            }
        );

        // The first battle leads to the first meeting even when it is lost.
        await client.Do("quest/startPart", new { part_id = 102 });
        await client.Do(
            "quest/startBattle",
            new
            {
                part_id = 102,
                team_no = 1,
                tutorial_type = 1,
                tutorial_step = 13,
            }
        );
        var end = await client.Do(
            "quest/endBattle",
            new
            {
                part_id = 102,
                result_type = 2,
                is_suggestion = 1,
                tutorial_type = 1,
                tutorial_step = 14,
            }
        );
        var meeting = (int)end["start_suggestion"]!["id"]!;
        var save = (await client.Do("suggestion/start", new { suggestion_id = meeting }))["suggestion_save"]!;
        ((int)save["reaction_count"]!).ShouldBe(0);
        foreach (var ll in new[] { 40, -20, 99999 })
            save = (await client.Do("suggestion/touch", new { suggestion_id = meeting, ll }))["suggestion_save"]!;
        ((int)save["lp"]!).ShouldBe(60);
        PlainClient.Status(await client.Send("suggestion/touch", new { suggestion_id = meeting, ll = 40 })).ShouldBe(-9);

        var again = await client.Login();
        again["tutorial"]!["list"]!.AsArray().First()!["step"]!.GetValue<int>().ShouldBe(14);
        ((string)again["user"]!["list"]![0]!["name"]!).ShouldBe("Mira");
        const int birthday = 5,
            beginnersWeek = 7;
        var cards = (await client.Do("info/getLoginBonusList"))["login_bonus"]!["list"]!.AsArray();
        new[] { birthday, beginnersWeek }.ShouldBeSubsetOf(cards.Select(card => (int)card!["login_bonus_type"]!));
    }

    [Fact]
    public async Task Changed_terms_are_shown_again()
    {
        using var client = Client();
        await client.Login();
        await client.Do("user/viewTerm");
        (await Agreed()).ShouldBe((true, true));

        var settings = File.ReadAllText(Path.Combine(Pack.Source.FindRoot(), "content", "tables", "server", "setting.json"));
        WriteRules("setting", settings.Replace("""privacy.html", "value": 1""", """privacy.html", "value": 2"""));
        await Restart();
        using var later = new PlainClient(Host.BaseUrl) { AuthCode = client.AuthCode, TermId = client.TermId };
        (await Agreed(later)).ShouldBe((true, false));
        await later.Do("user/viewTerm");
        (await Agreed(later)).ShouldBe((true, true));

        async Task<(bool, bool)> Agreed(PlainClient? by = null)
        {
            var user = (await (by ?? client).Login())["user"]!["list"]![0]!;
            return ((int)user["is_term_view"]! != 0, (int)user["is_privacy_policy_view"]! != 0);
        }
    }

    [Fact]
    public async Task What_a_beginner_finds_in_place_is_no_news()
    {
        using var client = Client();
        await client.Login();
        var lineups = (await client.Do("shop/getList"))["shop"]!["list"]!
            .AsArray()
            .SelectMany(shop => shop!["lineup"]!.AsArray());
        var isNew = lineups.Where(lineup => (int)lineup!["is_display"]! == 1).Select(lineup => (int)lineup!["is_new"]!);
        isNew.Distinct().ShouldBe([0]);
        var cards = (await client.Do("card/get", new { page_no = 1 }))["chara_card"]!["list"]!.AsArray();
        cards.Select(card => (int)card!["new_flag"]!).Distinct().ShouldBe([0]);
    }

    /// <summary>An opening story that was left goes on from there, and adds to them.</summary>
    [Fact]
    public async Task The_title_learns_the_bonds()
    {
        using var client = Client();
        await client.Login();
        (await client.Do("card/get", new { page_no = 1 }))["character"]!["list"]!.AsArray().ShouldNotBeEmpty();
    }
}
