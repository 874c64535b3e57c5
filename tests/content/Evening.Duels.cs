namespace Tests.Content;

using System.Text.Json.Nodes;
using Shouldly;
using Tests.Client;

sealed partial class Evening
{
    /// <summary>Two thirds of the evening.</summary>
    const float DuelSeconds = 13 * 60;

    /// <summary>Preparation, loading and result of a player who knows them.</summary>
    const float AroundADuel = 15;
    const int LossesBeforeGivingUp = 2;
    const double OddsAfterDefeat = 1.1;
    const int EveningsOfPatience = 1;
    const int DuelsBetweenGrowth = 3;
    const int VisitPercent = 10;
    const int RainbowStick = SimulatedDuel.RainbowStick;
    const int MostSticks = 3;
    const int StickPrice = 8;

    /// <summary>What the shop sells one as.</summary>
    public const int StickLineup = 237;
    const int GemsKeptForSticks = 2 * MostSticks * StickPrice;

    float secondsTonight;
    int duelsTonight,
        duelsSinceGrowth,
        eveningsSinceScene;
    readonly HashSet<int> cleared = [];

    /// <summary>With whom each duel of the season was first danced.</summary>
    public readonly Dictionary<int, Lineup> FirstTries = [];

    /// <summary>How often each duel of the season was danced until it was won.</summary>
    public readonly Dictionary<int, int> Tries = [];

    /// <summary>The duels of the season whose first try was lost.</summary>
    public readonly List<int> LostAtFirst = [];

    /// <summary>How long each boss duel of the season took from curtain to curtain.</summary>
    public readonly List<float> BossSeconds = [];

    /// <summary>Duels that the player's taps decided: hardly lost with them, and at best just won without.</summary>
    public int Contests { get; private set; }

    /// <summary>At some time the next scene of the story waited for a level of the player.</summary>
    public bool WasHeldByLevel { get; private set; }

    bool IsHeldByLevel =>
        places.Where(place => place.Type <= 3 && IsOfStory(place.Id) && !cleared.Contains(place.Id)).MinBy(place => place.Id)
            is { } next
        && next.Level > Level;

    bool IsLate => secondsTonight >= DuelSeconds || duelsTonight >= DuelsAnEvening;

    /// <summary>The stage of each duel lost tonight.</summary>
    readonly List<int> lost = [];

    /// <summary>Scenes of the main quest that are done: 1 counts the chapters' maps, 2 the secret ones.</summary>
    public int ClearedScenes(int mode) => cleared.Count(id => IsOfSeason(id) && id / 100 % 10 == mode);

    static bool IsOfSeason(int part) => part / 10_000 == 1;

    public static bool IsOfStory(int part) => IsOfSeason(part) && part / 100 % 10 == 1;

    sealed record Place(int Id, int Type, int[] Before, JsonNode Part, int Map, int Level);

    readonly List<Place> places =
    [
        .. Table(tables, "quest")
            .AsArray()
            .SelectMany(quest =>
                quest!["chapter"]!
                    .AsArray()
                    .SelectMany(chapter =>
                        chapter!["mode"]!
                            .AsArray()
                            .SelectMany(mode =>
                                mode!["part"]!
                                    .AsArray()
                                    .Select(part => new Place(
                                        (int)part!["id"]!,
                                        (int)part["part_type"]!,
                                        [(int)part["prev_id_1"]!, (int)part["prev_id_2"]!, (int)part["prev_id_3"]!],
                                        part,
                                        (int)part["id"]! / 100,
                                        (int)chapter["need_level"]!
                                    ))
                            )
                    )
            ),
    ];

    JsonNode? Stage(int part) => stages.AsArray().FirstOrDefault(stage => (int)stage!["id"]! == part);

    static double Wants(JsonNode stage) => (int)stage["value_lv1"]! / ((int)stage["is_boss"]! == 1 ? 2 : 1);

