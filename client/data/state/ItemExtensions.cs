namespace KITRA.Data;

using KITRA.Network.Response;

static class ItemExtensions
{
    extension(Fragment.List row)
    {
        public DateTime GetDatetime => row.get_datetime.ToDateTime();
    }
}
