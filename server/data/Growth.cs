namespace GameServer;

/// <summary>Levels of the player and of the bonds.</summary>
static class Growth
{
    public static void GainRp(Call call, int rp)
    {
        var user = call.Player.Get<User>();
        user.rp = (int)Math.Min(int.MaxValue, (long)user.rp + rp);
        var (level, maxAp) = PlayerLevel(call.Game, user.rp);
        if (level <= user.level)
            return;
        Jobs.WatchSlots(call, () => Missions.Advance(call, Deed.PlayerLevel, () => user.level = level));
        Today.Of(call)[Sales.NewLevel] = 1;
        user.max_ap = maxAp + (user.is_vip == 1 ? call.Game.Rules.Setting(ServerSettingType.SubscriptionBonusAp) : 0);
        // A new level is a fresh start: the player may go on playing at once.
        var items = call.Player.Get<Items>();
        if (items.Count(ItemId.Ap) < user.max_ap)
            items.Set(ItemId.Ap, user.max_ap);
    }

    /// <summary>The level that a total of points reaches.</summary>
    public static (int Level, int MaxAp) PlayerLevel(Game game, int rp) =>
        game.Tables.Whole<MasterPlayerLv>().GetByRp(rp) is { } row ? (row.lv, row.max_ap) : (1, 50);
}

/// <summary>How close the characters are to the player.</summary>
sealed class Bonds
{
    public SortedDictionary<int, Bond> All { get; set; } = [];

    [System.Text.Json.Serialization.JsonIgnore]
    public HashSet<int> Touched { get; } = [];

    public Bond this[int character] => All.TryGetValue(character, out var bond) ? bond : new Bond { id = character };

    public static void Gain(Call call, int character, int lp)
    {
        if (lp <= 0 || call.Game.Tables.Find<MasterCharacter.List>(character) == null)
            return;
        var bonds = call.Player.Get<Bonds>();
        var bond = bonds[character];
        bonds.All[character] = bond;
        bonds.Touched.Add(character);
        bond.lp = (int)Math.Min(int.MaxValue, (long)bond.lp + lp);
        // The rows of this curve hold totals: a level lasts until its number is reached, the top one for ever.
        var rows = call.Game.Tables.Whole<MasterLl>().list!.OrderBy(row => row.ll).ToList();
        if (rows.Count == 0)
            return;
        var level = rows.Find(row => bond.lp < row.need_exp)?.ll ?? rows[^1].ll + 1;
        if (level != bond.ll)
            Missions.Advance(call, Deed.BondLevel, () => bond.ll = level);
    }

    public Character Record() => Record(All.Values);

    /// <summary>Only what this call has changed.</summary>
    public Character Changes() => Record(Touched.Order().Select(id => this[id]));

    static Character Record(IEnumerable<Bond> bonds) =>
        new()
        {
            list =
            [
                .. bonds.Select(bond => new Character.List
                {
                    id = bond.id,
                    lp = bond.lp,
                    ll = bond.ll,
                }),
            ],
        };

    public sealed class Bond
    {
        public int id;
        public int lp;
        public int ll = 1;
    }
}
