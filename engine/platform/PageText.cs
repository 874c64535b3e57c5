using System.Net;
using System.Text.RegularExpressions;

namespace Engine;

/// <summary>The readable part of an HTML page, in the tags that our texts know, and its links.</summary>
sealed partial record PageText(string Text, IReadOnlyList<(string Text, string Address)> Links)
{
    const int Longest = 100_000;

    [GeneratedRegex(@"<!--.*?-->|<(script|style|head|template|svg)\b.*?</\1\s*>|<!doctype[^>]*>", RegexOptions.IgnoreCase | RegexOptions.Singleline)]
    private static partial Regex Unread();

    [GeneratedRegex("""<a\b[^>]*?\bhref\s*=\s*(?:"([^"]*)"|'([^']*)')[^>]*>(.*?)</a\s*>""", RegexOptions.IgnoreCase | RegexOptions.Singleline)]
    private static partial Regex Anchor();

    [GeneratedRegex(@"<h[1-6]\b[^>]*>(.*?)</h[1-6]\s*>", RegexOptions.IgnoreCase | RegexOptions.Singleline)]
    private static partial Regex Heading();

    [GeneratedRegex(@"</?(p|div|section|article|ul|ol|table|tr|br|hr|dl|dt|dd|blockquote|pre)\b[^>]*>", RegexOptions.IgnoreCase)]
    private static partial Regex Block();

    [GeneratedRegex(@"<li\b[^>]*>", RegexOptions.IgnoreCase)]
    private static partial Regex Item();

    [GeneratedRegex(@"<(?!/?b>|/?size\b)[^>]*>")]
    private static partial Regex Tag();

    public static PageText Read(string page)
    {
        if (page.Length > Longest) page = page[..Longest];
        if (!page.Contains("</", StringComparison.Ordinal)) return new(page.Trim(), []);
        page = Unread().Replace(page, "");
        var links = new List<(string, string)>();
        foreach (Match link in Anchor().Matches(page))
            links.Add((WebUtility.HtmlDecode(Tag().Replace(link.Groups[3].Value, "")).Trim(), WebUtility.HtmlDecode(link.Groups[1].Value + link.Groups[2].Value)));
        page = Regex.Replace(page, @"\s+", " ");
        page = Heading().Replace(page, "\n\n<size=28><b>$1</b></size>\n");
        page = Item().Replace(page, "\n\u2022 ");
        page = Tag().Replace(Block().Replace(page, "\n"), "");
        page = Regex.Replace(WebUtility.HtmlDecode(page), @" *\n *", "\n");
        return new(Regex.Replace(page, @"\n{3,}", "\n\n").Trim(), links);
    }
}
