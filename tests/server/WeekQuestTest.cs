using Shouldly;
using Xunit;

namespace Tests.Server;

public sealed class WeekQuestTest : ServerTest
{
    [Fact]
    public async Task Home_tells_of_a_newly_opened_difficulty_and_of_days_when_all_is_open()
    {
        var rules = Directory.CreateDirectory(Path.Combine(Options.TablesFolder!, "server")).FullName;
        File.WriteAllText(Path.Combine(rules, "weekquest.json"), """{ "all_open": { "first": 1, "last": 3 } }""");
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
        (await Icon()).ShouldBe((1, 1));
        Clock.Now += TimeSpan.FromDays(7);
        (await Icon()).ShouldBe((1, 0));
        await client.Do("weekQuest/viewUnlock", new { week_no = 1, difficulty_type = 2 });
        (await Icon()).ShouldBe((0, 0));
    }
}
