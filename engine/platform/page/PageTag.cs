namespace Engine;

using System.Net;

/// <summary>A tag of an HTML page, without its brackets.</summary>
readonly ref struct PageTag
{
    readonly ReadOnlySpan<char> rest;

    public PageTag(ReadOnlySpan<char> body)
    {
        IsEnd = body is ['/', ..];
        if (IsEnd)
            body = body[1..];
        var end = body.IndexOfAny(" \t\r\n/");
        Name = (end < 0 ? body : body[..end]).ToString().ToLowerInvariant();
        rest = end < 0 ? default : body[end..];
    }

    public string Name { get; }
    public bool IsEnd { get; }

    /// <summary>The value of an attribute, null if it has none of that name.</summary>
    public string? this[string name]
    {
        get
        {
            for (var left = rest.TrimStart(" \t\r\n/"); left.Length > 0; left = left.TrimStart(" \t\r\n/"))
            {
                var end = left.IndexOfAny(" \t\r\n/=");
                var found = end < 0 ? left : left[..end];
                left = end < 0 ? default : left[end..].TrimStart();
                ReadOnlySpan<char> value = default;
                if (left is ['=', ..])
                {
                    left = left[1..].TrimStart();
                    var quote = left is ['"' or '\'', ..] ? left[..1] : default;
                    if (quote.Length > 0)
                        left = left[1..];
                    end = quote.Length > 0 ? left.IndexOf(quote) : left.IndexOfAny(" \t\r\n");
                    value = end < 0 ? left : left[..end];
                    left = end < 0 ? default : left[Math.Min(left.Length, end + quote.Length)..];
                }
                if (found.Equals(name, StringComparison.OrdinalIgnoreCase))
                    return WebUtility.HtmlDecode(value.ToString());
            }
            return null;
        }
    }
}
