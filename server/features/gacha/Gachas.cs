namespace GameServer;

using TypeGacha = Response.Gacha.List.TypeGacha;

/// <summary>The gacha lineup with the player's draws, and drawing.</summary>
sealed class Gachas
{
    const int DaysBetweenBirthdays = 300;

    /// <summary>The day on which the birthday board was last filled.</summary>
    public int BirthdayDay { get; set; } = -DaysBetweenBirthdays;

    /// <summary>Cards drawn, by mode and by <see cref="CountingBoard"/>. An event's begin at 0 in each of its rounds.</summary>
    public SortedDictionary<int, int> ByMode { get; set; } = [];
    public SortedDictionary<int, int> ByGacha { get; set; } = [];

    /// <summary>
    /// Ten-draws by <see cref="CountingBoard"/>, the way to its promised card. They are paid for, so no new round takes them away.
    /// </summary>
    public SortedDictionary<int, int> Tens { get; set; } = [];

    /// <summary>When a repeating free draw comes back, in ticks.</summary>
    public SortedDictionary<int, long> FreeAgain { get; set; } = [];
    public SortedSet<int> Viewed { get; set; } = [];
    public SortedSet<int> SpecifyViewed { get; set; } = [];

    /// <summary>Gachas whose limited free draws the player has been notified of.</summary>
    public SortedSet<int> FreeTold { get; set; } = [];
    public List<Entry> History { get; set; } = [];

