namespace GameServer;

/// <summary>A login bonus as the file login_bonus.json describes it.</summary>
sealed class LoginBonusRule
{
    public int login_bonus_id;
    public string login_bonus_code = "";
    public LoginBonusType login_bonus_type;
    public Words title = new();

    /// <summary>Days away after which a comeback bonus starts.</summary>
    public int days_away = 14;

    /// <summary>The event for whose length a period bonus runs.</summary>
    public int event_id;

    /// <summary>The day of a one-day bonus; Sunday is 0.</summary>
    public int weekday;

    /// <summary>The rewards in their order; a one-day bonus gives them all at once.</summary>
    public List<Day> days = [];

    /// <summary>What the character says to it.</summary>
    public List<Line> lines = [];

    public sealed class Line
    {
        /// <summary>The place on the card at which it is said; on a one-day card the lines change from week to week.</summary>
        public int day = 1;
        public int motion;
        public string voice = "";
        public Words text = new();
    }

    /// <summary>How the screen looks: the person, pictures and colours.</summary>
    public int is_character_valid,
        character_id,
        costume_id,
        effect_type;
    public string background_image = "",
        background_pattern_image = "",
        icon_outline_image = "",
        rich_icon_outline_image = "",
        texture = "",
        title_image = "",
        text_period_color = "",
        text_no_color = "",
        text_no_outline_color = "",
        text_num_color = "",
        text_num_outline_color = "";

    public sealed class Day
    {
        /// <summary>A certain item, or the first of a kind.</summary>
        public int item_id,
            item_type,
            count;
        public int card_id,
            card_type,
            card_lv,
            collection_id;
        public bool is_rich;

        public Reward For(Game game) =>
            new()
            {
                item_id =
                    item_id > 0 || item_type == 0
                        ? item_id
                        : game.Tables.All<MasterItem.List>().Find(item => item.item_type == item_type)?.item_id ?? ItemId.Money,
                count = count,
                card_id = card_id,
                card_type = card_type,
                card_lv = card_lv,
                collection_id = collection_id,
            };
    }
}

/// <summary>Stamp cards: each game day on which the player comes brings the next reward.</summary>
sealed class LoginBonuses
{
    public SortedDictionary<int, Card> Cards { get; set; } = [];

    public sealed class Card
    {
        /// <summary>Today's place on the card, the game day it was stamped, and whether its reward was fetched.</summary>
        public int no,
            day;
        public bool got;

        /// <summary>Places of days on which the player never came home, where rewards are fetched. They come with the next one.</summary>
        public List<int> missed = [];

