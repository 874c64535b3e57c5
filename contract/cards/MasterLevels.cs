namespace KITRA.Network.Response;

/// <summary>What each level of a card needs.</summary>
public class MasterCardLv : PlainTable<MasterCardLv.List>
{
    /// <summary>Per cent of a card's growth that it reaches at its normal level cap.</summary>
    public int normal_parameter_cap;

    protected override void TakeExtras(MasterTable newer) => normal_parameter_cap = ((MasterCardLv)newer).normal_parameter_cap;

    public int GetTotalNeedExpToPrevRank(int rank) => LevelCurve.Total(list, rank, x => x.lv, x => x.need_exp);

    public bool TryGetRankDifferenceRp(int rank, int totalRp, out int difference) =>
        LevelCurve.TryGetRest(GetTotalNeedExpToPrevRank(rank), totalRp, out difference);

    public class List
    {
        public int lv,
            need_exp;
    }
}

/// <summary>What each level of the player needs and allows.</summary>
public class MasterPlayerLv : PlainTable<MasterPlayerLv.List>
{
    /// <summary>What the last level needs.</summary>
    public const int NoNextLevel = -1;

    public int GetTotalNeedExpToPrevRank(int rank) => LevelCurve.Total(list, rank, x => x.lv, x => x.need_exp);

    public bool TryGetRankDifferenceRp(int rank, int totalRp, out int difference) =>
        LevelCurve.TryGetRest(GetTotalNeedExpToPrevRank(rank), totalRp, out difference);

    /// <summary>The level that so many points reach; beyond the last one that.</summary>
    public List? GetByRp(int rp)
    {
        long left = rp;
        List? reached = null;
        foreach (var row in (list ?? []).OrderBy(x => x.lv))
        {
            reached = row;
            if ((left -= row.need_exp) < 0)
                break;
        }
        return reached;
    }

    public class List
    {
        public int lv,
            need_exp,
            max_ap;
    }
}

/// <summary>What each level of a bond needs.</summary>
public class MasterLl : PlainTable<MasterLl.List>
{
    public class List
    {
        public int ll,
            need_exp;
    }
}

/// <summary>Sums over rows that each name a level and what it needs.</summary>
public static class LevelCurve
{
    public static TRow[] Sort<TRow>(TRow[]? list, Func<TRow, int> level)
    {
        if (list == null)
            return [];
        for (var i = 1; i < list.Length; i++)
            if (level(list[i - 1]) > level(list[i]))
            {
                Array.Sort(list, (a, b) => level(a).CompareTo(level(b)));
                break;
            }
        return list;
    }

    /// <summary>What it takes to reach a level; a level above the curve counts as its end.</summary>
    public static int Total<TRow>(TRow[]? list, int rank, Func<TRow, int> level, Func<TRow, int> need) =>
        rank <= 1 ? 0 : Sort(list, level).Take(rank - 1).Sum(need);

    public static bool TryGetRest(int need, int total, out int difference)
    {
        difference = total < need ? 0 : total - need;
        return total >= need;
    }
}
