namespace Tests.Server;

using Shouldly;
using Xunit;

/// <summary>What seeing and closing do to the popups of home.</summary>
public sealed class PopupTests : ServerTests
{
    [Fact]
    public async Task One_popup_an_evening_opens_by_itself_from_the_day_after_chapter_1_until_the_player_wants_it_no_more()
    {
        WriteRules("popup", """[ { "id": 1, "is_pop": 1, "is_once": 1 }, { "id": 2, "is_pop": 1 } ]""");
        await Restart();
        using var client = Client();
        await client.Login();
        async Task<int[]> Opening() =>
            [
                .. (await client.Do("info/getHomeData"))["popup"]!["list"]!
                    .AsArray()
                    .Where(row => (int)row!["is_pop"]! == 1)
                    .Select(row => (int)row!["id"]!),
            ];

        (await Opening()).ShouldBeEmpty();
        await Read(client, 101);
        await Win(client, 102);
        await Win(client, 103);
        (await Opening()).ShouldBeEmpty("the evening ends with the story");
        Clock.Now += TimeSpan.FromDays(1);
        (await Opening()).ShouldBe([1, 2]);
        await client.Do("info/viewPopup", new { popup_id = 1 });
        (await Opening()).ShouldBeEmpty();
        Clock.Now += TimeSpan.FromDays(1);
        (await Opening()).ShouldBe([2]);
        await client.Do("info/closePopup", new { popup_id = 2 });
        Clock.Now += TimeSpan.FromDays(1);
        (await Opening()).ShouldBeEmpty();
    }

    [Fact]
    public async Task An_advert_goes_when_the_player_has_bought_all_that_it_offers()
    {
        const int onlyOne = 2;
        WriteRules("popup", $$"""[ { "id": 1, "type": 3, "target_id": {{onlyOne}} } ]""");
        await Restart();
        using var client = Client();
        await client.Login();

        (await Shown(client)).ShouldBe(1);
        await client.Do("shop/trade", new { lineup_id = onlyOne });
        (await Shown(client)).ShouldBe(0);
    }

    [Fact]
    public async Task A_free_letter_is_offered_only_while_it_waits()
    {
        const int freeLetter = 13;
        WriteRules("popup", """[ { "id": 1, "offer": "FreeLetter", "event_target_id": 1 } ]""");
        await Restart();
        using var client = Client();
        await client.Login();

        (await Shown(client)).ShouldBe(1);
        await client.Do("gacha/buy", new { mode_id = freeLetter });
        await client.Do("gacha/buy", new { mode_id = freeLetter + 1 });
        (await Shown(client)).ShouldBe(0);
    }

    [Fact]
    public async Task An_invitation_to_free_duels_goes_with_the_last_one_to_be_won()
    {
        const int duel = 102;
        WriteRules("popup", """[ { "id": 1, "free_duels": 1 } ]""");
        WriteRules("campaign", """[ { "campaign_type": 4, "quest_id": 1, "chapter_no": 1, "mode_type": 1, "weekdays": [1] } ]""");
        await Restart();
        using var client = Client();
        await client.Login();
        await Read(client, 101);
        await Win(client, duel);
        (await Shown(client)).ShouldBe(1);
        await Win(client, duel + 1);
        (await Shown(client)).ShouldBe(0);
    }

    static async Task<int> Shown(PlainClient client) => (await client.Do("info/getHomeData"))["popup"]!["list"]!.AsArray().Count;

    static async Task Read(PlainClient client, int part)
    {
        await client.Do("quest/startPart", new { part_id = part });
        await client.Do("quest/endPart", new { part_id = part });
    }

    static async Task Win(PlainClient client, int part)
    {
        await client.Do("quest/startPart", new { part_id = part });
        await client.Do("quest/startBattle", new { part_id = part, team_no = 1 });
        await client.Do(
            "quest/endBattle",
            new
            {
                part_id = part,
                result_type = 1,
                score = 250,
            }
        );
        await client.Do("quest/endPart", new { part_id = part });
    }
}
