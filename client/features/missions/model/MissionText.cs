namespace KITRA.SceneMission;

using KITRA.Common;

/// <summary>Texts and numbers as the mission screens write them.</summary>
static class MissionText
{
    public static string Period(string key, DateTime time) =>
        LocalizeManager.Format(key, TimeText.Day(time), TimeText.Clock(time));

    public static string Rate(long value, long of) => LocalizeManager.Format("MISSION_ACHIEVEMENT_RATE", value, of);
}
