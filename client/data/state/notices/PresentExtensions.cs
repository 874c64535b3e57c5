/*
 * Converts a present's sending and limit times to DateTime on each read.
 */
namespace KITRA.Data;

using KITRA.Network.Response;

static class PresentExtensions
{
    extension(Present.List row)
    {
        public DateTime SentTime => row.sent_time.ToDateTime();

        public DateTime LimitTime => row.limit_time.ToDateTime();
    }
}
