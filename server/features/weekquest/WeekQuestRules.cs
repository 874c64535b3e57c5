namespace GameServer;

/// <summary>The rules of the weekly quest that its tables do not hold, from the file weekquest.json.</summary>
sealed class WeekQuestRules
{
    public int max_ap = 5,
        cost = 1,
        life = 3;

    /// <summary>The attribute of each day, Sunday first.</summary>
    public int[] sins = [1, 2, 3, 4, 5, 6, 7];

    /// <summary>Pieces of the reward for each cleared challenge, by difficulty from 1.</summary>
    public int[] reward = [0, 1, 2, 3];

    /// <summary>Challenges that count as the whole order.</summary>
    public int full = 3;

    /// <summary>The order that each of a location's quests shows, by location.</summary>
    public Dictionary<int, int[]> asks = [];

    /// <summary>The story part that a difficulty waits for.</summary>
    public Dictionary<int, int> gates = [];

    /// <summary>When all days are open, when rewards are raised to boost_rate percent, and when week AP is cheaper.</summary>
    public MonthDays all_open = new(),
        boost = new(),
        cheap_ap = new();
    public int boost_rate = 100,
        cheap_ap_cost = 1;

    /// <summary>The same days of every month.</summary>
    public sealed class MonthDays
    {
        public int first,
            last;

        public bool IsOn(Call call) => DayOfMonth(call) >= first && DayOfMonth(call) <= last;

        /// <summary>Empty outside these days. They begin and end at the daily update, when clients fetch the map anyway.</summary>
        public string Release(Call call) => IsOn(call) ? Wire.Date(Today.Of(call).End.AddDays(first - DayOfMonth(call) - 1)) : "";

        public string Close(Call call) => IsOn(call) ? Wire.Date(Today.Of(call).End.AddDays(last - DayOfMonth(call))) : "";

        static int DayOfMonth(Call call) => DateTime.UnixEpoch.AddDays(Today.Of(call).Day).Day;
    }
}

/// <summary>What a student says after a request, from the file weekquest_line.json.</summary>
sealed class WeekQuestLine
{
    public int character_id;
    public bool is_won;

    /// <summary>Said when the request was settled without a game.</summary>
    public bool is_skipped;
    public string voice = "";
    public Words text = new();
}
