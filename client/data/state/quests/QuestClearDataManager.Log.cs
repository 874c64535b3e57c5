/*
 * Logs to Crashlytics the first reason found why a map has no cleared last part. Reason goes down
 * from quest to chapter to mode to the last parts and returns at the first gap; null means that a
 * cleared part was found, and then its result is not logged.
 */
namespace KITRA.Data;

using Hub = KITRA.Util.Ad.Event.Manager;

public static partial class QuestClearDataManager
{
    /// <summary>Writes down why a map does not count as cleared, when a player is turned away who should not be.</summary>
    public static void LogIsClearMode(string questCode, int chapterNo, int mode_type, int needLevel)
    {
        var questID = MasterQuestDataManager.GetQuestID(questCode);
        // The method goes on after this entry, so a second one with the finding of Reason can
        // follow.
        if (quests.Count == 0)
            Write("reason=quests == null || quests.Count == 0");
        if (Reason() is { } reason)
            Write($"questID={questID} {reason}");

        // needLevel is only written into the text; it takes no part in the checks.
        void Write(string why) =>
            Hub.CrashlyticsLog(
                $"[LogIsClearMode] questCode={questCode} chapterNo={chapterNo} mode_type={mode_type} needLevel={needLevel} {why}"
            );

        string? Reason()
        {
            if (Find(questID) is not { } quest)
                return "reason=quest == null";
            if (quest.GetChapterByChapterNo(chapterNo) is not { } chapter)
                return "reason=chapterClearData == null";
            if (chapter.Get(mode_type) is not { } map)
                return "reason=modeClearData == null";
            if (MasterQuestDataManager.GetLastPartIDs(questCode, chapterNo, mode_type) is not { Length: > 0 } last)
                return "reason=lastPartIDs == null";
            // One cleared part is enough, but the order counts: with last parts 7 and 8, missing
            // data for 7 is reported before 8 is looked at.
            foreach (var id in last)
            {
                if (map.Get(id) is not { } part)
                    return $"checkID={id} reason=partClearData == null";
                if (part.is_clear == 1)
                    return null;
            }
            // Reached only when each last part has data and none is cleared; parts 7 and 8 are
            // written as "7 8 ".
            return $"checkIds={string.Concat(last.Select(id => $"{id} "))} reason=no clear parts";
        }
    }
}
