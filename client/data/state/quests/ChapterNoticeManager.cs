/*
 * Raises the chapter notice after a clear or a level rise. AfterClear tests the chapter that
 * follows the cleared ones; AfterLevelUp tests whether the level opens more chapters than before.
 */
namespace KITRA.Notice;

using KITRA.Network.Response;

/// <summary>Tells the player that the next chapter is open.</summary>
public static class ChapterNoticeManager
{
    const string MainQuest = MasterQuestDataManager.MainQuest;

    /// <summary>A chapter was cleared.</summary>
    public static void AfterClear()
    {
        var cleared = QuestClearDataManager.GetIsOpenChapterPartClearNum(MainQuest);
        // With all chapters cleared there is no next one to announce. With 3 of 5 cleared, chapter
        // 4 is tested.
        if (
            cleared != QuestClearDataManager.GetChapterMaxNum(MainQuest)
            && MasterQuestDataManager.IsClearRequirement_OpenChapter(MainQuest, cleared + 1, null)
        )
            Notices.Raise(ToastType.Chapter);
    }

    /// <summary>The player has risen since then.</summary>
    public static void AfterLevelUp(User.List? before)
    {
        // If the level opened 3 chapters before and opens 4 now, chapter 3 must also be cleared in
        // normal mode.
        var now = QuestClearDataManager.GetIsOpenChapterLevelNum(MainQuest, UserManager.GetCurrentUser());
        if (
            QuestClearDataManager.GetIsOpenChapterLevelNum(MainQuest, before) < now
            && QuestClearDataManager.GetIsClearMode(MainQuest, now - 1, (int)MapType.Normal)
        )
            Notices.Raise(ToastType.Chapter);
    }
}
