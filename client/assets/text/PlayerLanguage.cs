namespace KITRA.App;

using System.Globalization;

/// <summary>Brings texts, letter shapes and layouts to the player's language.</summary>
static class PlayerLanguage
{
    /// <summary>Numbers and dates look the same on every computer: "50,000", not "50.000" where its region writes so.</summary>
    public static void UseOneNumberFormat()
    {
        var culture = (CultureInfo)CultureInfo.CurrentCulture.Clone();
        culture.NumberFormat = NumberFormatInfo.InvariantInfo;
        culture.DateTimeFormat = DateTimeFormatInfo.InvariantInfo;
        CultureInfo.CurrentCulture = culture;
        CultureInfo.DefaultThreadCurrentCulture = culture;
    }

    /// <summary>As at each start: with the texts that came with the program.</summary>
    public static void Apply()
    {
        LocalizeManager.LoadFromResources();
        TextKeys.Find = static key => LocalizeManager.Has(key) ? LocalizeManager.Get(key) : null;
        SaveData.Instance.userData.SetDefaultLanguageIfNeed();
        Follow();
    }

    /// <summary>Shows everything in the language that the player has now.</summary>
    public static void Follow()
    {
        Fonts.Language = Language.Of(SaveData.Language).Code;
        TextKeys.Refresh();
    }
}
