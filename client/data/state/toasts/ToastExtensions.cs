/*
 * Turns the raw time fields of the server's notice rows into DateTime values on each read, so
 * notices can be compared and sorted.
 */
namespace KITRA.Data;

using KITRA.Network.Response;

static class ToastExtensions
{
    extension(Toast.List row)
    {
        public DateTime LimitTime => row.limit_time.ToDateTime();

        public DateTime SendTime => row.send_time.ToDateTime();
    }

    extension(ToastSchedule.List row)
    {
        public DateTime NoticeTime => row.notice_time.ToDateTime();

        public DateTime LimitTime => row.limit_time.ToDateTime();
    }
}
