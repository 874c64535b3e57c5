namespace KITRA.Data;

using KITRA.App;
using KITRA.Network.Response;

static class WeekQuestExtensions
{
    extension(WeekQuestMap record)
    {
        public DateTime AllRelease => record.all_release.ToDateTime();

        public DateTime AllClose => record.all_close.ToDateTime();

        public bool IsOpenAllQuest(DateTime time) => IsOpen(record.all_release, record.all_close, time);

        public bool IsBoost(DateTime time) => IsOpen(record.boost_release, record.boost_close, time);

        public bool IsApCampaign(DateTime time) => IsOpen(record.week_ap_recovery_release, record.week_ap_recovery_close, time);
    }

    // Without any bound the period is closed, unlike all others.
    static bool IsOpen(string start, string end, DateTime time) => (start != "" || end != "") && Period.IsOpen(start, end, time);
}
