namespace GameServer;

/// <summary>What the event tables leave open, from the file event.json.</summary>
sealed class EventRules
{
    /// <summary>Rewards for collected points, for every event or for one.</summary>
    public List<Hunt> hunt = [];
    public Encore encore = new();
    public List<Band> ranking = [];

    /// <summary>How to play, also where there are drawers, and how those work.</summary>
    public List<Page> pages = [],
        pages_with_drawers = [],
        drawer_pages = [];
    public Words ranking_title = new(),
        point_title = new();

    /// <summary>Why a present lies in the post box; {0} is the event.</summary>
    public Words ranking_message = new(),
        point_message = new(),
        unopened_message = new(),
        duel_message = new();

    /// <summary>Makes up for a letter that forgotten points would have opened.</summary>
    public LoginBonusRule.Day unopened_letter = new();
    public int revival_days = 7;
    public int revival_cost = 100;
    public int revival_tickets = 1;

    /// <summary>How long rewards can be claimed after the end, and how long before its start an event is shown.</summary>
    public int claim_days,
        announce_days;
    public Boost boost = new();

    /// <summary>The points of a player who owns the event's featured card.</summary>
    public int featured_card_percent = 100;

    /// <summary>Some days of each event give more points.</summary>
    public sealed class Boost
    {
        public int after_days,
            days;
        public int percent = 100;
    }

    public sealed class Hunt
    {
        /// <summary>By which a claim is kept: the row's own for ever.</summary>
        public int no;

        /// <summary>0 for every event.</summary>
        public int event_id;
        public int point;
        public LoginBonusRule.Day reward = new();

        /// <summary>It is one of those that come again and again.</summary>
        public bool is_loop;
    }

    /// <summary>Rewards that repeat without end after the listed ones of an event, each for so many points more.</summary>
    public sealed class Encore
    {
        public int event_id,
            from,
            points,
            no;
        public List<LoginBonusRule.Day> rewards = [];
    }

    /// <summary>The pages that a player reads, numbered from 1.</summary>
    public static IEnumerable<(int No, string Message)> Texts(Call call, List<Page> pages, bool isRerun = false) =>
        pages.Select((page, i) => (i + 1, (isRerun ? page.rerun_text ?? page.text : page.text).For(call)));

    public sealed class Page
    {
        public Words text = new();

        /// <summary>What it says instead where a past event is opened again.</summary>
        public Words? rerun_text;
    }

    public sealed class Band
    {
        /// <summary>A bottom of 0 leaves the band open.</summary>
        public int top,
            bottom;
        public List<Hunt> prizes = [];

        public int Last => bottom == 0 ? int.MaxValue : bottom;

        public IEnumerable<Reward> PrizesIn(Game game, int eventId) =>
            prizes.Where(prize => prize.event_id == 0 || prize.event_id == eventId).Select(prize => prize.reward.For(game));
    }
}
