namespace KITRA.Data;

using KITRA.App;
using KITRA.Network.Response;

static class GachaExtensions
{
    extension(Gacha.History row)
    {
        public DateTime Date => row.date.ToDateTime();
    }

    extension(Gacha.List.TypeGacha row)
    {
        public DateTime End => row.end.ToDateTime();

        public bool IsEventBirthday => UserBirthdayEventDataManager.Get()?.gacha_id == row.id;

        public bool IsEnd => row.end != "" && GameTimer.Now >= row.End;

        /// <summary>Whether something can be drawn free right now.</summary>
        public bool IsFreeContains() => row.mode.Any(x => x.IsFree);
    }
}
