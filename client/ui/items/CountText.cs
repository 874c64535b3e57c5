namespace KITRA.Common.Item;

using KITRA.Localize;

/// <summary>Words how many the player has of something, alone or against how many are needed.</summary>
public sealed record CountText(string HaveKey, string NeedKey, string WarningKey)
{
    public static readonly CountText Item = new("ITEM_HAVE_TEXT", "ITEM_HAVE_NEED_TEXT", "ITEM_HAVE_NEED_WARNING_TEXT"),
        CardParts = new("CARDPARTS_HAVE_TEXT", "CARDPARTS_HAVE_NEED_TEXT", "CARDPARTS_HAVE_NEED_WARNING_TEXT");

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
