/*
 * Parses a local notification's release date from its text on each read.
 */
namespace KITRA.Data;

using KITRA.Network.Response;

static class LoginExtensions
{
    extension(LocalNotification.List row)
    {
        public DateTime ReleaseDatetime => row.release_datetime.ToDateTime();
    }
}
