namespace Tests.Server;

using System.Text.Json.Nodes;
using GameServer;
using KITRA.Network.Response;
using Shouldly;
using Xunit;
using static Tests.Server.Purse;

/// <summary>What stories sell and give, to a player who has come everywhere.</summary>
public sealed class StoriesTests() : PlayerTests("veteran", new(2027, 1, 13, 19, 0, 0, TimeSpan.Zero))
{
    [Theory]
    [InlineData("photo", "cost_hc", "scenario/buyPhoto", "photo_id", "is_get")]
    [InlineData("movie", "cost_hc", "scenario/buyMovie", "movie_id", "is_get")]
    [InlineData("select", "cost_hc", "scenario/select", "select_id", "is_paid")]
    [InlineData("lp_point", "reward_lp", "scenario/lpPoint", "lp_point_id", "is_get")]
    public async Task What_a_story_sells_or_gives_is_known_and_free_when_it_is_read_again(
        string kind,
        string price,
        string path,
        string field,
        string mark
    )
    {
        const int student = 1;
        async Task<(JsonNode? Offer, JsonNode? Save)> Read(int scenario_id)
        {
            var story = await Client.Do("scenario/start", new { scenario_id });
            var offer = story["scenario"]![kind]!.AsArray().FirstOrDefault(point => (int)point![price]! > 0);
            var saves = story["scenario_save"]!["list"]![0]![kind]!.AsArray();
            return (offer, saves.SingleOrDefault(save => (int)save!["id"]! == (int?)offer?["id"]));
        }

        foreach (var id in Host.game.Tables.All<MasterScenario.List>().Select(story => story.scenario_id))
        {
            var (offer, save) = await Read(id);
            if (offer == null || save == null)
                continue;
            ((int)save[mark]!).ShouldBe(0);
            var request = new JsonObject { [field] = (int)offer["id"]!, ["character_id"] = student };
            (await Changes(() => Client.Do(path, request))).ShouldBe(
                Owed(Item(Gem, -((int?)offer["cost_hc"] ?? 0)), Bond(student, (int)offer["reward_lp"]!))
            );
            (await Changes(() => Client.Do(path, request))).ShouldBeEmpty();
            ((int)(await Read(id)).Save![mark]!).ShouldBe(1);
            return;
        }
        throw new InvalidOperationException($"no story has a {kind}");
    }

    [Fact]
    public async Task The_story_of_a_card_is_paid_once()
    {
        var keys = Host.game.Tables.All<MasterItem.List>().Find(item => item.Type == KITRA.Network.ItemType.CardStory)!.item_id;
        var stories = Host.game.Tables.All<MasterCardStory.List>()[0].story.OrderBy(story => story.no).ToList();
        stories.ShouldContain(story => story.cost_item_count > 0);
        foreach (var story in stories)
        {
            Task Open() => Client.Do("scenario/open", new { scenario_id = story.id });
            (await Changes(Open)).ShouldBe(Owed(Item(keys, -story.cost_item_count)));
            (await Changes(Open)).ShouldBeEmpty();
        }
    }
}
