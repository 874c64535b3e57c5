namespace Tests.Server;

using Shouldly;
using Xunit;

public sealed class PhoneStoryTests : ServerTests
{
    [Fact]
    public async Task A_chat_about_a_story_comes_once_that_is_told_and_not_with_the_duel_before_it()
    {
        WriteRules("phone", """{ "first_chats": 0, "after": { "s12": "s2" } }""");
        await Restart();
        using var client = Client();
        await client.Login();
        async Task<int> Chats() =>
            (await client.Do("character/getChat"))["chat"]!["timeline_list"]!
                .AsArray()
                .Sum(room => room!["chat"]!.AsArray().Count);

        await client.Do("quest/startPart", new { part_id = 101 });
        await client.Do("scenario/end", new { scenario_id = 1 });
        await client.Do("quest/startPart", new { part_id = 102 });
        await client.Do("quest/startBattle", new { part_id = 102, team_no = 1 });
        var victory = new
        {
            part_id = 102,
            result_type = 1,
            score = 250,
        };
        await client.Do("quest/endBattle", victory);
        (await Chats()).ShouldBe(0);
        await client.Do("scenario/end", new { scenario_id = 2 });
        (await Chats()).ShouldBe(1);
    }
}
