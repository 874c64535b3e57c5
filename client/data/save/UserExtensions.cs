namespace KITRA.Data;

using KITRA.Network.Response;

static class UserExtensions
{
    extension(User.List row)
    {
        /// <summary>The experience gathered on this level, and what it takes; the last level is full. Null for an unknown level.</summary>
        public (int Current, int Maximum, bool IsLast)? LevelProgress
        {
            get
            {
                if (ResponseCache.MetaGetData is not { } master || master.GetMasterPlayerLvFromLv(row.level) is not { } level)
                    return null;
                var isLast = level.need_exp == MasterPlayerLv.NoNextLevel;
                var maximum = isLast ? master.GetMasterPlayerLvFromLv(row.level - 1)?.need_exp ?? 0 : level.need_exp;
                var current = isLast ? maximum : row.rp - master.GetNeedExpPlayerLvFromLv(row.level - 1);
                return (current, maximum, isLast);
            }
        }

        public DateTime BirthDay => row.birth_day.ToDateTime();

        public DateTime CreateDatetime => row.create_datetime.ToDateTime();
    }
}
