namespace KITRA.Data;

using KITRA.Network.Response;
using Hub = KITRA.Util.Ad.Event.Manager;

static class UserExtensions
{
    extension(User.List row)
    {
        public DateTime BirthDay => row.birth_day.ToDateTime();

        public DateTime CreateDatetime => row.create_datetime.ToDateTime();
    }
}
