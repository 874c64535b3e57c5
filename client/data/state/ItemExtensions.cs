namespace KITRA.Data;

using KITRA.Network.Response;
using KITRA.SceneCardStory.Data;

static class ItemExtensions
{
    extension(Fragment.List row)
    {
        public DateTime GetDatetime => row.get_datetime.ToDateTime();
    }
}
