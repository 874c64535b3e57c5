namespace KITRA.SceneQuest.UI.Event;

using KITRA.Common;
using EventData = KITRA.Data.EventDataManager.EventData;

/// <summary>Formats the texts that several event screens share.</summary>
public static class EventTexts
{
    public const string Blank = "-";

    /// <summary>The time left, as it stands under an icon or beside a boost.</summary>
    public static string Left(TimeSpan left) =>
        left > TimeSpan.Zero
            ? TimeText.Left(left, "HOME_APP_EVENT_LEFTTIME_DAYS", "HOME_APP_EVENT_LEFTTIME_TIMES")
            : LocalizeManager.Get("HOME_APP_EVENT_LEFTTIME_END");

    public static string Rank(EventData data, int rank) =>
        rank > 0 && data.IsJoining ? LocalizeManager.Format("EVENT_TOP_NOW_RANK_TEXT", rank) : Blank;
}
