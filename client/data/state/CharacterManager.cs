namespace KITRA.Data;

using KITRA.Network.Response;
using Hub = KITRA.Util.Ad.Event.Manager;

/// <summary>The player's bond with each character.</summary>
public static class CharacterManager
{
    static readonly RowIndex<int, MasterLl.List> levels = new(x => x.ll);

    public static EntryList<CharaData> All { get; } = new(x => x.CharaId);

    public static void Set(Character? character)
    {
        foreach (var row in character?.list ?? [])
        {
            if (row == null)
                continue;
            if (GetById(row.id) is { } before && before.Ll < row.ll)
                Hub.CharacterBondsLevelUP(row.id, before.Ll, row.ll);
            All.Take(row.id, row);
        }
    }

    public static void Reset() => All.Clear();

    public static CharaData? GetById(int charaId) => All.Get(charaId);

    public static CharaData? GetByNo(int charaNo) => All.Find(x => x.CharaNo == charaNo);

    /// <summary>The bond with one character.</summary>
    public sealed class CharaData : Entry<Character.List>
    {
        public int CharaId => Data?.id ?? 0;
        public int CharaNo => MasterCharacter?.no ?? 0;

        /// <summary>All points since the beginning.</summary>
        public int Lp => Data?.lp ?? 0;
        public int Ll => Data?.ll ?? 0;

        public MasterLl? MasterLl => ResponseCache.MetaGetData?.master_ll;
        public MasterCharacter.List? MasterCharacter => ResponseCache.GetMasterCharacterFromId(CharaId);

        // The table names the points at which a level is complete. The top level never is, and has no row.

        /// <summary>The points at which the present level began.</summary>
        public int PrevNeedExp => EndOf(Ll - 1) ?? 0;

        /// <summary>The points that the present level spans; 0 at the top level, -1 without a table.</summary>
        public int NeedExp => GetNeedExp(Ll, true);

        /// <summary>The points gained within the present level.</summary>
        public int RelativeLp => Lp - PrevNeedExp;

        public int GetNeedExp(int level, bool is_prev) =>
            MasterLl?.list == null ? -1
            : EndOf(level) is not { } end ? 0
            : !is_prev ? end
            : end - (EndOf(level - 1) ?? 0);

        /// <summary>How far the present level has come, 0 to 1.</summary>
        public float GetLlRatio() => NeedExp < 1 ? 0 : Math.Clamp((float)RelativeLp / NeedExp, 0, 1);

        /// <summary>The bond with so many points more.</summary>
        public CharaData With(int points)
        {
            var level = Ll;
            while (EndOf(level) <= Lp + points)
                level++;
            return new()
            {
                Data = new()
                {
                    id = CharaId,
                    lp = Lp + points,
                    ll = level,
                },
            };
        }

        int? EndOf(int level) => levels.Find(MasterLl?.list, level)?.need_exp;
    }
}
