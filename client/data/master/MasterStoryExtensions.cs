namespace KITRA.Data;

using KITRA.Network.Response;

static class MasterStoryExtensions
{
    extension(MasterCardStory.List.Story row)
    {
        public DateTime ReleaseDatetime => row.release_datetime.ToDateTime();
        public bool AreBondsReached => row.character.All(need => CharacterManager.GetById(need.id)?.Ll >= need.need_ll);
    }
}
