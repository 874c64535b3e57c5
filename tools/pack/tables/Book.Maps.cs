namespace Pack.Tables;

using System.Text.Json;
using KITRA.Network;

partial class Book
{
    sealed class MapDesign
    {
        public int practised_from,
            master_from,
            skip_percent,
            vip_skip_percent,
            rivals_percent;

        public double[] stars = [];
        public double boss_length;
        public List<Quest> quests = [];
    }

    sealed class Quest
    {
        public int id,
            type,
            @event;
        public string code = "";

        /// <summary>Words of its own, or a place in names.json.</summary>
        public JsonElement name;
        public List<Chapter> chapters = [];
    }

    sealed class Chapter
    {
        public int no,
            level;
        public string play = "";
        public List<Scene> main = [],
            secret = [];
    }

    /// <summary>One place on a map; a story has nothing to add to its screenplay.</summary>
    sealed class Scene
    {
        public int ap,
            power,
            skill,
            stars_needed;
        public string[] tempers = [];

        /// <summary>In place of the common ones.</summary>
        public double[]? stars;
        public string song = "";
        public bool boss,
            led,
            key;

        /// <summary>The numbers of the lanterns that this one follows; null: the one above it.</summary>
        public int[]? after;
    }

    const int Story = 3,
        ToNext = 4,
        ToLast = 5,
        StageDoorKey = 25;
    static readonly string[] temperColours =
    [
        "#F2B65A",
        "#E8B23A",
        "#3FA66B",
        "#2FA6B5",
        "#D8473F",
        "#D64B91",
        "#EE7F2D",
        "#7C86E0",
    ];

    /// <summary>The scenes of the main quest with their names, in order.</summary>
    readonly List<(int Id, string No, Words Name)> mainScenes = [];
    readonly List<object> stages = [];

    void AddMaps()
    {
        var rules = design.Read<MapDesign>("maps");
        var nodes = JsonDocument
            .Parse(File.ReadAllText(Path.Combine(design.Content, "quest", "maps", "nodes.json")))
            .RootElement.GetProperty("nodes")
            .EnumerateArray()
            .Select(node => (X: node[0].GetSingle(), Y: node[1].GetSingle()))
            .ToArray();
        Add(
            "quest",
            rules.quests.Select(
                (quest, at) =>
                    new
                    {
                        sec = at + 1,
                        quest_id = quest.id,
                        quest_code = quest.code,
                        quest_type = quest.type,
                        quest_name = quest.name.ValueKind == JsonValueKind.String
                            ? design.Name(quest.name.GetString()!)
                            : quest.name.Deserialize<Words>(Design.Json),
                        event_id = quest.@event,
                        chapter = quest
                            .chapters.Select(
                                (chapter, no) =>
                                    new
                                    {
                                        chapter.no,
                                        chapter_name = design.PlayOf(ChapterPlay(chapter)).Title,
                                        need_level = chapter.level,
                                        animation = new
                                        {
                                            cloud_movement_speed_type = 1,
                                            cloud_movement_direction_type = 1,
                                            star_rotation_speed_type = 1,
                                            star_rotation_direction_type = 1,
                                            star_position_type = 0,
                                        },
                                        animation_list = Sky(quest.id + chapter.no),
                                        mode = new[] { chapter.main, chapter.secret }
                                            .Select((scenes, i) => (scenes, Type: i + 1))
                                            .Where(map => map.scenes.Count > 0)
                                            .Select(map => new
                                            {
                                                mode_type = map.Type,
                                                limit_count = map.Type == 2 ? 3 : 0,
                                                battle_type = map.Type,
                                                battle_cut_rate = rules.skip_percent,
                                                vip_battle_cut_rate = rules.vip_skip_percent,
                                                csv = "",
                                                part = Map(
                                                    rules,
                                                    quest,
                                                    chapter,
                                                    map.scenes,
                                                    map.Type,
                                                    nodes,
                                                    no > 0,
                                                    quest.@event == 0
                                                ),
                                            })
                                            .ToList(),
                                    }
                            )
                            .ToList(),
                        part_line_color = Enumerable
                            .Range(0, 8)
                            .SelectMany(temper =>
                                new[] { 1, 2, Story }
                                    .Where(type => type == Story == (temper == 0))
                                    .Select(type => new
                                    {
                                        image_no = temper,
                                        part_type = type,
                                        line_color = temperColours[temper],
                                    })
                            ),
                    }
            )
        );
        Add("battle_stage", stages);
    }

