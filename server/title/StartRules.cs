namespace GameServer;

/// <summary>What a fresh account holds, from the file start.json: one entry a profile.</summary>
sealed class StartRule
{
    public Words name = new();
    public string birthday = "";
    public int rp,
        bond,
        clear_parts,
        chara_cards,
        memory_cards,
        event_points,
        friends;
    public int top_rarity = 5;

    /// <summary>On how many evenings, today included, it has come and fetched its login bonuses.</summary>
    public int evenings;

    /// <summary>What missions have counted so far, by the names of <see cref="Deed"/>.</summary>
    public Dictionary<string, int> deeds = [];

    /// <summary>How many cards it holds scraps of.</summary>
    public int scraps;

    /// <summary>How many more costumes, backgrounds, stills, frames and so on it owns, of each kind.</summary>
    public int collections;

    /// <summary>How far its cards have come; they take these in turn.</summary>
    public List<Growth> growth = [];

    /// <summary>So many of every item of a type.</summary>
    public SortedDictionary<int, int> each_of_type = [];
    public List<LoginBonusRule.Day> items = [];
    public SortedDictionary<int, int> tutorials = [];
    public List<Gift> presents = [];

    public sealed class Growth
    {
        public int level = 1,
            skill = 1;
    }

    public sealed class Gift
    {
        public Words title = new(),
            message = new();
        public LoginBonusRule.Day reward = new();

        /// <summary>How long it waits; 0 is for ever.</summary>
        public int hours;
        public int copies = 1;
    }
}