    /// <summary>The next place the troupe is ready for; else the best one it has mastered.</summary>
    async Task Duel()
    {
        while (!IsLate)
        {
            var parts = (await Ask("quest/getChapter"))["quest"]!["list"]!
                .AsArray()
                .SelectMany(quest => quest!["chapter"]!.AsArray())
                .SelectMany(chapter => chapter!["mode"]!.AsArray())
                .SelectMany(mode => mode!["part"]!.AsArray())
                .ToDictionary(part => (int)part!["id"]!, part => part!);
            int Stars(int map) => parts.Where(part => part.Key / 100 == map).Sum(part => (int)part.Value["star"]!);
            bool IsLocked(Place place) =>
                place.Part["unlock_item"]!.AsArray().Count > 0 && (int)parts[place.Id]["is_item_unlock"]! == 0;
            var open = places.FindAll(place =>
                parts.ContainsKey(place.Id)
                && place.Type <= 3
                && IsMapOpen(place)
                && (Stage(place.Id) is not { } stage || IsWorthATry(stage))
                && (
                    Array.TrueForAll(place.Before, id => id <= 0)
                    || cleared.Overlaps(place.Before)
                    || places.Exists(other => place.Before.Contains(other.Id) && other.Type > 3)
                )
                && (!IsLocked(place) || Count(Key) > 0)
                && (int)place.Part["need_star"]! <= Stars(place.Map)
            );
            // The story comes first: secret scenes would eat the AP that the next chapter's duel needs.
            var next = open.Where(place => !cleared.Contains(place.Id)).MinBy(place => (!IsOfStory(place.Id), place.Id));
            if (next != null && IsLocked(next))
                await Do("quest/openPart", new { part_id = next.Id });
            // Secret maps have the better scraps, but only three tries a day.
            next ??= open.Where(place =>
                    Stage(place.Id) != null && (place.Map % 10 == 1 || (int)parts[place.Id]["play_count"]! < 3)
                )
                .MaxBy(place => Wants(Stage(place.Id)!) + (place.Map % 10 == 2 ? 100_000 : 0));
            if (next == null || Count(Ap) < (int)(Stage(next.Id)?["cost_ap"] ?? 0))
                return;
            // Before going back to an old duel, the player spends what the last ones brought.
            if (cleared.Contains(next.Id) && duelsSinceGrowth >= DuelsBetweenGrowth)
            {
                duelsSinceGrowth = 0;
                await Missions();
                await Letters();
                await Grow();
                continue;
            }
            await Enter(next);
        }
    }

    /// <summary>A map follows the same map of the chapter before, and a secret one its chapter's main map too.</summary>
    bool IsMapOpen(Place place)
    {
        int[] before = place.Map % 10 == 2 ? [place.Map - 1, place.Map - 10] : [place.Map - 10];
        return place.Level <= Level
            && places.TrueForAll(other => !before.Contains(other.Map) || other.Type > 3 || cleared.Contains(other.Id));
    }

    /// <summary>The player trusts the forecast, and goes back only to what was won.</summary>
    bool IsWorthATry(JsonNode stage)
    {
        var id = (int)stage["id"]!;
        return LossesTonight(id) < LossesBeforeGivingUp && (cleared.Contains(id) || duels.Odds(id, LineupFor(id)) >= Wanted(id));
    }

    /// <summary>Whoever has lost an even duel wants better odds the next time.</summary>
    double Wanted(int part) => Tries.ContainsKey(part) ? OddsAfterDefeat : 1;

    int LossesTonight(int part) => lost.Count(each => each == part);

    /// <summary>
    /// The best cards for the stage. When the story has stood still, the player follows the tip and brings as many glow
    /// sticks as make the forecast even, and all three after a defeat.
    /// </summary>
    public Lineup LineupFor(int part)
    {
        var lineup = new Lineup(Troupe(TempersOf(Stage(part)!)).Cards.ConvertAll(card => Cards[card]));
        var hasLost = Tries.ContainsKey(part);
        var isInTrouble = hasLost || (eveningsSinceScene > EveningsOfPatience && !isImpatient);
        if (!IsOfStory(part) || cleared.Contains(part) || !isInTrouble)
            return lineup;
        var affordable = Math.Min(MostSticks, Count(RainbowStick) + Count(Premium) / StickPrice);
        while (lineup.RainbowSticks < affordable && (hasLost || duels.Odds(part, lineup) < 1))
            lineup = lineup with { RainbowSticks = lineup.RainbowSticks + 1 };
        return lineup;
    }

