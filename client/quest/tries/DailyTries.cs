namespace KITRA.SceneQuest.UI;

using KITRA.Data;
using KITRA.Network.Response;
using KITRA.SceneQuest.Coma;

/// <summary>How often a duel of a secret or event map may be played in a day.</summary>
static class DailyTries
{
    /// <summary>0 where there is no limit.</summary>
    public static int LimitOfShownMap()
    {
        var mapType = ComaDataManager.MapTypeInfo;
        if (ComaDataManager.QuestCode == MasterQuestDataManager.MainQuest && mapType != MasterQuest.MapType.SECRET)
            return 0;
        return MasterQuestDataManager.GetMode(ComaDataManager.QuestCode, ComaDataManager.ChapterNum, (int)mapType)?.limit_count
            ?? 0;
    }

    /// <summary>The day's tries that are left, plus bought ones.</summary>
    public static int Left(int partID, int limit) =>
        QuestClearDataManager.GetPartClearInfo(partID) is { } part
            ? Math.Max(0, limit - part.play_count) + part.add_play_count
            : 0;

    public static void RefillOnNewDay(int partID)
    {
        if (!SceneQuest.Option.IsNextDayFromDate(SceneQuest.Option.partPlayStartTime))
            return;
        // The next play moves the reference time to today, so the map's other duels must get their tries back now too.
        var map = QuestClearDataManager.GetModeClearInfo(partID, MasterQuestDataManager.GetPartCode(partID));
        foreach (var part in map?.part ?? [])
            part.ResetPlayCount();
    }
}
