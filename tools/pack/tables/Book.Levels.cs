namespace Pack.Tables;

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

    void AddLevels()
    {
        var levels = design.Read<LevelDesign>("levels");
        IEnumerable<int> Upto(Curve curve) => Enumerable.Range(1, curve.levels);
        Add("card_lv", Upto(levels.card).Select(lv => new { lv, need_exp = levels.card.Need(lv) }));
        Beside("card_lv", "normal_parameter_cap", levels.normal_parameter_cap);
        Add(
            "player_lv",
            Upto(levels.player)
                .Select(lv => new
                {
                    lv,
                    need_exp = levels.player.Need(lv),
                    max_ap = levels.player.ap + (lv - 1) * levels.player.ap_per_level,
                })
        );
        // The top level has no end.
        Add("ll", Upto(levels.bond).SkipLast(1).Select(ll => new { ll, need_exp = levels.bond.scale * ll * (ll + 2) }));
    }
}
