namespace Tests.Server;

using Shouldly;
using Xunit;

/// <summary>What the server says of card stories and videos.</summary>
public sealed class LibraryTests() : PlayerTests("played", new(2027, 1, 13, 19, 0, 0, TimeSpan.Zero))
{
    [Fact]
    public async Task A_like_counts_for_everyone_until_it_is_taken_back()
    {
        const int card = 1014;
        using var friend = new PlainClient(Host.BaseUrl);
        await friend.Login();
        static async Task<int> Likes(PlainClient client) =>
            (int)
                (await client.Do("character/getCardStory"))["card_story"]!["list"]!
                    .AsArray()
                    .Single(row => (int)row!["card_id"]! == card)!["good_count"]!;

        await Client.Do("card/onStoryFavorite", new { card_id = card });
        await friend.Do("card/onStoryFavorite", new { card_id = card });
        (await Likes(Client)).ShouldBe(2);
        await Client.Do("card/offStoryFavorite", new { card_id = card });
        (await Likes(Client)).ShouldBe(1);
        (await Likes(friend)).ShouldBe(1);
    }

    [Fact]
    public async Task A_story_that_asks_for_a_deeper_bond_stays_shut()
    {
        const int ofAnOwnedCard = 4511;
        PlainClient.Status(await Client.Send("scenario/open", new { scenario_id = ofAnOwnedCard })).ShouldNotBe(1);
    }

    [Fact]
    public async Task Videos_are_news_until_the_player_has_seen_the_list()
    {
        async Task<int> IsNew() => (int)(await Client.Do("info/getHomeData"))["movie_save"]!["is_new"]!;

        (await IsNew()).ShouldBe(1);
        await Client.Do("info/getMovieList");
        (await IsNew()).ShouldBe(0);
    }
}