    /// <summary>Three of the four cloud layers and all four stars; the seed varies their speeds, ways and places.</summary>
    static object[] Sky(int seed)
    {
        const int cloud = 1,
            star = 2;
        return
        [
            .. from type in new[] { cloud, star }
            from layer in Enumerable.Range(1, 4)
            where type == star || layer != seed % 4 + 1
            select new
            {
                layer_type = type,
                layer_no = layer,
                speed_type = (seed + layer) % 3 + 1,
                direction_type = type == cloud ? seed % 2 + 1 : layer % 2 + 1,
                position_type = (seed + layer) % 3,
            },
        ];
    }

    string ChapterPlay(Chapter chapter) => design.PlayIn(chapter.play).Id;

    List<object> Map(
        MapDesign rules,
        Quest quest,
        Chapter chapter,
        List<Scene> scenes,
        int type,
        (float X, float Y)[] nodes,
        bool back,
        bool next
    )
    {
        var parts = new List<object>();
        var play = design.PlayIn(chapter.play);
        if (type == 1 && play.Parts.Count != scenes.Count)
            throw design.Fault(chapter.play, $"the screenplay has {play.Parts.Count} scenes, this map {scenes.Count}");
        var layout = new MapLayout(scenes.ConvertAll(scene => scene.after), back, next);
        if (layout.Fault() is { } fault)
            throw design.Fault(chapter.play, $"on the {(type == 1 ? "main" : "secret")} map {fault}");
        int Id(int no) => ((quest.id * 10 + chapter.no) * 10 + type) * 100 + no;

        void Put(int no, int kind, Words name, Words? bill, int image, object[] stories, Scene? scene, Words? sign = null)
        {
            var place = layout.PlaceOf(no, nodes);
            int[] before = [.. layout.Before(no).Select(Id), -1, -1, -1];
            var code = FormattableString.Invariant($"{type}{quest.id:000}{chapter.no:000}{no:000}");
            parts.Add(
                new
                {
                    id = Id(no),
                    code = int.Parse(code),
                    part_code = code,
                    part_csv_code = 0,
                    part_name = name,
                    part_bill = bill ?? (object)"",
                    part_sign = sign ?? (object)"",
                    part_type = kind,
                    image_no = image,
                    pos_x = place.X,
                    pos_y = place.Y,
                    prev_id_1 = before[0],
                    prev_id_2 = before[1],
                    prev_id_3 = before[2],
                    scenario = stories,
                    need_star = scene?.stars_needed ?? 0,
                    unlock_item = scene?.key == true ? new object[] { new { item_id = StageDoorKey, count = 1 } } : [],
                }
            );
        }

        if (back)
            Put(MapLayout.SignBack, ToLast, play.Title, null, 0, [], null);
        for (var i = 0; i < scenes.Count; i++)
        {
            var part = type == 1 ? play.Parts[i] : null;
            var scene = scenes[i];
            var title = part?.Name ?? design.Name("songs/" + scene.song);
            var name =
                part != null ? title : new Words("アンコール：{s}", "Encore: {s}", "安可：{s}", "앙코르: {s}").Put("{s}", title);
            var isBoss = part?.Kind == "boss" || scene.boss;
            // A headline duel has a story before and one after it; other scenes tell theirs or none.
            var told = part?.Kind switch
            {
                "story" => part.Names,
                "boss" => part.Names[1..],
                _ => [],
            };
            var stories = told.Select((id, no) => (object)new { id = StoryId(id), no = no + 1 }).ToArray();
            if (scene.power > 0)
                stages.Add(Stage(rules, Id(i + 1), scene, isBoss, type, quest.id));
            else if (part?.Kind != "story")
                throw design.Fault(chapter.play, $"the duel \"{name.en}\" has no power");
            if (quest.id == 1 && type == 1)
                mainScenes.Add((Id(i + 1), FormattableString.Invariant($"{chapter.no}-{i + 1}"), name));
            Put(
                i + 1,
                scene.power == 0 ? Story
                    : isBoss ? 2
                    : 1,
                name,
                part?.Bill,
                scene.tempers.Length == 0 ? 0 : TemperOf(scene.tempers[0]),
                stories,
                scene,
                layout.IsChoice(i + 1) ? title : null
            );
        }
        if (next)
            Put(MapLayout.SignOn, ToNext, play.Title, null, 0, [], null);
        // On a map that was never played the player's mark stands at the first row, which shall not be the sign that leads back.
        if (back)
        {
            parts.Add(parts[0]);
            parts.RemoveAt(0);
        }
        return parts;
    }

