namespace KITRA.Data;

using KITRA.Network.Response;

static class MasterStoryExtensions
{
    extension(MasterCardStory.List.Story row)
    {
        public DateTime ReleaseDatetime => row.release_datetime.ToDateTime();

        /// <summary>The story gives nothing away any more.</summary>
        public bool IsChapterOver =>
            row.need_chapter == 0
            || QuestClearDataManager.GetIsClearMode(MasterQuestDataManager.MainQuest, row.need_chapter, (int)MapType.Normal);
    }
}
