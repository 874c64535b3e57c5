/*
 * Writes the result of a play into the clear data held in memory. UpdatePartInfo_Local marks the
 * part, has UpdateLastPlayMapInfo record where the player was, and raises the stars. Lookups start
 * from the part id, whose part code gives quest, chapter and mode.
 */
namespace KITRA.Data;

using KITRA.Network.Response;

// What the player has just done shows at once; the next answer of the server replaces it.
public static partial class QuestClearDataManager
{
    /// <summary>The nodes beside this one that still need more stars.</summary>
    public static int[] GetNotOpenPartIDs(int nowPlayID)
    {
        var code = MasterQuestDataManager.GetPartCode(nowPlayID);
        var stars = GetModeClearInfo(nowPlayID, code)?.allGetStar ?? 0;
        // With 5 stars in the mode, a part that needs 6 is listed and one that needs 5 is not.
        // Without clear data the count is 0.
        return [.. (MasterQuestDataManager.GetMode(nowPlayID)?.part ?? []).Where(x => x.need_star > stars).Select(x => x.id)];
    }

    public static void UpdatePartInfo_Local(int partID, bool is_clear, bool is_play, int star)
    {
        var code = MasterQuestDataManager.GetPartCode(partID);
        if (GetPartClearInfo(partID, code) is not { } part)
            return;
        // The flags are only ever set here; passing false keeps an earlier clear or play.
        if (is_clear)
            part.is_clear = 1;
        if (is_play)
        {
            part.is_play = 1;
            UpdateLastPlayMapInfo(partID);
        }
        // Only a better result is stored: 2 stars after 3 change nothing. After a rise the mode's
        // total is calculated again, since GetNotOpenPartIDs compares against it.
        if (star <= part.star)
            return;
        part.star = star;
        GetModeClearInfo(partID, code)!.CalcAllGetStar();
    }

    /// <summary>The map opens at this part the next time.</summary>
    public static void UpdateLastPlayMapInfo(int partID)
    {
        var code = MasterQuestDataManager.GetPartCode(partID);
        var questCode = PartCode.Quest(code);
        UpdateLastPlayMapInfo(
            MasterQuestDataManager.GetQuestID(questCode),
            PartCode.Chapter(code),
            PartCode.Mode(code),
            partID,
            questCode
        );
    }

    public static void UpdateLastPlayMapInfo(int questID, int chapterNo, int mode_type, int partID, string questCode)
    {
        // Nothing is stored unless the quest, chapter and mode already have clear data.
        if (questData == null || Find(questID)?.GetChapterByChapterNo(chapterNo)?.Get(mode_type) is not { } map)
            return;
        // The place kept for the whole of questData follows the main quest alone, while the map
        // below keeps its last part for any quest.
        if (questCode == MasterQuestDataManager.MainQuest)
        {
            questData.last_normal_part_id = partID;
            questData.lastPlayChapterNum_Main = chapterNo;
            questData.lastPlayModeType_Main = mode_type;
        }
        map.last_part_id = partID;
    }
}
