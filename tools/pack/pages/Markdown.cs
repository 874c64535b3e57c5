namespace Pack;

using System.Net;
using System.Text;
using System.Text.RegularExpressions;

/// <summary>Turns the plain form in which pages are written into HTML: one line is one paragraph, item, heading or table row.</summary>
static partial class Markdown
{
    public static string ToHtml(string text)
    {
        var html = new StringBuilder();
        var open = "";
        foreach (var line in text.ReplaceLineEndings("\n").Split('\n').Select(line => line.Trim()))
        {
            var (group, content) = Read(line);
            if (group != open && open != "")
                html.Append($"</{open}>\n");
            if (group != open && group != "")
                html.Append($"<{group}>\n");
            open = group;
            if (content != "")
                html.Append(content).Append('\n');
        }
        if (open != "")
            html.Append($"</{open}>\n");
        return html.ToString();
    }

    static (string Group, string Html) Read(string line) =>
        line switch
        {
            "" => ("", ""),
            "---" => ("", "<hr>"),
            ['#', ..] when line.TrimStart('#') is [' ', ..] title => (
                "",
                $"<h{line.Length - title.Length}>{Inline(title.Trim())}</h{line.Length - title.Length}>"
            ),
            ['-', ' ', ..] => ("ul", $"<li>{Inline(line[2..])}</li>"),
            _ when Number().Match(line) is { Success: true } number => ("ol", $"<li>{Inline(line[number.Length..])}</li>"),
            ['|', ..] => (
                "table",
                "<tr>"
                    + string.Concat(
                        line.Trim('|')
                            .Split('|')
                            .Select(cell => cell.Trim())
                            .Select(cell =>
                                cell.StartsWith('!') && !cell.StartsWith("![")
                                    ? $"<th>{Inline(cell[1..])}</th>"
                                    : $"<td>{Inline(cell)}</td>"
                            )
                    )
                    + "</tr>"
            ),
            ['!', '[', ..] => ("", Inline(line)),
            _ => ("", $"<p>{Inline(line)}</p>"),
        };

    static string Inline(string text)
    {
        text = WebUtility.HtmlEncode(text);
        text = Picture().Replace(text, """<img src="$2" alt="$1">""");
        text = Link().Replace(text, """<a href="$2">$1</a>""");
        return Bold().Replace(text, "<b>$1</b>");
    }

    [GeneratedRegex(@"^\d+\. ")]
    private static partial Regex Number();

    [GeneratedRegex(@"!\[([^\]]*)\]\(([^)]*)\)")]
    private static partial Regex Picture();

    [GeneratedRegex(@"\[([^\]]*)\]\(([^)]*)\)")]
    private static partial Regex Link();

    [GeneratedRegex(@"\*\*(.+?)\*\*")]
    private static partial Regex Bold();
}
