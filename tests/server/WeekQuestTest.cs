namespace Tests.Server;

using Shouldly;
using Xunit;

public sealed class WeekQuestTest : ServerTest
{
    [Fact]
    public async Task Home_tells_of_a_newly_opened_difficulty_and_of_days_when_all_is_open()
    {
        WriteRules("weekquest", """{ "all_open": { "first": 1, "last": 3 }, "gates": { "2": 111 } }""");
        await Restart();
        using var client = Client();
        await client.Login();
        async Task<(int New, int Full)> Icon()
        {
            var save = (await client.Do("info/getHomeData"))["week_quest_save"]!;
            return ((int)save["is_new_open"]!, (int)save["is_full_open"]!);
        }

        (await Icon()).ShouldBe((0, 1));
        const int easyOnMonday = 2;
        await client.Do("weekQuest/start", new { week_quest_id = easyOnMonday });
        await client.Do("weekQuest/end", new { week_quest_id = easyOnMonday, success_count = 3 });
        (await Icon()).ShouldBe((0, 1));

        await client.Do("system/stepTutorial", new { tutorial_type = 1, tutorial_step = 19 });
        await client.Do("quest/startPart", new { part_id = 111 });
        await client.Do("quest/startBattle", new { part_id = 111, team_no = 1 });
        var won = new
        {
            part_id = 111,
            result_type = 1,
            score = 250,
        };
        var cleared = await client.Do("quest/endBattle", won);
        const int harderRequests = 19;
        cleared["notice_toast"]!["list"]!.AsArray().ShouldContain(notice => (int)notice!["type"]! == harderRequests);
        (await Icon()).ShouldBe((1, 1));
        Clock.Now += TimeSpan.FromDays(7);
        (await Icon()).ShouldBe((1, 0));
        await client.Do("weekQuest/viewUnlock", new { week_no = 1, difficulty_type = 2 });
        (await Icon()).ShouldBe((0, 0));
    }
}
