/*
 * Reads the text dates of login and icon rows as DateTime, parsed anew on each access. The row
 * keeps only text, so the setters for other logins convert the value back before storing it.
 */
namespace KITRA.Data;

using KITRA.Network.Response;

static class AccountExtensions
{
    extension(Network.Response.TakeoverStatus.MyLogin row)
    {
        public DateTime Last => row.last.ToDateTime();

        public DateTime First => row.first.ToDateTime();
    }

    extension(Network.Response.TakeoverStatus.OtherLogin row)
    {
        public DateTime Last
        {
            get => row.last.ToDateTime();
            set => row.last = value.ToDateText();
        }

        public DateTime First
        {
            get => row.first.ToDateTime();
            set => row.first = value.ToDateText();
        }
    }

    extension(Icon.List row)
    {
        public DateTime GetDatetime => row.get_datetime.ToDateTime();
    }
}
