namespace KITRA.Data;

using KITRA.Network.Response;

static class MasterStoryExtensions
{
    extension(MasterCardStory.List.Story row)
    {
        public DateTime ReleaseDatetime => row.release_datetime.ToDateTime();
    }
}
