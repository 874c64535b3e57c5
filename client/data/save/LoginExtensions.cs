namespace KITRA.Data;

using KITRA.Network.Response;
using KITRA.Tutorial;
using KITRA.Util.PushNofitication;

static class LoginExtensions
{
    extension(LocalNotification.List row)
    {
        public DateTime ReleaseDatetime => row.release_datetime.ToDateTime();
    }
}
