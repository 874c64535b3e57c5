namespace KITRA.Data;

using KITRA.App;
using KITRA.Network.Response;

static class MasterMovieExtensions
{
    extension(MasterMovie.List row)
    {
        public DateTime Start => row.start.ToDateTime();

        public DateTime End => row.end.ToDateTime();

        public DateTime EndNotice => row.end_notice.ToDateTime();

        public bool IsInPeriod => IsWithin(row.start, row.end);

        public bool IsNew => (row.new_start != "" || row.new_end != "") && IsWithin(row.new_start, row.new_end);

        public bool IsRecommended =>
            (row.recommend_start != "" || row.recommend_end != "") && IsWithin(row.recommend_start, row.recommend_end);
    }

    // Videos stay up to the very instant of their end, unlike everything else.
    static bool IsWithin(string start, string end)
    {
        var now = GameTimer.Now;
        return (start == "" || now >= start.ToDateTime()) && (end == "" || now <= end.ToDateTime());
    }
}
