namespace KITRA.SceneContacts;

using KITRA.Common;
using KITRA.Localize;

/// <summary>Texts that the card screens put together.</summary>
static class Words
{
    public static string Of(string key) => LocalizeManager.Get(key);

    public static string Of(string key, params object?[] values) => string.Format(LocalizeManager.Get(key), values);

    public static string Number(int value) => $"{value:#,0}";

    public static string Level(int level) => Of("CONTACTS_LEVEL_UP_TEXT", level);

    public static string Sin(int sin) => Of($"CONTACTS_PARAM{sin}");

    public static void Toast(string key, params object?[] values) => ToastCommonManager.SetToastCommon(Of(key, values));
}
