/*
 * Reads AppealCard rows by their release and close times. CardCount compares with GameTimer.Now on
 * each call, so it can change without new data.
 */
namespace KITRA.Data;

using KITRA.App;
using KITRA.Network.Response;

static class AppealCardExtensions
{
    extension(AppealCard record)
    {
        public int CardCount => record.list?.Count(x => x.IsInPeriod()) ?? 0;
    }

    extension(AppealCard.List row)
    {
        public DateTime Release => row.release.ToDateTime();

        public DateTime Close => row.close.ToDateTime();

        public bool IsInPeriod() => Period.IsOpen(row.release, row.close, GameTimer.Now);
    }
}