    public sealed class Entry
    {
        public string date = "";
        public int sort_no,
            gacha_id,
            mode_id,
            lot_id,
            result_type;
    }

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["gacha/getList"] = call => new() { call.Player.Get<Items>().Record(), Record(call), Birthdays.Record(call) };
        routes["gacha/buy"] = Buy;
        routes["gacha/view"] = call =>
        {
            var mine = call.Player.Get<Gachas>();
            // The first call for such a gacha comes from the notice of its free draws, the second from its page.
            var gacha = call.Game.Tables.Get<MasterGacha.List>(call.Read<GachaViewRequest>().gacha_id);
            (mine.IsFreeUntold(call, gacha) ? mine.FreeTold : mine.Viewed).Add(gacha.gacha_id);
            return [];
        };
        routes["gacha/viewSpecify"] = call =>
        {
            var gacha = call.Game.Tables.Get<MasterGacha.List>(call.Read<GachaViewSpecifyRequest>().gacha_id);
            call.Player.Get<Gachas>().SpecifyViewed.Add(gacha.gacha_id);
            return [];
        };
    }

    bool IsFreeUntold(Call call, MasterGacha.List gacha) =>
        gacha.mode.Any(mode => mode.IsCountFree) && !FreeTold.Contains(gacha.gacha_id) && Tutorials.IsQuestLessonOver(call);

    /// <summary>The boards of an event start afresh when it comes round, except for the way to a promised card.</summary>
    public static void Forget(Call call, int eventId)
    {
        var mine = call.Player.Get<Gachas>();
        foreach (var gacha in call.Game.Tables.All<MasterGacha.List>().FindAll(gacha => gacha.event_id == eventId))
        {
            mine.ByGacha.Remove(gacha.gacha_id);
            mine.Viewed.Remove(gacha.gacha_id);
            mine.FreeTold.Remove(gacha.gacha_id);
            foreach (var mode in gacha.mode)
                mine.ByMode.Remove(mode.mode_id);
        }
    }

    /// <summary>An event's board hangs again among the late letters: both are one, and count as the first of them.</summary>
    static int CountingBoard(Call call, MasterGacha.List gacha) =>
        call
            .Game.Tables.All<MasterGacha.List>()
            .Where(board => board.gacha_code == gacha.gacha_code)
            .Min(board => board.gacha_id);

    public static bool IsShown(Call call, MasterGacha.List gacha) =>
        (GachaType)gacha.gacha_type switch
        {
            GachaType.Tutorial => !Tutorials.IsPrologueOver(call),
            GachaType.Event when Birthdays.IsEvent(call, gacha.event_id) => Birthdays.IsToday(call),
            GachaType.Event => gacha.event_id == 0 || Events.IsRunning(call, gacha.event_id),
            GachaType.EventRepeat => gacha.event_id == 0
                || Events.HasBegun(call, gacha.event_id)
                    && !Events.IsRunning(call, gacha.event_id)
                    && call.Now < EndOf(call, gacha),
            _ => true,
        };

    /// <summary>An event's gacha ends with the event. Its revival follows at once and lasts as long.</summary>
    static DateTimeOffset? EndOf(Call call, MasterGacha.List gacha) =>
        call.Game.Tables.Find<MasterEvent.List>(gacha.event_id) is not { } period ? null
        : Birthdays.IsEvent(call, period.id) ? Birthdays.EndOfParty(call)
        : gacha.gacha_type == (int)GachaType.EventRepeat
            ? Wire.Date(period.end) + (Wire.Date(period.end) - Wire.Date(period.start))
        : Events.EndOf(call, period);

    /// <summary>Each year the birthday greeting is shown again, and its gacha can be drawn again.</summary>
    public static void RenewBirthday(Call call)
    {
        var mine = call.Player.Get<Gachas>();
        var today = Today.Of(call).Day;
        if (!Birthdays.IsToday(call) || today - mine.BirthdayDay < DaysBetweenBirthdays)
            return;
        mine.BirthdayDay = today;
        foreach (var row in call.Game.Tables.All<MasterEvent.List>().Where(row => Birthdays.IsEvent(call, row.id)))
        {
            Forget(call, row.id);
            call.Player.Get<Events>().UrlViewed.Remove(row.id);
        }
    }

    /// <summary>The poster, then the moving stills of the people whom an event's board favours.</summary>
    static TypeGacha.Background[] Banners(Call call, MasterGacha.List gacha, Chances chances)
    {
        const int picture = 1,
            still = 2,
            waitsAndActs = 2;
        var people = chances
            .Best.Where(id => call.Game.Tables.Card((int)CardType.Character, id)?.rarity >= (int)Rarity.SSR)
            .ToList();
        if (gacha.specify.Length == 0 || people.Count == 0)
            return [];
        return
        [
            new() { type = picture, image = "Banner_Gacha_L_" + gacha.gacha_code },
            .. people.Select(id => new TypeGacha.Background
            {
                type = still,
                card_id = id,
                movie_still_type = waitsAndActs,
            }),
        ];
    }

    bool IsLeft(MasterGacha.List.Mode mode) =>
        mode.max_count < 1 || ByMode.GetValueOrDefault(mode.mode_id) / mode.Draws < mode.max_count;

    /// <summary>For who has just become a subscriber: what is left until the next free letters shrinks at once.</summary>
    public void ShortenWaits(Call call)
    {
        var now = call.Now.UtcTicks;
        foreach (var (mode, time) in FreeAgain.Where(free => free.Value > now).ToArray())
            FreeAgain[mode] = now + (time - now) * ShopRules.Of(call).vip.free_draw_wait / 100;
    }

    bool IsFreeAgain(Call call, MasterGacha.List.Mode mode) => FreeAgain.GetValueOrDefault(mode.mode_id) <= call.Now.UtcTicks;

    /// <param name="board">The code of the only board that counts; without one all do.</param>
    public static bool HasFreeDraw(Call call, string board = "") =>
        Find(call, (gacha, mode) => mode.is_free == 1 && (board == "" || gacha.gacha_code == board)) != null;

    /// <summary>A board on which the player can open a letter, if possible for free.</summary>
    public static MasterGacha.List? BoardToOpen(Call call)
    {
        var items = call.Player.Look<Items>();
        return Find(call, (_, mode) => mode.is_free == 1)
            ?? Find(call, (_, mode) => Array.TrueForAll(mode.cost, cost => items.Count(cost.item_id) >= cost.need_count));
    }

    static MasterGacha.List? Find(Call call, Func<MasterGacha.List, MasterGacha.List.Mode, bool> fits)
    {
        var mine = call.Player.Get<Gachas>();
        return call
            .Game.Tables.All<MasterGacha.List>()
            .Find(gacha =>
                IsShown(call, gacha)
                && gacha.mode.Any(mode => mine.IsLeft(mode) && mine.IsFreeAgain(call, mode) && fits(gacha, mode))
            );
    }

    static Response.Gacha Record(Call call)
    {
        RenewBirthday(call);
        var mine = call.Player.Get<Gachas>();
        return new()
        {
            list =
            [
                .. call
                    .Game.Tables.All<MasterGacha.List>()
                    .GroupBy(gacha => gacha.gacha_type)
                    .Select(group => new Response.Gacha.List
                    {
                        type = group.Key,
                        type_gacha = [.. group.Select(gacha => mine.Row(call, gacha))],
                    }),
            ],
            history =
            [
                .. mine.History.Select(entry => new Response.Gacha.History
                {
                    date = entry.date,
                    sort_no = entry.sort_no,
                    gacha_id = entry.gacha_id,
                    mode_id = entry.mode_id,
                    lot_id = entry.lot_id,
                    result_type = entry.result_type,
                }),
            ],
        };
    }

    TypeGacha Row(Call call, MasterGacha.List gacha)
    {
        var row = new TypeGacha
        {
            id = gacha.gacha_id,
            sort_no = gacha.sort_no,
            is_display = IsShown(call, gacha) ? 1 : 0,
            badge_type = Viewed.Contains(gacha.gacha_id) ? 0 : 1,
            is_revival = gacha.gacha_type == (int)GachaType.EventRepeat ? 1 : 0,
            is_new = Viewed.Contains(gacha.gacha_id) ? 0 : 1,
            end = Wire.Date(EndOf(call, gacha)),
            text_period_color = call.Game.Tables.Find<MasterEvent.List>(gacha.event_id)?.text_period_color ?? "",
            mode = [.. gacha.mode.Select(mode => Mode(call, gacha, mode))],
            is_view_specify = SpecifyViewed.Contains(gacha.gacha_id) ? 1 : 0,
        };
        // The lineup of a closed gacha is shown nowhere.
        if (!row.IsDisplay)
            return row;
        var chances = Chances.Of(call.Game)[gacha.gacha_id];
        row.background = Banners(call, gacha, chances);
        row.appeal_card = Access.Appeal(call, chances.Best);
        row.lot = chances.Lots;
        row.rarity_lot = chances.Rarities;
        row.mode_lot = chances.Modes;
        return row;
    }

    TypeGacha.Mode Mode(Call call, MasterGacha.List gacha, MasterGacha.List.Mode mode)
    {
        var free =
            mode.is_free != 1 ? GachaFreeType.None
            : mode.max_count == 1 ? GachaFreeType.First
            : mode.IsCountFree ? GachaFreeType.Count
            : GachaFreeType.Continue;
        var isWaiting = free == GachaFreeType.Continue && !IsFreeAgain(call, mode);
        return new()
        {
            id = mode.mode_id,
            count = CountOf(call, gacha, mode),
            is_valid = IsLeft(mode) && !isWaiting ? 1 : 0,
            free_type = (int)free,
            end = isWaiting ? Wire.Date(FreeAgain[mode.mode_id]) : "",
            close = free == GachaFreeType.Count ? Wire.Date(EndOf(call, gacha)) : "",
            is_view = free == GachaFreeType.Count && IsFreeUntold(call, gacha) ? 0 : 1,
            next_specify_count = NextSpecified(call, gacha),
        };
    }

    /// <summary>
    /// The client adds up the modes to know how far the board's bonuses are, so the first mode brings along what was drawn at the
    /// other place where the board hangs.
    /// </summary>
    int CountOf(Call call, MasterGacha.List gacha, MasterGacha.List.Mode mode) =>
        mode == gacha.mode[0]
            ? ByGacha.GetValueOrDefault(CountingBoard(call, gacha))
                - gacha.mode.Skip(1).Sum(other => ByMode.GetValueOrDefault(other.mode_id))
            : ByMode.GetValueOrDefault(mode.mode_id);

    /// <summary>Which ten-draw from now brings the promised top card, the coming one being 1; 0 when none is promised.</summary>
    int NextSpecified(Call call, MasterGacha.List gacha)
    {
        if (gacha.specify.Length == 0)
            return 0;
        var round = Math.Max(1, gacha.specify.Max(promise => promise.count));
        var done = Tens.GetValueOrDefault(CountingBoard(call, gacha)) % round;
        return gacha.specify.Where(promise => promise.count > done).Min(promise => promise.count) - done;
    }

    static Answer Buy(Call call)
    {
        var id = call.Read<GachaBuyRequest>().mode_id;
        var gacha = call.Game.Tables.All<MasterGacha.List>().Find(gacha => gacha.GetMode(id) != null)
            ?? throw new Refusal(AppStatus.Ignore, $"there is no draw {id}");
        var mode = gacha.GetMode(id)!;
        var mine = call.Player.Get<Gachas>();
        RenewBirthday(call);
        if (!IsShown(call, gacha) || !mine.IsLeft(mode))
            throw new Refusal(AppStatus.Ignore, $"draw {id} is over");

        if (mode.is_free != 1)
            foreach (var cost in mode.cost)
                call.Player.Get<Items>().Pay(cost.item_id, cost.need_count);
        else if (!mine.IsFreeAgain(call, mode))
            throw new Refusal(AppStatus.Ignore, $"draw {id} is not free yet");
        else if (!mode.IsCountFree)
            mine.FreeAgain[id] = call
                .Now.AddMinutes(
                    ShopRules.ForVip(call, (int)(60 * call.Game.Rules.Get<GachaRules>("gacha").free_hours), vip =>
                        vip.free_draw_wait
                    )
                )
                .UtcTicks;

        var isSpecified = mode.IsTen && mine.NextSpecified(call, gacha) == 1;
        var lots = Draws.Draw(call.Game, gacha, mode, isSpecified);
        var board = CountingBoard(call, gacha);
        var before = mine.ByGacha.GetValueOrDefault(board);
        mine.ByMode[id] = mine.ByMode.GetValueOrDefault(id) + mode.Draws;
        mine.ByGacha[board] = before + mode.Draws;
        if (mode.IsTen)
            mine.Tens[board] = mine.Tens.GetValueOrDefault(board) + 1;
        Missions.Count(call, Deed.Draw, mode.Draws);

        var results = lots.Select((lot, i) => Give(call, mine, gacha, id, lot, i + 1)).ToArray();
        var counted = gacha
            .count_reward.Where(reward => reward.need_count > before && reward.need_count <= before + mode.Draws)
            .Select(reward => new Reward
            {
                item_id = reward.item_id,
                count = reward.get_count,
                card_id = reward.card_id,
                card_type = reward.card_type,
                card_lv = reward.card_lv,
                collection_id = reward.collection_id,
            })
            .Select(reward => Rewards.Due(call, reward))
            .Select(reward => new GachaResult.CountReward
            {
                item_id = reward.item_id,
                get_count = reward.count,
                card_result = Rewards.Give(call, reward),
                collection_id = reward.collection_id,
            })
            .ToArray();
        return new()
        {
            new GachaResult { lot = results, count_reward = counted },
            Record(call),
            Sales.Trigger(call, SaleType.GuerillaGachaExecution),
        };
    }

    static GachaResult.Lot Give(Call call, Gachas mine, MasterGacha.List gacha, int mode, MasterGacha.List.Lot lot, int no)
    {
        var isCard = lot.IsCard;
        var result = Rewards.Give(
            call,
            isCard
                ? new Reward
                {
                    card_id = lot.card_id,
                    card_type = lot.card_type,
                    card_lv = lot.card_lv,
                }
                : new Reward { item_id = lot.item_id, count = lot.get_count }
        );
        var type = isCard ? result.result_type : (int)GachaResultType.Gain;
        mine.History.Insert(
            0,
            new Entry
            {
                date = Wire.Date(call.Now),
                sort_no = no,
                gacha_id = gacha.gacha_id,
                mode_id = mode,
                lot_id = lot.lot_id,
                result_type = type,
            }
        );
        var kept = call.Game.Rules.Get<GachaRules>("gacha").history;
        if (mine.History.Count > kept)
            mine.History.RemoveRange(kept, mine.History.Count - kept);
        return new()
        {
            lot_no = no,
            lot_id = lot.lot_id,
            lot_type = lot.lot_type,
            item_id = lot.item_id,
            get_count = lot.get_count,
            card_id = lot.card_id,
            card_type = lot.card_type,
            card_lv = Math.Max(1, lot.card_lv),
            result_type = type,
            card_result = result,
        };
    }
}
