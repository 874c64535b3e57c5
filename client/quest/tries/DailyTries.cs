namespace KITRA.SceneQuest.UI;

using KITRA.App;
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

    /// <summary>The day's tries that are left, plus bought ones. The day can turn while a dialog is open.</summary>
    public static int Left(int partID)
    {
        if (QuestClearDataManager.GetPartClearInfo(partID) is not { } part)
            return 0;
        return Period.IsOpen("", part.tries_end, GameTimer.Now) ? part.tries_left : part.tries_next_day;
    }
}
