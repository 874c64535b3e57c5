namespace KITRA.SceneContacts;

using KITRA.Common;

/// <summary>Texts that the card screens put together.</summary>
static class Words
{
    public static string Level(int level) => LocalizeManager.Format("CONTACTS_LEVEL_UP_TEXT", level);

    public static string Sin(int sin) => LocalizeManager.Get($"CONTACTS_PARAM{sin}");

    public static void Toast(string key, params object?[] values) =>
        ToastCommonManager.SetToastCommon(LocalizeManager.Format(key, values));
}