        /// <summary>The start of the event's run for which a period card was begun.</summary>
        public string run = "";
    }

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["info/getLoginBonusList"] = call => new() { Record(call) };
        routes["info/receiveLoginBonusList"] = Receive;
    }

    static List<LoginBonusRule> Rules(Call call) => call.Game.Rules.Get<List<LoginBonusRule>>("login_bonus");

    static MasterEvent.List? EventOf(Call call, LoginBonusRule rule) => call.Game.Tables.Find<MasterEvent.List>(rule.event_id);

    /// <summary>Finds today's place on every card the player has; runs with the first call of the day, when a VIP plan begins and when the birthday becomes known.</summary>
    public static void Stamp(Call call, int daysAway)
    {
        var mine = call.Player.Get<LoginBonuses>();
        var day = Today.Of(call).Day;
        foreach (var rule in Rules(call))
        {
            var run = EventOf(call, rule)?.start ?? "";
            if (!mine.Cards.TryGetValue(rule.login_bonus_id, out var card) || card.run != run)
            {
                card = new Card { got = true, run = run };
                mine.Cards[rule.login_bonus_id] = card;
            }
            // A finished card keeps its last place, or it would start again tomorrow.
            if (card.day == day || PlaceToday(call, rule, card, daysAway) is not (> 0 and var place))
                continue;
            if (!card.got && card.no != place)
                card.missed.Add(card.no);
            card.no = place;
            card.day = day;
            card.got = false;
        }
    }

    /// <summary>0 if the card brings nothing today. The last reward is offered again until it is fetched.</summary>
    static int PlaceToday(Call call, LoginBonusRule rule, Card card, int daysAway)
    {
        var today = Today.Of(call);
        var next = card.got || card.no < rule.days.Count ? card.no + 1 : card.no;
        var untilFull = next > rule.days.Count ? 0 : next;
        var roundAndRound = Math.Max(1, untilFull);
        var isInPeriod = EventOf(call, rule) is { } row && Events.IsInTime(call, row);
        return rule.login_bonus_type switch
        {
            LoginBonusType.Normal => roundAndRound,
            LoginBonusType.Vip when call.Player.Get<User>().is_vip != 0 => roundAndRound,
            LoginBonusType.Beginner => untilFull,
            LoginBonusType.Comeback when daysAway >= rule.days_away => 1,
            LoginBonusType.Comeback when card.no > 0 => untilFull,
            LoginBonusType.LimitedSum when isInPeriod => untilFull,
            LoginBonusType.LimitedContinue when isInPeriod && card.day == today.Day - 1 => untilFull,
            LoginBonusType.LimitedContinue when isInPeriod && DaysLeft(call, rule) >= rule.days.Count => Math.Min(1, untilFull),
            LoginBonusType.DailyLimited when today.Weekday == rule.weekday => 1,
            // The birthday begins at midnight and so touches two game days.
            LoginBonusType.BirthDay when Birthdays.IsToday(call) && !(card.got && card.day == today.Day - 1) => 1,
            _ => 0,
        };
    }

    /// <summary>The game days on which the event's card can still be stamped, today's included.</summary>
    static int DaysLeft(Call call, LoginBonusRule rule)
    {
        var today = Today.Of(call);
        return Wire.Date(EventOf(call, rule)?.end) is { } end ? today.DayOf(end.AddTicks(-1)) - today.Day + 1 : int.MaxValue;
    }

    /// <summary>Leaves the cards as after so many evenings, today's included, without giving anything.</summary>
    public static void StampPast(Call call, int evenings)
    {
        if (evenings == 0)
            return;
        Stamp(call, daysAway: 0);
        foreach (var rule in Rules(call))
        {
            var card = call.Player.Get<LoginBonuses>().Cards[rule.login_bonus_id];
            card.got = true;
            if (rule.login_bonus_type is LoginBonusType.Normal or LoginBonusType.Beginner)
                card.no = Math.Min(evenings, rule.days.Count);
        }
    }

    static LoginBonus Record(Call call)
    {
        var mine = call.Player.Get<LoginBonuses>();
        var day = Today.Of(call).Day;
        return new()
        {
            list =
            [
                .. Rules(call)
                    .Where(rule => mine.Cards.GetValueOrDefault(rule.login_bonus_id) is { no: > 0 } card && card.day == day)
                    .Select((rule, i) => Row(call, rule, mine.Cards[rule.login_bonus_id], i + 1)),
            ],
        };
    }

    static LoginBonus.List Row(Call call, LoginBonusRule rule, Card card, int place) =>
        new()
        {
            login_bonus_id = rule.login_bonus_id,
            login_bonus_code = rule.login_bonus_code,
            login_bonus_type = (int)rule.login_bonus_type,
            sort_no = place,
            release = EventOf(call, rule)?.start ?? "",
            close = EventOf(call, rule)?.end ?? "",
            title = rule.title.For(call),
            is_character_valid = rule.is_character_valid,
            character_id = rule.character_id,
            costume_id = rule.costume_id,
            background_image = rule.background_image,
            background_pattern_image = rule.background_pattern_image,
            icon_outline_image = rule.icon_outline_image,
            rich_icon_outline_image = rule.rich_icon_outline_image,
            effect_type = rule.effect_type,
            texture = rule.texture,
            title_image = rule.title_image,
            text_period_color = rule.text_period_color,
            text_no_color = rule.text_no_color,
            text_no_outline_color = rule.text_no_outline_color,
            text_num_color = rule.text_num_color,
            text_num_outline_color = rule.text_num_outline_color,
            message =
            [
                .. Said(call, rule, card)
                    .Select(
                        (line, no) =>
                            new LoginBonus.List.Message
                            {
                                motion_type = line.motion,
                                voice_code = line.voice,
                                message_no = no + 1,
                                message_text = line.text.For(call),
                            }
                    ),
            ],
            login_count = card.no,
            get_no = card.no,
            reward = [.. rule.days.Select((today, no) => RewardRow(rule, card, no, today.For(call.Game), today.is_rich))],
        };

    static LoginBonus.List.Reward RewardRow(LoginBonusRule rule, Card card, int index, Reward reward, bool isRich) =>
        new()
        {
            reward_no = index + 1,
            reward_item = reward.ItemList(),
            card_id = reward.card_id,
            card_type = reward.card_type,
            card_lv = reward.card_lv,
            card_result = new()
            {
                card_id = reward.card_id,
                card_type = reward.card_type,
                card_lv = reward.card_lv,
            },
            collection_id = reward.collection_id,
            reward_collection = reward.CollectionList(),
            is_get = index + 1 < card.no || card.got && IsToday(rule, card, index) ? 1 : 0,
            is_rich = isRich ? 1 : 0,
        };

    static IEnumerable<LoginBonusRule.Line> Said(Call call, LoginBonusRule rule, Card card)
    {
        var place = rule.login_bonus_type == LoginBonusType.DailyLimited ? Today.Of(call).Day / 7 : card.no - 1;
        return rule.lines.Where(line => line.day == 1 + place % rule.lines.Max(last => last.day));
    }

    static bool IsToday(LoginBonusRule rule, Card card, int index) =>
        rule.login_bonus_type == LoginBonusType.DailyLimited || index + 1 == card.no;

    static Answer Receive(Call call)
    {
        var id = call.Read<InfoReceiveLoginBonusListRequest>().login_bonus_id;
        var rule = Rules(call).Find(rule => rule.login_bonus_id == id);
        if (
            rule == null
            || call.Player.Get<LoginBonuses>().Cards.GetValueOrDefault(id) is not { got: false } card
            || card.day != Today.Of(call).Day
        )
            throw new Refusal(AppStatus.Ignore, $"login bonus {id} has nothing today");
        card.got = true;
        var results = rule
            .days.Where((_, index) => IsToday(rule, card, index) || card.missed.Contains(index + 1))
            .Select(day => Rewards.GiveDue(call, day.For(call.Game)))
            .ToArray();
        card.missed.Clear();
        return new()
        {
            new LoginBonusResult { list = results },
            Record(call),
        };
    }
}
