using System.Text.Json;
using System.Text.Json.Serialization;

namespace GameServer;

/// <summary>A login bonus as the file login_bonus.json describes it.</summary>
sealed class LoginBonusRule
{
    public const int Normal = 1,
        BirthDay = 5,
        Vip = 6,
        Beginner = 7,
        Comeback = 8;

    public int login_bonus_id;
    public string login_bonus_code = "";
    public int login_bonus_type;
    public Words title = new();

    /// <summary>Days away after which a comeback bonus starts.</summary>
    public int days_away = 14;
    public List<Day> days = [];

    /// <summary>What the character says to it.</summary>
    public List<Line> lines = [];

    public sealed class Line
    {
        public int motion;
        public string voice = "";
        public Words text = new();
    }

    /// <summary>How the screen looks: colours, pictures, the character and its lines; passed on as it stands.</summary>
    [JsonExtensionData]
    public Dictionary<string, JsonElement> Look { get; set; } = [];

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
                        : game.Tables.All<ItemMaster>().Find(item => item.item_type == item_type)?.item_id ?? ItemId.Money,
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
    }

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["info/getLoginBonusList"] = call => new() { ["login_bonus"] = Record(call) };
        routes["info/receiveLoginBonusList"] = Receive;
    }

    static List<LoginBonusRule> Rules(Call call) => call.Game.Rules.Get<List<LoginBonusRule>>("login_bonus");

    /// <summary>Stamps today's place on every card the player has; runs with the first call of the day.</summary>
    public static void Stamp(Call call, int daysAway)
    {
        var mine = call.Player.Get<LoginBonuses>();
        var day = Today.Of(call).Day;
        foreach (var rule in Rules(call))
        {
            if (!mine.Cards.TryGetValue(rule.login_bonus_id, out var card))
                card = mine.Cards[rule.login_bonus_id] = new Card { got = true };
            if (card.day == day)
                continue;
            var isFull = card.no >= rule.days.Count;
            var next = rule.login_bonus_type switch
            {
                LoginBonusRule.Normal => isFull ? 1 : card.no + 1,
                LoginBonusRule.Vip => call.Player.Get<User>().is_vip == 0 ? 0
                : isFull ? 1
                : card.no + 1,
                LoginBonusRule.Beginner => isFull ? 0 : card.no + 1,
                LoginBonusRule.Comeback => daysAway >= rule.days_away ? 1
                : card.no == 0 || isFull ? 0
                : card.no + 1,
                LoginBonusRule.BirthDay => Birthdays.IsToday(call) ? 1 : 0,
                _ => 0,
            };
            // A finished card keeps its last place, or it would start again tomorrow.
            if (next > 0)
                (card.no, card.day, card.got) = (next, day, false);
            else
                card.got = true;
        }
    }

    static object Record(Call call)
    {
        var mine = call.Player.Get<LoginBonuses>();
        var day = Today.Of(call).Day;
        return Wire.List(
            Rules(call)
                .Where(rule => mine.Cards.GetValueOrDefault(rule.login_bonus_id) is { no: > 0 } card && card.day == day)
                .Select(
                    (rule, i) =>
                    {
                        var card = mine.Cards[rule.login_bonus_id];
                        var record = new Dictionary<string, object>(StringComparer.Ordinal)
                        {
                            ["login_bonus_id"] = rule.login_bonus_id,
                            ["login_bonus_code"] = rule.login_bonus_code,
                            ["login_bonus_type"] = rule.login_bonus_type,
                            ["sort_no"] = i + 1,
                            ["release"] = "",
                            ["close"] = "",
                            ["title"] = rule.title.For(call),
                            ["message"] = rule.lines.Select(
                                (line, no) =>
                                    new
                                    {
                                        motion_type = line.motion,
                                        voice_code = line.voice,
                                        message_no = no + 1,
                                        message_text = line.text.For(call),
                                    }
                            ),
                            ["login_count"] = card.no,
                            ["get_no"] = card.no,
                            ["reward"] = rule.days.Select(
                                (today, no) =>
                                {
                                    var reward = today.For(call.Game);
                                    return new
                                    {
                                        reward_no = no + 1,
                                        reward_item = reward.ItemList(),
                                        reward.card_id,
                                        reward.card_type,
                                        reward.card_lv,
                                        reward.collection_id,
                                        reward_collection = reward.CollectionList(),
                                        is_get = no + 1 < card.no || no + 1 == card.no && card.got ? 1 : 0,
                                        is_rich = today.is_rich ? 1 : 0,
                                    };
                                }
                            ),
                        };
                        foreach (var (key, value) in rule.Look)
                            record.TryAdd(key, value);
                        return record;
                    }
                )
        );
    }

    static Answer Receive(Call call)
    {
        var id = call.Int("login_bonus_id");
        var rule = Rules(call).Find(rule => rule.login_bonus_id == id);
        if (
            rule == null
            || call.Player.Get<LoginBonuses>().Cards.GetValueOrDefault(id) is not { got: false } card
            || card.day != Today.Of(call).Day
        )
            throw new Refusal(Status.Ignore, $"login bonus {id} has nothing today");
        card.got = true;
        var reward = rule.days[card.no - 1].For(call.Game);
        return new()
        {
            ["login_bonus_result"] = Wire.List(
                new
                {
                    reward.item_id,
                    get_count = reward.count,
                    card_result = Rewards.Give(call, reward),
                    reward.collection_id,
                }
            ),
            ["login_bonus"] = Record(call),
        };
    }
}
