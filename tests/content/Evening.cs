namespace Tests.Content;

using System.Text.Json.Nodes;
using Shouldly;
using Tests.Server;

/// <summary>
/// A player who comes once every evening for about twenty minutes, does what there is to do and spends what there is to spend, sensibly but without
/// cleverness. Only calls the game itself makes are used.
/// </summary>
sealed partial class Evening(PlainClient client, TestClock clock, Random random, string tables, RealDuels duels)
{
    const int Premium = 1,
        Money = 3,
        Scrap = 4,
        Ap = 5,
        Tea = 6,
        Letter = 21,
        Bundle = 22,
        Seal = 23,
        Key = 25,
        ShortNotes = 41,
        LongNotes = 42;

    readonly Dictionary<int, int> items = [];
    public readonly Dictionary<int, JsonObject> Cards = [];
    public int Losses,
        Draws,
        Duels;
    public int Level { get; private set; }

    /// <summary>Some dance only a few duels and leave the rest of their AP.</summary>
    public int DuelsAnEvening { get; set; } = int.MaxValue;

    /// <summary>After the prologue no letter ever brings this player a card that helps.</summary>
    public bool HasNoLuck { get; set; }

    /// <summary>Scenes, calls, chats and stories of cards met for the first time.</summary>
    public int News { get; private set; }

    readonly JsonNode stages = Table(tables, "battle_stage"),
        people = Table(tables, "chara_card"),
        memories = Table(tables, "memory_card"),
        fragments = Table(tables, "fragment");

    readonly int[] pages =
    [
        .. JsonNode.Parse(File.ReadAllText(Path.Combine(tables, "master_mission.json")))!["tab"]!
            .AsArray()
            .SelectMany(tab => tab!["mission"]!.AsArray())
            .Where(mission => (int)mission!["mission_type"]! == 1)
            .Select(mission => (int)mission!["mission_id"]!),
    ];

    static JsonNode Table(string folder, string name) =>
        JsonNode.Parse(File.ReadAllText(Path.Combine(folder, $"master_{name}.json")))!["list"]!;

    public int Count(int item) => items.GetValueOrDefault(item);

    bool mayBeOfferedSales;

    /// <summary>An event's opening scene was told on this evening.</summary>
    public bool HadOpening { get; private set; }

    /// <summary>Sales that this player was offered.</summary>
    public int Sales { get; private set; }

    /// <summary>A call that this player has reason to make: a refusal is a dead end.</summary>
    public async Task<JsonObject> Ask(string path, object? fields = null)
    {
        var answer = await client.Do(path, fields);
        var sales = SalesIn(answer);
        if (!mayBeOfferedSales)
            sales.ShouldBe(0, $"{path}: nobody is offered a sale before the day after chapter 1 is cleared");
        Sales += sales;
        return answer;
    }

    static int SalesIn(JsonObject answer) =>
        new[] { "sale", "guerilla_sale" }.Sum(record => answer[record]?["list"]?.AsArray().Count ?? 0);

    async Task Do(string path, object? fields = null) => Take(await Ask(path, fields));

    void Take(JsonObject answer)
    {
        foreach (var item in answer["item"]?["list"]?.AsArray() ?? [])
            items[(int)item!["id"]!] = (int)item["free_count"]! + (int)item["paid_count"]!;
        foreach (var kind in new[] { "chara_card", "memory_card" })
        foreach (var card in answer[kind]?["list"]?.AsArray() ?? [])
            Cards[(int)card!["card_id"]!] = card.AsObject();
        foreach (var row in answer["fragment"]?["list"]?.AsArray() ?? [])
            items[(int)row!["item_id"]!] = (int)row["have_num"]!;
        if (answer["user"]?["list"]?[0]?["level"] is { } level)
            Level = (int)level;
    }

    public Task LookAtCards() => Do("card/get", new { page_no = 1 });

    public async Task Play()
    {
        lost.Clear();
        secondsTonight = duelsTonight = 0;
        eveningsSinceScene++;
        var home = await Arrive();
        await WatchOpening(home);
        await Jobs();
        await Visit((int)home["start_suggestion"]!["id"]!);
        await Requests();
        await Letters();
        await Swap();
        await Grow();
        if ((int)(await Ask("info/getMissionList"))["mission"]!["time_limit_able"]! == 1)
            await Do("info/receiveMissionTimeLimit");
        await Duel();
        while (Count(Tea) > 0 && !IsLate)
        {
            await Do("shop/trade", new { lineup_id = 301 });
            await Duel();
        }
        await Read();
        await Missions();
        await Letters();
        await Grow();
    }

