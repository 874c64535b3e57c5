namespace KITRA.App;

using System.Globalization;
using Engine;
using KITRA.Data;
using KITRA.Localize;
using KITRA.Network;

/// <summary>Brings texts, letter shapes and layouts to the player's language.</summary>
static class Language
{
    /// <summary>As on the command line; null for one that the game does not speak.</summary>
    public static LanguageId? Find(string? code) =>
        code switch
        {
            "ja" => LanguageId.Japanese,
            "en" => LanguageId.English,
            "zh" => LanguageId.ChineseTraditional,
            "ko" => LanguageId.Korean,
            _ => null,
        };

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
        Fonts.Language = SaveData.Language switch
        {
            LanguageId.Japanese => "ja",
            LanguageId.ChineseTraditional => "zh",
            LanguageId.Korean => "ko",
            _ => "en",
        };
        TextKeys.Refresh();
    }
}
