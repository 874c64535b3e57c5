namespace GameServer;

using Lineup = Response.MasterShop.List.Lineup;

/// <summary>What the shop's master tables leave open, from the file shop.json.</summary>
sealed class ShopRules
{
    public List<Price> prices = [];

    /// <summary>What one unit of premium currency costs in a product without a price of its own.</summary>
    public double yen_per_premium = 1.2;

    /// <summary>When each ordinary sale runs.</summary>
    public List<Turn> sales = [];

    /// <summary>Lineups that come and go with the calendar; their limit starts again each time.</summary>
    public List<Turn> offers = [];
    public VipRules vip = new();

    public sealed class Price
    {
        public string product_id = "";
        public int yen;
    }

    /// <summary>The days on which a sale or a lineup runs.</summary>
    public sealed class Turn
    {
        const int Week = 7;

        public int id;

        /// <summary>Days of the week, Sunday is 0. With all seven a new round begins each Monday.</summary>
        public int[] days = [];

        /// <summary>Home shows the sale by itself, once a round.</summary>
        public bool pops = true;

        /// <summary>What the sale is called below its icon at home.</summary>
        public Words title = new();

        /// <summary>The end of the round that runs today; null on another day.</summary>
        public DateTimeOffset? EndOf(Today today)
        {
            int Weekday(int ahead) => (today.Weekday + ahead) % Week;
            var left = Enumerable
                .Range(0, Week)
                .TakeWhile(ahead => days.Contains(Weekday(ahead)) && (ahead == 0 || Weekday(ahead) != (int)DayOfWeek.Monday))
                .Count();
            return left == 0 ? null : today.End.AddDays(left - 1);
        }
    }

    /// <summary>The benefits of VIP that are no numbered settings.</summary>
    public sealed class VipRules
    {
        public int trial_days = 7;

        /// <summary>In per cent of what others get: the wait for a free draw, a tea break's AP, the items of a job.</summary>
        public int free_draw_wait = 100,
            tea_break_ap = 100,
            job_items = 100;

        /// <summary>Videos that only subscribers may watch.</summary>
        public int[] movies = [];

        /// <summary>What the post says of a renewal: {0} is its date, {1} the gems of the plan itself.</summary>
        public Words renewal_title = new(),
            renewal_message = new();
    }

    public static ShopRules Of(Call call) => call.Game.Rules.Get<ShopRules>("shop");

    /// <summary>An amount as it is for this player: for a subscriber scaled by one of the rates, rounded up.</summary>
    public static int ForVip(Call call, int amount, Func<VipRules, int> rate) =>
        Subscription.IsVip(call) ? (int)Math.Ceiling(amount * (double)rate(Of(call).vip) / 100) : amount;

    public int YenOf(Lineup lineup) =>
        lineup.product_id == ""
            ? 0
            : prices.Find(price => price.product_id == lineup.product_id)?.yen
                ?? (int)Math.Ceiling(lineup.Gems * yen_per_premium);
}
