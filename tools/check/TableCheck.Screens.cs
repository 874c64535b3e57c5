namespace Check;

using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using KITRA.Data;
using KITRA.Network;
using KITRA.Network.Response;
using KITRA.SceneBattle;
using KITRA.SceneHome.UI;
using SkillData = KITRA.SceneBattle.PassiveSkillController.SkillData;

// What a row needs in other tables and in the client's code: without it, it would not be on the screen.
partial class TableCheck
{
    void CheckScreens()
    {
        CheckApps();
        CheckEvents();
        CheckMaps();
        CheckSkillPictures();
        CheckSkillLevels();
        CheckSkies();
        CheckStreet();
    }

    /// <summary>Players pay for each level of their cards' skills and read what it brings.</summary>
    void CheckSkillLevels()
    {
        var ids = Rows("chara_card")
            .Where(card => !((string)card!["card_code"]!).StartsWith("rival_"))
            .Concat(Rows("memory_card"))
            .Select(card => (int)card!["passive_skill_id"]!)
            .ToHashSet();
        var skills = Rows("passive_skill").GroupBy(row => (int)row!["passive_skill_id"]!);
        foreach (var skill in skills.Where(skill => ids.Contains(skill.Key)))
        foreach (var (before, row) in skill.Zip(skill.Skip(1)))
            if ((string)before!["info"]!["en"]! == (string)row!["info"]!["en"]!)
                faults.Add(
                    new(
                        PlaceOf("passive_skill", row, (string?)row["name"]!["en"]),
                        $"level {row["level"]} of this skill reads like the one before"
                    )
                );
    }

    /// <summary>The street is as long as its drawing; a shop beyond its end could not be scrolled to.</summary>
    void CheckStreet()
    {
        const string file = "client/features/jobs/street/Street.xml";
        const int shopWidth = 300;
        var lines = File.ReadAllLines(Path.Combine(root, file));
        var end = lines.Select(line => Street().Match(line)).First(match => match.Success).Groups[1].Value;
        for (var i = 0; i < lines.Length; i++)
            if (Shop().Match(lines[i]) is { Success: true } shop && int.Parse(shop.Groups[1].Value) + shopWidth > int.Parse(end))
                faults.Add(
                    new(
                        new(file, i + 1, 1),
                        $"this shop lies beyond the end of the street at {end}: lengthen content/jobs/scenery/street.svg, and \"content\" here"
                    )
                );
    }

    [GeneratedRegex("""as="content".* size="(\d+) """)]
    private static partial Regex Street();

    [GeneratedRegex("""as="shopObjs\[\]".* pos="(\d+) """)]
    private static partial Regex Shop();

    void CheckApps()
    {
        foreach (var row in Rows("home_icon").DistinctBy(row => (int)row!["type"]!))
        {
            var app = (HomeIcon)(int)row!["type"]!;
            // An event shows its own picture.
            if (app == HomeIcon.Event)
                continue;
            var picture = AppIconCreator.GetTexPath(AppIconCreator.HomeIconToTexType(app), "");
            if (picture == "")
                faults.Add(
                    new(
                        PlaceOf("home_icon", row, AppName((int)app)),
                        $"the home screen cannot show app {(int)app}: client/home/icons/AppIconCreator.cs does not know it"
                    )
                );
            else
                Expect($"General_img/{picture}.png", "home_icon", row, AppName((int)app));
        }
    }

    string AppName(int type) => Design("town")["apps"]!.AsObject().FirstOrDefault(app => (int)app.Value! == type).Key ?? "";

    JsonNode Design(string name) =>
        JsonNode.Parse(
            File.ReadAllText(Path.Combine(root, "content", "tables", "design", name + ".json")),
            documentOptions: new() { CommentHandling = System.Text.Json.JsonCommentHandling.Skip, AllowTrailingCommas = true }
        )!;

