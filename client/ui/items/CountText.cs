namespace KITRA.Common.Item;

/// <summary>Words how many the player has of something, alone or against how many are needed.</summary>
public sealed record CountText(string HaveKey, string NeedKey, string WarningKey)
{
    public static readonly CountText Item = new("ITEM_HAVE_TEXT", "ITEM_HAVE_NEED_TEXT", "ITEM_HAVE_NEED_WARNING_TEXT"),
        CardParts = new("CARDPARTS_HAVE_TEXT", "CARDPARTS_HAVE_NEED_TEXT", "CARDPARTS_HAVE_NEED_WARNING_TEXT");

    /// <summary>An item's title as it stands before its count: "Lumen Gems ×20".</summary>
    public static string? Title(int itemId, int count) =>
        ResponseCache.GetMasterItem(itemId)?.title is { } title ? Title(title, count) : null;

    public static string Title(string title, int count) =>
        count > 1 ? LocalizeManager.ReplacePlural(title, SaveData.Language) : title;

    /// <summary>The title as a common noun, for "100 golden scraps".</summary>
    public static string InSentence(string title, int count) =>
        SaveData.Language == LanguageId.English ? Title(title, count).ToLowerInvariant() : Title(title, count);

    /// <summary>A need below 1 is left out.</summary>
    public string Format(int have, int need, bool shortageIsRed, int cap)
    {
        have = Math.Min(have, cap);
        need = Math.Min(need, cap);
        var key =
            need < 1 ? HaveKey
            : shortageIsRed && have < need ? WarningKey
            : NeedKey;
        return LocalizeManager.Format(key, have, need);
    }
}