    /// <summary>Takes the gifts that wait. Returns home's data.</summary>
    async Task<JsonObject> Arrive()
    {
        mayBeOfferedSales = cleared.Contains(SeasonTests.FirstBoss);
        Take(await client.Login());
        await Do("info/getHomeData");
        await LookAtCards();
        foreach (var bonus in (await Ask("info/getLoginBonusList"))["login_bonus"]!["list"]!.AsArray())
            await Do("info/receiveLoginBonusList", new { login_bonus_id = (int)bonus!["login_bonus_id"]! });
        var home = await Ask("info/getHomeData");
        var presents = home["present"]!["list"]!.AsArray().Select(present => new { present_id = (int)present!["id"]! }).ToList();
        if (presents.Count > 0)
            await Do("info/getPresent", new { present = presents });
        return home;
    }

    /// <summary>A new event's opening scene plays on coming home, and before the end of chapter 1 on the way to the event.</summary>
    async Task WatchOpening(JsonObject home)
    {
        var opening = home["promotion_talk"]!["list"]!
            .AsArray()
            .FirstOrDefault(talk => (int)talk!["is_view"]! == 0 && (int)talk["scenario_id"]! > 0);
        HadOpening = opening != null;
        if (!HadOpening)
            return;
        if (!cleared.Contains(SeasonTests.FirstBoss))
            ((int)opening!["is_icon_valid"]!).ShouldBe(1, "home plays nothing on arrival before chapter 1 is cleared");
        await ReadStory((int)opening!["scenario_id"]!, person: 0);
        News++;
    }

    async Task Jobs()
    {
        var jobs = (await Ask("info/getJobList"))["job"]!;
        foreach (var job in jobs["list"]!.AsArray().Where(job => (int)job!["is_end"]! == 2))
            await Do("info/receiveJob", new { job_id = (int)job!["job_id"]! });
        jobs = (await Ask("info/getJobList"))["job"]!;
        var free = jobs["columns"]!.AsArray().Count(slot => (int)slot!["is_open"]! == 1 && (int)slot["character_id"]! == 0);
        // Another student has the first pick each evening, so that all of them get to know the player.
        var idle = Enumerable
            .Range(clock.Now.DayOfYear, 7)
            .Select(turn => turn % 7 + 1)
            .Except(jobs["columns"]!.AsArray().Select(slot => (int)slot!["character_id"]!))
            .ToList();
        foreach (
            var job in jobs["list"]!
                .AsArray()
                .Where(job => (int)job!["is_open"]! == 1 && (int)job["is_end"]! == 0)
                .Reverse()
                .Take(free)
        )
        {
            await Do("info/setJob", new { job_id = (int)job!["job_id"]!, character = new[] { new { character_id = idle[0] } } });
            idle.RemoveAt(0);
        }
    }

    async Task Visit(int meeting)
    {
        if (meeting == 0)
            return;
        await Do("suggestion/start", new { suggestion_id = meeting });
        for (var touch = 0; touch < 3; touch++)
            await Do("suggestion/touch", new { suggestion_id = meeting, ll = random.Next(10, 35) });
    }

    async Task Requests()
    {
        var map = (await Ask("weekQuest/getList"))["week_quest_map"]!;
        var today = map["week"]!.AsArray().MinBy(day => ((int)day!["week_no"]! - (int)clock.Now.AddHours(-4).DayOfWeek + 7) % 7)!;
        for (var ap = (int)map["week_ap"]!; ap > 0; ap--)
        {
            var open = today["difficulty"]!
                .AsArray()
                .Where(one => (int)one!["unlock"]! == 1)
                .Max(one => (int)one!["difficulty_type"]!);
            var id = (int)
                today["location"]!.AsArray().First(place => (int)place!["difficulty_type"]! == open)!["week_quest"]![0]![
                    "week_quest_id"
                ]!;
            await Do("weekQuest/start", new { week_quest_id = id });
            await Do("weekQuest/end", new { week_quest_id = id, success_count = random.Next(2, 4) });
        }
    }

    async Task Letters()
    {
        if (HasNoLuck)
            return;
        var free = (await Ask("gacha/getList"))["gacha"]!["list"]!
            .AsArray()
            .SelectMany(type => type!["type_gacha"]!.AsArray())
            .Where(board => (int)board!["is_display"]! == 1)
            .SelectMany(board => board!["mode"]!.AsArray())
            .Where(mode => (int)mode!["is_valid"]! == 1 && (int)mode["free_type"]! > 0)
            .Select(mode => (int)mode!["id"]!)
            .ToList();
        foreach (var mode in free)
            await Open(mode, 1);
        while (Count(Letter) > 0)
            await Open(303, 1);
        while (Count(Bundle) > 0)
            await Open(304, 10);
        while (Count(Seal) > 0)
            await Open(305, 1);
        while (Count(Premium) >= 300 + GemsKeptForSticks)
            await Open(302, 10);
    }

    async Task Open(int mode, int letters)
    {
        await Do("gacha/buy", new { mode_id = mode });
        Draws += letters;
    }