    void CheckEvents()
    {
        var tokens = Rows("event_item").ToLookup(row => (int)row!["event_id"]!, row => (int)row!["item_id"]!);
        var drawers = Values("box_gacha.cost.item_id").Select(cost => (int)cost.Value).ToHashSet();
        foreach (var row in Rows("event").Where(row => row!["yearly"] == null))
        {
            var id = (int)row!["id"]!;
            void Need(bool isThere, string what, string file)
            {
                if (!isThere)
                    faults.Add(new(PlaceOf("event", row), $"the event {row["code"]} has no {what}: see {file}"));
            }
            Need(Values("quest.event_id").Any(quest => (int)quest.Value == id), "map", "content/tables/design/maps.json");
            Need(
                Rows("gacha")
                    .Any(board =>
                        (int)board!["event_id"]! == id && (GachaType)(int)board["gacha_type"]! != GachaType.EventRepeat
                    ),
                "letters",
                "content/tables/design/draws.json"
            );
            Need(tokens[id].Any(), "item to collect", "content/tables/design/items.json");
            if ((EventType)(int)row["type"]! == EventType.BoxGacha)
                Need(tokens[id].Any(drawers.Contains), "drawers that its item opens", "content/tables/design/draws.json");
        }
    }

    /// <summary>The packer makes the scenery of a chapter's map from its row.</summary>
    void CheckMaps()
    {
        const string file = "content/quest/maps/maps.tsv";
        string[][] rows = [.. File.ReadLines(Path.Combine(root, file)).Select(line => line.Split('\t'))];
        var drawn = rows.Select(row => string.Join(' ', row.Take(2))).ToHashSet();
        foreach (var (index, row) in rows.Index())
            if (rows.Take(index).Any(other => other[2] == row[2] && other.ElementAtOrDefault(4) == row.ElementAtOrDefault(4)))
                faults.Add(
                    new(new(file, index + 1, 1), $"another map looks just like this: give quest {row[0]} a light of its own")
                );
        foreach (var quest in Rows("quest"))
        foreach (var chapter in quest!["chapter"]!.AsArray())
            if (!drawn.Contains($"{quest["quest_code"]} {chapter!["no"]}"))
                faults.Add(
                    new(
                        new(file, 1, 1),
                        $"chapter {chapter["no"]} of quest {quest["quest_code"]} has no row here: its map has no scenery"
                    )
                );
    }

    void CheckSkillPictures()
    {
        foreach (var row in Rows("passive_skill").DistinctBy(row => (int)row!["passive_skill_id"]!))
        {
            var skill = new CardDataManager.PassiveSkillData
            {
                passiveSkill = new MasterPassiveSkill.List
                {
                    effect_type = (int)row!["effect_type"]!,
                    trigger_type = (int)row["trigger_type"]!,
                    trigger_value = (int)row["trigger_value"]!,
                    value = (int)row["value"]!,
                },
            };
            var team = (CardDataManager.PassiveSkillTargetTeam)(int)row["target_team"]!;
            var (category, number) = PassiveIcon.Of(
                new SkillData
                {
                    skill = skill,
                    isPlayer = true,
                    isTargetPlayer = team == CardDataManager.PassiveSkillTargetTeam.my,
                    targetCharaNo = (int)row["target_num"]!,
                }
            );
            var picture = $"content/battle/skills/icon_skill_{category:00}_{number:000}.svg";
            if (!File.Exists(Path.Combine(root, picture)))
                faults.Add(
                    new(
                        PlaceOf("passive_skill", row, (string?)row["name"]!["en"]),
                        $"the skill's picture is missing: there is no file {picture}"
                    )
                );
        }
    }

    /// <summary>Backgrounds that move are made of layers, each with its number.</summary>
    void CheckSkies()
    {
        const int cloud = 1;
        foreach (var row in Rows("home_image"))
        foreach (var layer in row!["animation_list"]!.AsArray().Where(layer => (int)layer!["layer_no"]! > 0))
        {
            var picture =
                $"content/dressup/sky/{((int)layer!["layer_type"]! == cloud ? "cloud" : "star")}_{(int)layer["layer_no"]!:00}.svg";
            if (!File.Exists(Path.Combine(root, picture)))
                faults.Add(new(PlaceOf("home_image", row), $"there is no file {picture}"));
        }
    }
}
