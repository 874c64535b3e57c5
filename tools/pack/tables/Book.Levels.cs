namespace Pack.Tables;

using KITRA.Network.Response;

partial class Book
{
    sealed class Curve
    {
        public int levels,
            flat,
            ap,
            ap_per_level,
            scale;
        public double slope,
            curve;

        public int Need(int level) => (int)Math.Round((flat + slope * level + curve * level * level) / 10) * 10;
    }

    sealed class LevelDesign
    {
        public Curve card = new(),
            player = new(),
            bond = new();
        public int normal_parameter_cap;
    }

    LevelDesign growth = new();

    void AddLevels()
    {
        growth = design.Read<LevelDesign>("levels");
        IEnumerable<int> Upto(Curve curve) => Enumerable.Range(1, curve.levels);
        Add("card_lv", Upto(growth.card).Select(lv => new { lv, need_exp = growth.card.Need(lv) }));
        Beside("card_lv", "normal_parameter_cap", growth.normal_parameter_cap);
        Add(
            "player_lv",
            Upto(growth.player)
                .Select(lv => new
                {
                    lv,
                    need_exp = lv < growth.player.levels ? growth.player.Need(lv) : MasterPlayerLv.NoNextLevel,
                    max_ap = growth.player.ap + (lv - 1) * growth.player.ap_per_level,
                })
        );
        // The top level has no end.
        Add("ll", Upto(growth.bond).SkipLast(1).Select(ll => new { ll, need_exp = growth.bond.scale * ll * (ll + 2) }));
    }
}
