namespace KITRA.Data;

using KITRA.Network.Response;

static class RevivalEventExtensions
{
    extension(RevivalEvent.List row)
    {
        public DateTime CloseDatetime => row.close_datetime.ToDateTime();

        public DateTime RevivalDatetime => row.revival_datetime.ToDateTime();

        public DateTime FreeCloseDatetime => row.free_close_datetime.ToDateTime();
    }

    extension(RevivalDetail record)
    {
        public DateTime StartDatetime => record.start_datetime.ToDateTime();

        public DateTime CloseDatetime => record.close_datetime.ToDateTime();
    }
}
