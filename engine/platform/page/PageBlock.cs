namespace Engine;

enum PagePart
{
    Text,
    Heading,
    Item,
    Row,
    Picture,
    Rule,
}

/// <summary>A stretch of a text that leads somewhere; places count in the text with its tags.</summary>
readonly record struct PageLink(int Start, int End, string Target);

/// <summary>A text in the tags that our labels know, with its links.</summary>
sealed record PageText(string Value, PageLink[] Links)
{
    public static readonly PageText Empty = new("", []);
}

/// <summary>What stands below one another on a page.</summary>
sealed record PageBlock(PagePart Part, PageText Text)
{
    /// <summary>1 to 6 for headings, the depth for items.</summary>
    public int Level { get; init; }

    /// <summary>What stands before an item.</summary>
    public string Mark { get; init; } = "";
    public string Picture { get; init; } = "";

    /// <summary>A row's cells; the first row of a table may be its head.</summary>
    public IReadOnlyList<PageText> Cells { get; init; } = [];
    public bool IsHead { get; init; }
}
