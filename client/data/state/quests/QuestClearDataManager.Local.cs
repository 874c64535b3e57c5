namespace KITRA.Data;

using KITRA.App;
using KITRA.Network.Response;
using KITRA.SceneQuest;

// What the player has just done shows at once; the next answer of the server replaces it.
public static partial class QuestClearDataManager
{
    /// <summary>Keeps which nodes were closed before a play, so that the map can show them open afterwards.</summary>
    public static void CacheNotOpenPartIDs(int nowPlayID)
    {
        SceneQuest.Option.notOpenPartIDs = null;
        var code = MasterQuestDataManager.GetPartCode(nowPlayID);
        var stars = GetModeClearInfo(nowPlayID, code)?.allGetStar ?? 0;
        int[] closed =
        [
            .. (MasterQuestDataManager.GetMode(nowPlayID)?.part ?? []).Where(x => x.need_star > stars).Select(x => x.id),
        ];
        if (closed.Length > 0)
            SceneQuest.Option.notOpenPartIDs = closed;
    }

    public static void UpdatePartInfo_Local(int partID, bool isUpdatePlayCount, bool is_clear, bool is_play, int star)
    {
        var code = MasterQuestDataManager.GetPartCode(partID);
        if (GetPartClearInfo(partID, code) is not { } part)
            return;
        if (is_clear)
            part.is_clear = 1;
        if (is_play)
            part.is_play = 1;
        if (isUpdatePlayCount)
            CountPlays(part, code, 1);
        if (star <= part.star)
            return;
        part.star = star;
        GetModeClearInfo(partID, code)!.CalcAllGetStar();
    }

    /// <summary>Adds plays; a count below 1 gives all of them back.</summary>
    public static void UpdatePlayCount(int partID, int count)
    {
        var code = MasterQuestDataManager.GetPartCode(partID);
        if (GetPartClearInfo(partID, code) is not { } part)
            return;
        if (count < 1)
            part.play_count = 0;
        else
            CountPlays(part, code, count);
    }

    static void CountPlays(Quest.List.Chapter.Mode.Part part, string code, int count)
    {
        part.AddPlayCount(count);
        var questCode = PartCode.Quest(code);
        UpdateLastPlayMapInfo(
            MasterQuestDataManager.GetQuestID(questCode),
            PartCode.Chapter(code),
            PartCode.Mode(code),
            part.id,
            questCode
        );
        SceneQuest.Option.partPlayStartTime = GameTimer.Now;
    }

    /// <summary>Gives back the day's tries on all maps.</summary>
    public static void ResetPlayCounts()
    {
        foreach (var quest in quests)
        foreach (var chapter in quest.chapter)
        foreach (var map in chapter.mode)
        foreach (var part in map.part)
            part.ResetPlayCount();
    }

    public static void UpdateLastPlayMapInfo(int questID, int chapterNo, int mode_type, int partID, string questCode)
    {
        if (questData == null || Find(questID)?.GetChapterByChapterNo(chapterNo)?.Get(mode_type) is not { } map)
            return;
        if (questCode == MasterQuestDataManager.MainQuest)
        {
            questData.last_normal_part_id = partID;
            questData.lastPlayChapterNum_Main = chapterNo;
            questData.lastPlayModeType_Main = mode_type;
        }
        map.last_part_id = partID;
    }

    public static void UpdateLastPlayPartID(string questCode, int chapterNo, int mode_type, int partID)
    {
        if (GetMode(questCode, chapterNo, mode_type) is { } map)
            map.last_part_id = partID;
    }
}
