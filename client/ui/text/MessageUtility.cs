namespace KITRA.Common;

using System.Text.RegularExpressions;

/// <summary>Fits texts from outside to the screen: picks the language, cuts them into pages, shortens them.</summary>
public static partial class MessageUtility
{
    /// <summary>They would look like a fourth dot, or like a gap.</summary>
    const string LeftOutBeforeDots = ".,。、，．… \n\u00A0\u3000";

    /// <summary>The player's part of a text that holds all languages, else that of the language that stands in.</summary>
    public static string SplitByLanguage(string text) =>
        SplitByLanguage(text, SaveData.Language) is { Length: > 0 } own ? own : SplitByLanguage(text, Language.Fallback.Id);

    /// <summary>Parts stand in the order of the languages, separated by @; @@ is a plain one.</summary>
    public static string SplitByLanguage(string text, LanguageId languageId)
    {
        const string atMark = "<ATMARK>";
        var part = text.Replace("@@", atMark).GetSplitString('@', (int)languageId - 1).Replace(atMark, "@");
        if (SaveData.Language == LanguageId.ChineseTraditional)
            part = part.Replace("</i>", "</i>\u00A0");
        if (part.StartsWith(@"\n", StringComparison.Ordinal))
            part = part[2..];
        if (part.EndsWith(@"\n", StringComparison.Ordinal))
            part = part[..^2];
        return part.Trim();
    }

    public static LanguageId GetLanguageInText(string text) =>
        SplitByLanguage(text, SaveData.Language) != "" ? SaveData.Language : Language.Fallback.Id;

    /// <summary>Chinese lines are filled instead of ending at a blank; Korean ones, which can end nowhere else, still keep their words whole.</summary>
    public static string ReplaceSpace(string text) =>
        SaveData.Language is LanguageId.ChineseTraditional or LanguageId.Korean && Ideographs().IsMatch(SplitByLanguage(text))
            ? text.Replace(' ', '\u00A0')
            : text;

    /// <summary>The text, or as much of its beginning as fits so many lines, with "..." behind it.</summary>
    public static string GetEllipsis(
        string message,
        Text text,
        System.Numerics.Vector2 textSize,
        int lineCount,
        bool bProhibition = false,
        string lastString = ""
    )
    {
        if (bProhibition)
        {
            var wraps = text.Wrap;
            message = string.Concat(GetNewPageMessage(message, text, textSize, lineCount));
            text.Wrap = wraps;
            if (message.EndsWith('\n'))
                message = message[..^1];
        }
        using var layout = new TextGenerator();
        // A label that never breaks would have one endless line.
        var settings = text.Settings(textSize with { Y = 0 }) with { BestFit = false, Cut = false, Wrap = true };
        var all = Marked.Read(message);
        var trial = Marked.Read(message + lastString);
        for (var cut = -1; ; )
        {
            layout.Lay(trial.Shown, settings);
            if (layout.LineCount <= lineCount)
                return trial.Full;
            if (cut < 0)
                cut = layout.LineStart(lineCount) + 1;
            cut = Math.Min(cut - 1, all.Shown.Length - 1);
            // Half a tag would be read as text.
            if (
                cut > 0
                && all.Shown.LastIndexOf('<', cut - 1) is >= 0 and var tag
                && all.Shown.IndexOf('>', tag) is var end
                && end >= cut
                && end - tag < 30
            )
                cut = tag;
            while (cut > 0 && LeftOutBeforeDots.Contains(all.Shown[cut - 1]))
                cut--;
            if (cut <= 0)
                return "..." + lastString;
            trial = Marked.Read(all.Start(cut).Full + "..." + lastString);
        }
    }

    [GeneratedRegex("[가-힣一-龠]+")]
    private static partial Regex Ideographs();
}
