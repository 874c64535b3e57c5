namespace KITRA.Data;

using KITRA.Network.Response;

public static partial class TeamDataManager
{
    public static int mainSin;

    /// <summary>Sins that count more than others beside the main one.</summary>
    public static int[]? subSin;

    /// <summary>In a boss battle main and further sins count alike.</summary>
    public static bool isBossAverage;

    /// <summary>0 for the usual rates.</summary>
    public static int battleType;

    static MasterBattleType.List[] battleTypeList = [];
    static (int Type, MasterBattleType.List[]? Table) battleTypeSource;

    /// <summary>The rates of this battle: one row for all, or one for each rank of a card in a sin.</summary>
    static MasterBattleType.List[] Rates
    {
        get
        {
            if (battleType == 0)
                return [];
            var table = ResponseCache.MetaGetData?.master_battle_type.list;
            if (battleTypeSource == (battleType, table))
                return battleTypeList;
            battleTypeSource = (battleType, table);
            battleTypeList = [.. (table ?? []).Where(x => x.id == battleType)];
            return battleTypeList;
        }
    }

    /// <summary>The ranks of the cards count.</summary>
    public static bool isNewLogic
    {
        get
        {
            foreach (var row in Rates)
                if (row.sin_rank_id > 0)
                    return true;
            return false;
        }
    }

    public static bool IsMatchSin(int sin) => sin == mainSin || IsSubSin(sin);

    static bool IsSubSin(int sin) => subSin != null && Array.IndexOf(subSin, sin) >= 0;

    /// <summary>By how much a card's parameter counts, given its rank in the sin.</summary>
    public static float MagnificationAppealBySin(int sin, int type)
    {
        if (!IsMatchSin(sin))
            return Rate(type)?.other_rate / 100f ?? 1;
        var main = Rate(type)?.main_rate / 100f ?? 1.2f;
        if (isBossAverage && isNewLogic)
            return main;
        var sub = Rate(type)?.sub_rate / 100f ?? 1.1f;
        return isBossAverage ? (main + sub) * .5f
            : sin == mainSin ? main
            : sub;
    }

    static MasterBattleType.List? Rate(int type)
    {
        var rates = Rates;
        foreach (var row in rates)
            if (row.sin_rank_id == type)
                return row;
        return rates is [{ sin_rank_id: 0 }, ..] ? rates[0] : null;
    }

    public static bool IsBoost(CardDataManager.CardData card, int sin) =>
        sin is >= SinValues.First and <= SinValues.Last && MagnificationAppealBySin(sin, card.Types[sin]) > 1;

    /// <summary>The sin in which the card gains most, 0 when it gains in none.</summary>
    public static int BoostSin(CardDataManager.CardData? card)
    {
        if (card == null)
            return 0;
        var types = card.Types;
        var isForAll = Rates is [] or [{ sin_rank_id: 0 }, ..];
        var best = 0;
        var most = 1f;
        for (var sin = SinValues.First; sin <= SinValues.Last; sin++)
            if ((types[sin] != 0 || isForAll) && MagnificationAppealBySin(sin, types[sin]) is var rate && rate > most)
            {
                best = sin;
                most = rate;
            }
        return best;
    }
}
