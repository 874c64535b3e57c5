namespace KITRA.Adv;

using KITRA.Adv.Data;
using KITRA.Common;

public partial class Message
{
    /// <summary>Stands in every script for the player's name, in all languages.</summary>
    public const string NameMark = "オナマエ";

    const char LineMark = '\u001F';

    /// <summary>The lines of a row; each is typed on pages of its own.</summary>
    public static string[] SplitMessage(string text) =>
        text == "" ? [] : text.Replace($"{LineMark}\\n", $"{LineMark}").Split(LineMark);

    public static string ReplaceName(string text) => text.Replace(NameMark, UserManager.GetCurrentUser()?.name ?? "");

    /// <summary>What the character calls the player, which changes with their bond.</summary>
    public static string ReplaceCallName(int charaNo, string text) =>
        CallName.GetByNo(charaNo) is { Length: > 0 } name ? text.Replace(NameMark, MessageUtility.SplitByLanguage(name)) : text;
}
