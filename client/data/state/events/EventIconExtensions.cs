namespace KITRA.Data;

using KITRA.Network.Response;

static class EventIconExtensions
{
    extension(EventIcon.List row)
    {
        public DateTime Close => row.close.ToDateTime();
    }

    extension(EventBirthDay record)
    {
        public DateTime Close => record.close.ToDateTime();
    }
}
