namespace KITRA.Data;

using KITRA.Network.Response;

static class SystemExtensions
{
    extension(ServerSetting.List row)
    {
        public DateTime DatetimeValue => row.datetime_value.ToDateTime();
    }
}
