namespace Tests.Server;

using Shouldly;
using Xunit;

/// <summary>What seeing and closing do to the popups of home.</summary>
public sealed class PopupTest : ServerTest
{
    [Fact]
    public async Task One_popup_an_evening_opens_by_itself_until_the_player_wants_it_no_more()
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
        async Task<int> Adverts() => (await client.Do("info/getHomeData"))["popup"]!["list"]!.AsArray().Count;

        (await Adverts()).ShouldBe(1);
        await client.Do("shop/trade", new { lineup_id = onlyOne });
        (await Adverts()).ShouldBe(0);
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
        async Task<int> Invitations() => (await client.Do("info/getHomeData"))["popup"]!["list"]!.AsArray().Count;
        async Task Win(int part)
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

        await client.Do("quest/startPart", new { part_id = 101 });
        await client.Do("quest/endPart", new { part_id = 101 });
        await Win(duel);
        (await Invitations()).ShouldBe(1);
        await Win(duel + 1);
        (await Invitations()).ShouldBe(0);
    }
}
