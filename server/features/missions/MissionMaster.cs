namespace GameServer;

/// <summary>What missions count; the numbers stand in the order_type column of the mission table.</summary>
enum Deed
{
    Login = 1,
    Battle = 2,

    /// <summary>Received orders of the same daily mission.</summary>
    DailyOrders = 3,
    Win = 4,
    PartClear = 5,
    Star = 6,
    Draw = 7,
    CardLevel = 8,
    TreeNode = 9,
    Story = 10,
    Job = 11,
    Friend = 12,
    FriendAp = 13,
    WeekQuest = 14,
    PlayerLevel = 15,
    BondLevel = 16,
    PremiumBought = 17,
    PremiumSpent = 18,
    Touch = 19,
    Cards = 20,
    Share = 21,
}

/// <summary>What the mission tables leave open, from the file mission.json.</summary>
sealed class MissionRules
{
    /// <summary>AP waits in these windows of the player's day.</summary>
    public List<Window> time_limit = [];
    public int time_limit_ap;
    public List<EventTab> event_tabs = [];

    /// <summary>How long an event tab's rewards wait after its event.</summary>
    public int reward_days;
    public Words post_title = new();

    /// <summary>Why a present lies in the post box; {0} is the tab.</summary>
    public Words post_message = new();

    public static MissionRules Of(Call call) => call.Game.Rules.Get<MissionRules>("mission");

    /// <summary>A tab that runs with these events. In a co-op mission the townsfolk add up to <see cref="town"/>.</summary>
    public sealed class EventTab
    {
        public int tab,
            town;
        public int[] events = [];
    }

    public sealed class Window
    {
        public int from_hour,
            to_hour;
    }
}
