namespace Engine;

using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

/// <summary>Lines of text with their times, read from SubRip (.srt).</summary>
sealed partial class Subtitles
{
    readonly record struct Line(double Start, double End, string Text);

    readonly List<Line> lines = [];

    public int Count => lines.Count;

    [GeneratedRegex(@"^\s*(\d+):(\d+):(\d+)[.,](\d+)\s*-->\s*(\d+):(\d+):(\d+)[.,](\d+)")]
    private static partial Regex Times();

    // Placing marks such as {\an8}, and tags that our texts do not know.
    [GeneratedRegex(@"\{\\[^}]*\}|</?(?:u|font)\b[^>]*>", RegexOptions.IgnoreCase)]
    private static partial Regex Marks();

    public static Subtitles Parse(ReadOnlySpan<byte> content)
    {
        var result = new Subtitles();
        var text = new StringBuilder();
        Match? times = null;
        foreach (var line in Encoding.UTF8.GetString(content).TrimStart('\uFEFF').Split('\n').Append(""))
        {
            var trimmed = line.TrimEnd();
            if (times == null)
            {
                if (Times().Match(trimmed) is { Success: true } match)
                    times = match;
            }
            else if (trimmed.Length > 0)
                text.Append(text.Length > 0 ? "\n" : "").Append(Marks().Replace(trimmed, ""));
            else
            {
                if (text.Length > 0)
                    result.lines.Add(new(Seconds(times, 1), Seconds(times, 5), text.ToString()));
                text.Clear();
                times = null;
            }
        }
        return result;
    }

    static double Seconds(Match match, int group)
    {
        double Number(int i) => double.Parse(match.Groups[group + i].ValueSpan, CultureInfo.InvariantCulture);
        return Number(0) * 3600
            + Number(1) * 60
            + Number(2)
            + double.Parse("0." + match.Groups[group + 3].Value, CultureInfo.InvariantCulture);
    }

    /// <summary>What is to be read at this time, empty if nothing is. Of two that overlap the later begun one counts.</summary>
    public string At(double time)
    {
        for (var i = lines.Count - 1; i >= 0; i--)
            if (time >= lines[i].Start && time < lines[i].End)
                return lines[i].Text;
        return "";
    }
}
