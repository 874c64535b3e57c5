namespace GameServer;

/// <summary>What a fresh account holds, from the file start.json: one entry a profile.</summary>
sealed class StartRule
{
    public Words name = new();
    public int rp,
        bond,
        clear_parts,
        chara_cards,
        memory_cards,
        card_level = 1;
    public int top_rarity = 5;
    public List<LoginBonusRule.Day> items = [];
    public SortedDictionary<int, int> tutorials = [];
    public List<Gift> presents = [];

    public sealed class Gift
    {
        public Words title = new(),
            message = new();
        public LoginBonusRule.Day reward = new();
    }
}