    static List<int> TempersOf(JsonNode stage) => [.. stage["sins_list"]!["list"]!.AsArray().Select(sin => (int)sin!["sin"]!)];

    async Task Enter(Place place)
    {
        await Do("quest/startPart", new { part_id = place.Id });
        var stories = place.Part["scenario"]!.AsArray().OrderBy(story => (int)story!["no"]!).Select(story => (int)story!["id"]!);
        var stage = Stage(place.Id);
        // A chapter's last duel stands between two stories.
        var closing = stage == null || cleared.Contains(place.Id) ? [] : stories.Skip(1).ToList();
        foreach (var story in stories.Except(closing))
            await ReadStory(story, person: 0);
        var won = true;
        if (stage != null)
        {
            var troupe = LineupFor(place.Id);
            while (Count(RainbowStick) < troupe.RainbowSticks)
                await Do("shop/trade", new { lineup_id = StickLineup });
            var cards = troupe.Cards.ConvertAll(card => (int)card["card_id"]!);
            object[] Slots(bool person) =>
                [.. cards.Where(card => card < 2000 == person).Select((card, i) => new { no = i + 1, card_id = card })];
            await Do(
                "quest/startBattle",
                new
                {
                    part_id = place.Id,
                    team_no = 1,
                    item = Enumerable.Repeat(new { item_id = RainbowStick }, troupe.RainbowSticks),
                    team = new[]
                    {
                        new
                        {
                            team_no = 1,
                            chara_card = Slots(true),
                            memory_card = Slots(false),
                        },
                    },
                }
            );
            if (IsOfSeason(place.Id) && !cleared.Contains(place.Id))
            {
                FirstTries.TryAdd(place.Id, troupe);
                Tries[place.Id] = Tries.GetValueOrDefault(place.Id) + 1;
            }
            var duel = duels.Dance(place.Id, troupe, random.Next(), Taps.Casual);
            if (IsOfSeason(place.Id) && (int)stage["is_boss"]! == 1)
                BossSeconds.Add(duel.Seconds);
            Duels++;
            duelsTonight++;
            duelsSinceGrowth++;
            if (duel.Share is > .85 and < 1.75)
                Contests++;
            secondsTonight += duel.Seconds + AroundADuel;
            won = duel.IsWon;
            if (!won)
            {
                Losses++;
                lost.Add(place.Id);
                if (Tries.GetValueOrDefault(place.Id) == 1 && !cleared.Contains(place.Id))
                    LostAtFirst.Add(place.Id);
            }
            // Three stars bring visits more often, but an evening has no time for more.
            var is_suggestion = won && (random.Next(100) < VisitPercent || closing.Count > 0) ? 1 : 0;
            var end = new
            {
                part_id = place.Id,
                result_type = won ? 1 : 2,
                score = duel.Ours,
                is_suggestion,
            };
            var answer = await Ask("quest/endBattle", end);
            Take(answer);
            var visit = (int)(answer["start_suggestion"]?["id"] ?? 0);
            if (won && closing.Count > 0)
                (visit, SalesIn(answer)).ShouldBe((0, 0), $"nothing comes between duel {place.Id} and its closing scene");
            await Visit(visit);
            if (won)
                foreach (var story in closing)
                    await ReadStory(story, person: 0);
        }
        await Do("quest/endPart", new { part_id = place.Id });
        if (!won || !cleared.Add(place.Id))
            return;
        News++;
        WasHeldByLevel |= IsHeldByLevel;
        if (IsOfStory(place.Id))
            eveningsSinceScene = 0;
    }
}
