namespace Engine;

using System.Net;
using System.Text;

/// <summary>Reads what an HTML page says: headings, texts, lists, tables, pictures and links. Scripts and styles have no effect.</summary>
sealed class PageReader
{
    const int Longest = 400_000,
        MostBlocks = 1500;

    static readonly HashSet<string> unread =
    [
        "head",
        "script",
        "style",
        "template",
        "svg",
        "nav",
        "noscript",
        "iframe",
        "object",
        "select",
    ];
    static readonly HashSet<string> alone =
    [
        "p",
        "div",
        "section",
        "article",
        "main",
        "header",
        "footer",
        "aside",
        "table",
        "tbody",
        "thead",
        "dl",
        "dt",
        "dd",
        "blockquote",
        "pre",
        "figure",
        "figcaption",
        "form",
        "body",
        "html",
        "address",
    ];

    readonly List<PageBlock> blocks = [];
    readonly StringBuilder text = new();
    readonly List<PageLink> links = [];
    readonly List<PageText> cells = [];

    /// <summary>The next number of each open list, 0 for one without numbers.</summary>
    readonly Stack<int> lists = [];
    string mark = "";
    int heading,
        linkStart = -1;
    string linkTarget = "";
    bool inRow,
        inCell,
        isHead;

    public static List<PageBlock> Read(string page)
    {
        if (page.Length > Longest)
            page = page[..Longest];
        var reader = new PageReader();
        reader.Run(page);
        return reader.blocks;
    }

    void Run(string page)
    {
        for (var i = 0; i < page.Length && blocks.Count < MostBlocks; )
        {
            var open = page.IndexOf('<', i);
            if (open < 0)
                open = page.Length;
            if (open > i)
                Write(page.AsSpan(i, open - i));
            if (open == page.Length)
                break;
            if (string.CompareOrdinal(page, open, "<!--", 0, 4) == 0)
            {
                i = After(page, "-->", open);
                continue;
            }
            if (open + 1 < page.Length && page[open + 1] is not ('/' or '!' or '?') && !char.IsAsciiLetter(page[open + 1]))
            {
                Write("<"); // no tag: somebody wrote a smaller sign
                i = open + 1;
                continue;
            }
            i = After(page, ">", open);
            var tag = new PageTag(page.AsSpan(open + 1, Math.Max(0, i - open - 2)));
            if (unread.Contains(tag.Name) && !tag.IsEnd)
                i = After(page, $"</{tag.Name}", i) is var end && end < page.Length ? After(page, ">", end) : end;
            else
                Take(tag);
        }
        EndLink();
        EndBlock();
    }

    static int After(string page, string what, int from) =>
        page.IndexOf(what, from, StringComparison.OrdinalIgnoreCase) is >= 0 and var at ? at + what.Length : page.Length;

    void Take(PageTag tag)
    {
        switch (tag.Name)
        {
            case "b" or "strong":
                text.Append(tag.IsEnd ? "</b>" : "<b>");
                break;
            case "i" or "em":
                text.Append(tag.IsEnd ? "</i>" : "<i>");
                break;
            case "br":
                text.Append('\n');
                break;
            case "a":
                EndLink();
                if (!tag.IsEnd && tag["href"] is { Length: > 0 } target)
                    BeginLink(target);
                break;
            case ['h', >= '1' and <= '6']:
                EndBlock();
                heading = tag.IsEnd ? 0 : tag.Name[1] - '0';
                break;
            case "ul" or "ol":
                EndBlock();
                if (!tag.IsEnd)
                    lists.Push(tag.Name == "ol" ? 1 : 0);
                else if (lists.Count > 0)
                    lists.Pop();
                break;
            case "li":
                EndBlock();
                if (tag.IsEnd)
                    break;
                mark = "\u2022";
                if (!lists.TryPop(out var number))
                    break;
                if (number > 0)
                    mark = $"{number}.";
                lists.Push(number > 0 ? number + 1 : 0);
                break;
            case "tr":
                EndRow();
                inRow = !tag.IsEnd;
                break;
            case "td" or "th":
                if (!inRow)
                    break;
                if (inCell)
                    cells.Add(TakeText());
                inCell = !tag.IsEnd;
                isHead |= tag.Name == "th";
                break;
            case "img":
                if (tag["src"] is not { Length: > 0 } source)
                    break;
                EndBlock();
                Add(new(PagePart.Picture, new(tag["alt"] ?? "", [])) { Picture = source });
                break;
            case "hr":
                EndBlock();
                Add(new(PagePart.Rule, PageText.Empty));
                break;
            default:
                if (alone.Contains(tag.Name) && !inRow)
                    EndBlock();
                break;
        }
    }

    void Write(ReadOnlySpan<char> raw)
    {
        foreach (var letter in WebUtility.HtmlDecode(raw.ToString()))
        {
            if (letter is not (' ' or '\t' or '\r' or '\n'))
                text.Append(letter);
            else if (text.Length > 0 && text[^1] is not (' ' or '\n'))
                text.Append(' ');
            // Written, not meant as a tag of ours: the sign without width keeps them apart.
            if (letter == '<')
                text.Append('\u200B');
        }
    }

    void BeginLink(string target)
    {
        text.Append(PageLook.LinkTag);
        linkStart = text.Length;
        linkTarget = target;
    }

    void EndLink()
    {
        if (linkStart < 0)
            return;
        if (text.Length > linkStart)
            links.Add(new(linkStart, text.Length, linkTarget));
        text.Append(PageLook.LinkEnd);
        linkStart = -1;
    }

    PageText TakeText()
    {
        EndLink();
        var value = text.ToString().TrimEnd();
        var taken = value == "" ? PageText.Empty : new PageText(value, [.. links]);
        text.Clear();
        links.Clear();
        return taken;
    }

    void EndBlock()
    {
        if (inRow)
            return;
        if (TakeText() is not { Value: not "" } taken)
            return;
        Add(
            heading > 0 ? new(PagePart.Heading, taken) { Level = heading }
            : mark != "" || lists.Count > 0 ? new(PagePart.Item, taken) { Level = Math.Max(1, lists.Count), Mark = mark }
            : new(PagePart.Text, taken)
        );
        mark = "";
    }

    void EndRow()
    {
        if (inCell)
            cells.Add(TakeText());
        if (cells.Count > 0)
            Add(new(PagePart.Row, PageText.Empty) { Cells = [.. cells], IsHead = isHead });
        cells.Clear();
        inRow = false;
        inCell = false;
        isHead = false;
    }

    void Add(PageBlock block) => blocks.Add(block);
}