    /// <summary>A duel from its power: rivals whose levels come nearest to their share of it, and the scores for the stars.</summary>
    object Stage(MapDesign rules, int id, Scene scene, bool isBoss, int battleType, int quest)
    {
        int[] stage = [.. scene.tempers.Select(TemperOf)];
        var tempers = stage.Concat(stage).Take(3).ToArray();
        var target = scene.power * rules.rivals_percent / 100;
        // They rise one after the other, the leader first: a level of all three at once would be a tenth of an early duel's power.
        int[] LevelsAt(int step) => [.. tempers.Select((_, place) => (step + tempers.Length - 1 - place) / tempers.Length)];
        var levels = Enumerable
            .Range(tempers.Length, 99 * tempers.Length + 1)
            .Select(LevelsAt)
            .MinBy(levels =>
                Math.Abs(tempers.Zip(levels, (temper, level) => RivalStatus(temper, level, stage, battleType)).Sum() - target)
            )!;
        // The leader learns first: the other two are one rank behind until the duels are twice as hard.
        RivalRank RankAt(int place)
        {
            var power = place == 0 ? scene.power : scene.power / 2;
            // A boss is the only master of its troupe: the other two dance for score.
            if (isBoss ? place == 0 : power >= rules.master_from)
                return RivalRank.Master;
            return power >= rules.practised_from ? RivalRank.Practised : RivalRank.Novice;
        }
        int Score(int star) =>
            (int)Math.Round(scene.power * (scene.stars ?? rules.stars)[star] * (isBoss ? rules.boss_length : 1) / 10) * 10;
        return new
        {
            id,
            sec = quest,
            cost_ap = scene.ap,
            chara_id_list = new
            {
                list = tempers.Select(
                    (temper, place) =>
                        new
                        {
                            card_id = (isBoss || scene.led) && place == 0
                                ? LeaderCardId(temper, RankAt(place))
                                : RivalCardId(temper, RankAt(place)),
                            level = levels[place],
                            skill_level = scene.skill,
                        }
                ),
            },
            memory_id_list = new { list = Array.Empty<object>() },
            is_boss = isBoss ? 1 : 0,
            sins_list = new { list = stage.Select(sin => new { sin }) },
            value_lv1 = Score(0),
            value_lv2 = Score(1),
            value_lv3 = Score(2),
            lv3_coef = 100,
        };
    }

    /// <summary>What a rival brings to a stage, by the rules of the duel.</summary>
    int RivalStatus(int temper, int level, int[] stage, int battleType)
    {
        const float perPower = 0.012f;
        var second = temper % 7 + 1;
        float appeal = 0;
        for (var sin = 1; sin <= 7; sin++)
        {
            var share =
                sin == temper ? values.main_percent
                : sin == second ? values.second_percent
                : (100 - values.main_percent - values.second_percent) / 5;
            var rank =
                battleType == (int)MapType.Normal ? 0
                : sin == temper ? 1
                : sin == second ? 2
                : 3;
            var rate =
                sin == stage[0]
                    ? (
                        rank switch
                        {
                            0 => 1.5f,
                            1 => 2f,
                            2 => 1.5f,
                            _ => 1f,
                        }
                    )
                : stage.Contains(sin)
                    ? (
                        rank switch
                        {
                            0 => 1.25f,
                            1 => 1.5f,
                            2 => 1.3f,
                            _ => 1f,
                        }
                    )
                : 1;
            appeal += (int)(LevelPower(values.rival_low * share / 100, values.rival_high * share / 100, level) * rate);
        }
        return (int)(appeal * perPower);
    }

    int LevelPower(int low, int high, int level)
    {
        const int normal = RivalRarity * 10;
        var cap = growth.normal_parameter_cap;
        float range = high - low;
        return level <= normal
            ? low + (level - 1) * (int)MathF.Floor(cap / 100f * range / (normal - 1))
            : low
                + (int)MathF.Floor(cap / 100f * range)
                + (level - normal) * (int)MathF.Floor((100 - cap) / 100f * range / normal);
    }
}
