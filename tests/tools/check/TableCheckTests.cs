namespace Tests.Tools;

using Check;
using Engine;
using Pack.Tables;
using Shouldly;
using Xunit;

public sealed class TableCheckTests : IDisposable
{
    readonly string root = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(root, true);

    /// <summary>The game's own tables with one slip of each kind in them.</summary>
    [Fact]
    public void A_slip_in_the_tables_is_named_with_its_line()
    {
        var content = Path.Combine(Pack.Source.FindRoot(), "content");
        var tables = Path.Combine(root, ".build", "tables");
        new Book(new(content)).WriteTo(tables);
        foreach (var folder in new[] { "design", "server" })
        {
            Directory.CreateDirectory(Path.Combine(root, "content", "tables", folder));
            foreach (var file in Directory.GetFiles(Path.Combine(content, "tables", folder)))
                File.Copy(file, Path.Combine(root, "content", "tables", folder, Path.GetFileName(file)));
        }
        File.Copy(Path.Combine(content, "names.json"), Path.Combine(root, "content", "names.json"));
        const string maps = "content/quest/maps/maps.tsv";
        Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(root, maps))!);
        File.Copy(Path.Combine(content, "..", maps), Path.Combine(root, maps));
        const string street = "client/features/jobs/street/Street.xml",
            map = "client/features/weekquest/map/Map.xml";
        foreach (var template in new[] { street, map })
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(root, template))!);
            File.Copy(Path.Combine(content, "..", template), Path.Combine(root, template));
        }
        void Slip(string file, string from, string to)
        {
            var text = File.ReadAllText(Path.Combine(root, file));
            text.ShouldContain(from);
            File.WriteAllText(Path.Combine(root, file), text.Replace(from, to));
        }
        Slip(".build/tables/master_phone.json", "\"character_id\":2", "\"character_id\":77");
        Slip(".build/tables/master_sns_room.json", "\"room_id\":8", "\"room_id\":9");
        Slip(".build/tables/master_item.json", "\"ja\":\"しょうが湯\"", "\"ja\":\"\"");
        Slip(".build/tables/master_passive_skill.json", "\"trigger_type\":57", "\"trigger_type\":99");
        Slip(".build/tables/master_passive_skill.json", "showstoppers score another 32%", "showstoppers score another 28%");
        Slip(".build/tables/master_home_icon.json", "\"type\":16", "\"type\":18");
        Slip(".build/tables/master_quest.json", "\"event_id\":5", "\"event_id\":4");
        Slip("content/tables/server/event.json", "\"event_id\": 3, \"point\": 3000", "\"event_id\": 33, \"point\": 3000");
        Slip("content/tables/server/event.json", "\"event_id\": 5, \"point\": 3000", "\"event_id\": 4, \"point\": 3000");
        Slip("content/tables/server/event.json", "\"no\": 8,", "\"no\": 7,");
        Slip("content/tables/server/event.json", "\"encore\": { \"event_id\": 2", "\"encore\": { \"event_id\": 1");
        Slip(maps, "103\t1", "103\t2");
        Slip(maps, "\t#2A1838 #D0705C #FFE0A0", "");
        Slip("content/tables/server/phone.json", "8, 7, 9", "8, 9");
        Slip("content/tables/server/weekquest.json", "\"3\": [5, 2, 7]", "\"3\": [5, 2]");
        Slip("content/tables/server/weekquest.json", "\"5\": [3, 1, 4]", "\"5\": [3, 1, 7]");
        Slip(map, "locationCode=\"cafe\"", "");
        Slip(street, "name=\"Shop1\" as=\"shopObjs[]\"", "name=\"Shop1\"");
        File.WriteAllText(
            Path.Combine(root, "content/tables/server/gift.json"),
            "[\n  { \"item_id\": 1 },\n  { \"item_id\": 404 }\n]"
        );

        int LineOf(string file, string word) =>
            Array.FindIndex(File.ReadAllLines(Path.Combine(root, file)), line => line.Contains(word)) + 1;
        var skill = LineOf("content/tables/design/skills.json", "\"Strong Tea\"");
        var levels = LineOf("content/tables/design/skills.json", "\"Eye Contact\"");
        var tea = LineOf("content/names.json", "しょうが湯");
        const string stories = "content/tables/design/stories.json";
        var call = LineOf(stories, "call_keddo_1");
        var chat = LineOf(stories, "chat_lamplight_1");
        var room = LineOf(stories, "\"id\": 9, \"people\"");
        var reward = LineOf("content/tables/server/event.json", "\"event_id\": 33");
        var encore = LineOf("content/tables/server/event.json", "\"encore\"");
        var asks = LineOf("content/tables/server/weekquest.json", "\"asks\"");
        var faults = new List<Fault>();
        var masters = new TableCheck(root, faults);
        masters.Run();
        new ServerTableCheck(root, masters, faults).Run();
        faults
            .Select(fault => fault.ToString())
            .Where(fault => !fault.Contains("there is no file"))
            // The same slip met again in later rows.
            .DistinctBy(fault => fault[fault.IndexOf("): ", StringComparison.Ordinal)..])
            .ShouldBe(
                [
                    $"{stories}({call},1): phone.character_id is 77, but there is no such character",
                    $"{stories}({chat},1): chat.room_id is 8, but there is no such sns_room",
                    $"{stories}({room},1): sns_room.room_id 9 is used 2 times",
                    "content/tables/design/town.json(16,1): job 12 has no place in client/features/jobs/street/Street.xml: that has 11 shopObjs[]",
                    $"content/tables/design/skills.json({skill},1): passive_skill.trigger_type is 99, which is no PassiveSkillTrigger",
                    $"content/tables/design/skills.json({levels},1): level 3 of this skill reads like the one before",
                    $"content/names.json({tea},1): a text of item is not whole in ja: \"\"",
                    ".build/tables/master_home_icon.json(13,1): the home screen cannot show app 18: client/home/icons/AppIconCreator.cs does not know it",
                    "content/tables/design/town.json(25,1): client/features/weekquest/map/Map.xml has no locationCode=\"cafe\"",
                    "content/tables/design/town.json(52,1): the event postmans_holiday has no map: see content/tables/design/maps.json",
                    $"content/tables/server/event.json({reward},16): event.hunt.event_id is 33, but no event.id is",
                    $"content/tables/server/event.json({reward + 1},1): event 4 has drawers: nobody gets its point rewards",
                    $"content/tables/server/event.json({reward - 2},1): the number 7 belongs to another reward of the event: a new one takes the next free number from 900 on",
                    $"content/tables/server/event.json({encore},1): event 1 has drawers: nobody gets its encore",
                    "content/quest/maps/maps.tsv(1,1): chapter 1 of quest 103 has no row here: its map has no scenery",
                    "content/quest/maps/maps.tsv(11,1): another map looks just like this: give quest 105 a light of its own",
                    "content/tables/server/phone.json(3,3): phone.rooms is 8, but no sns_room.room_id is",
                    "content/tables/server/phone.json(3,3): phone.rooms lacks 7, which is a sns_room.room_id",
                    $"content/tables/server/weekquest.json({asks},1): weekquest.asks has no request 3 for place 3",
                    $"content/tables/server/weekquest.json({asks},1): weekquest.asks has request 7 at two places on weekday 5",
                    "content/tables/server/gift.json(3,5): gift.item_id is 404, but no item.item_id is",
                ],
                ignoreOrder: true
            );
        // No content was packed here: every code that names a file misses it.
        faults.ShouldContain(fault =>
            fault.ToString() == "content/tables/design/items.json(16,1): there is no file content/items/icons/ginger_tea.svg"
        );
    }
}
