namespace KITRA.SceneMission;

using System.Globalization;
using KITRA.Common;
using KITRA.Localize;

/// <summary>Texts and numbers as the mission screens write them.</summary>
static class MissionText
{
    public static string Of(string key) => LocalizeManager.Get(key);

    public static string Of(string key, params object[] values) => string.Format(LocalizeManager.Get(key), values);

    public static string Number(long value) => value.ToString("#,0", CultureInfo.InvariantCulture);

    public static string Period(string key, DateTime time) => Of(key, TimeText.Day(time), TimeText.Clock(time));

    public static string Rate(long value, long of) => Of("MISSION_ACHIEVEMENT_RATE", value, of);

    public static string Received(string title, int count) =>
        Of("MISSION_RECEIVE_ITEM", title + Of("ITEM_GET_TEXT", Number(count)));

    public static void Toast(string text) => ToastCommonManager.SetToastCommon(text);
}
