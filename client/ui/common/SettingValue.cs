namespace KITRA.Common;

/// <summary>Fixed settings that several screens share.</summary>
public static class SettingValue
{
    public const int UserNameCharacterLimit = 10,
        UserIntroductionCharacterLimit = 24;

    /// <summary>What a player's own texts must not contain: it would act as markup.</summary>
    public static readonly string[] ngStrings = ["<", ">", "\\n"];

    /// <summary>Languages that the choice offers.</summary>
    public static bool IsLanguage_ChineseTraditional = true,
        IsLanguage_Korean = true;

    /// <summary>How far a finger must go sideways to swipe.</summary>
    public static float swipeJudgmentDistance => Screen.Width / 16f;

    public static bool IsNgWord(string text) => ngStrings.Any(text.Contains);
}
