/*
 * Converts the date fields of news and link rows to DateTime on each read; the news list sorts by
 * SentTime.
 */
namespace KITRA.Data;

using KITRA.Network.Response;

static class InfoExtensions
{
    extension(Info.List row)
    {
        public DateTime SentTime => row.sent_time.ToDateTime();

        public DateTime UpdateTime => row.update_time.ToDateTime();
    }

    extension(Info.Url row)
    {
        public DateTime End => row.end.ToDateTime();
    }
}