    JsonNode Master(int card) => people.AsArray().Concat(memories.AsArray()).First(row => (int)row!["card_id"]! == card)!;

    /// <summary>What a card brings to a stage.</summary>
    static double Power(JsonObject card, List<int> tempers)
    {
        string[] names = ["", "pride", "greed", "envy", "wrath", "lust", "glutony", "sloth"];
        return Enumerable
                .Range(1, 7)
                .Sum(temper =>
                    (int)card["param_" + names[temper]]!
                    * (
                        temper == tempers.FirstOrDefault() ? 1.5
                        : tempers.Contains(temper) ? 1.25
                        : 1
                    )
                ) * 0.012;
    }

    public (List<int> Cards, double Power) Troupe(List<int> tempers)
    {
        List<JsonObject> Best(int type) =>
            [
                .. Cards
                    .Values.Where(card => (int)card["card_id"]! < 2000 == (type == 1))
                    .OrderByDescending(card => Power(card, tempers))
                    .GroupBy(card => type == 1 ? (int)Master((int)card["card_id"]!)["chara_id"]! : (int)card["card_id"]!)
                    .Select(group => group.First())
                    .Take(3),
            ];
        var troupe = Best(1).Concat(Best(2)).ToList();
        return ([.. troupe.Select(card => (int)card["card_id"]!)], troupe.Sum(card => Power(card, tempers)));
    }

    /// <summary>The rarest three of each kind, those furthest on first: who will one day be the best.</summary>
    List<int> Promising()
    {
        IEnumerable<int> Of(bool person) =>
            Cards
                .Values.Where(card => (int)card["card_id"]! < 2000 == person)
                .OrderByDescending(card => (int)Master((int)card["card_id"]!)["rarity"]!)
                .ThenByDescending(card => Power(card, []))
                .GroupBy(card => person ? (int)Master((int)card["card_id"]!)["chara_id"]! : (int)card["card_id"]!)
                .Select(group => (int)group.First()["card_id"]!)
                .Take(3);
        return [.. Of(true), .. Of(false)];
    }

    /// <summary>At the swap table four short notes make a long one, and a hundred scraps the card one longs for.</summary>
    async Task Swap()
    {
        while (Count(LongNotes) < 10 && Count(ShortNotes) >= 40)
            await Do("shop/trade", new { lineup_id = 302 });
        if (Count(Scrap) >= 100)
            await Do("shop/trade", new { lineup_id = 311 + random.Next(7) });
    }

    /// <summary>Levels and growth trees for the troupe, as far as the purse goes.</summary>
    async Task Grow()
    {
        foreach (var id in Promising())
        {
            while (
                (int)Cards[id]["level"]! < (int)Cards[id]["max_level"]! && (int)Cards[id]["next_need_exp"]! <= Count(Money) / 2
            )
                await Do("card/upLv", new { card_id = id, lv_count = 1 });
            await OpenNodes(id);
        }
        foreach (var row in fragments.AsArray())
            if (
                !Cards.ContainsKey((int)row!["card_id"]!)
                && Count((int)row["item_id"]!) >= (int)row["need_num"]!
                && Count(Money) >= (int)row["need_money"]!
            )
                await Do("card/composeFragment", new { card_id = (int)row["card_id"]! });
    }

    /// <summary>Opens the card's growth tree as far as the purse goes.</summary>
    async Task OpenNodes(int card)
    {
        var answer = await Ask("card/getTree", new { card_id = card });
        while (NextNode(answer) is { } node)
        {
            answer = await Ask("card/openNode", new { node_id = (int)node["node_id"]! });
            Take(answer);
        }
    }

    static JsonNode? NextNode(JsonObject answer) =>
        answer["card_tree"]!["tree"]!.AsArray().FirstOrDefault(node => (int)node!["unlock_status"]! == 1);

    /// <summary>The mission orders whose rewards this player has fetched.</summary>
    public readonly HashSet<int> Claimed = [];

    async Task Missions()
    {
        for (var round = 0; round < 2; round++)
        {
            var missions = (await Ask("info/getMissionList"))["mission"]!["list"]!.AsArray();
            var lockedPages = missions
                .Where(mission => pages.Contains((int)mission!["mission_id"]!))
                .SkipWhile(page => page!["order"]!.AsArray().All(order => (int)order!["mission_status"]! == 2))
                .Skip(1);
            var orders = missions
                .Except(lockedPages)
                .SelectMany(mission => mission!["order"]!.AsArray())
                .Where(order => (int)order!["mission_status"]! == 1)
                .Select(order => new { mission_order_id = (int)order!["order_id"]! })
                .ToList();
            if (orders.Count == 0)
                return;
            await Do("info/receiveMission", new { mission = orders });
            Claimed.UnionWith(orders.Select(order => order.mission_order_id));
        }
    }
}
