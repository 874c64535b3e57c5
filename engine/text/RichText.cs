namespace Engine;

using System.Globalization;

/// <summary>How a stretch of text differs from the settings.</summary>
readonly record struct TextStyle(float Size, bool Bold, bool Italic, Color? Color);

/// <summary>A text without its tags; every letter knows its place in the text as written.</summary>
sealed class RichText
{
    enum Tag
    {
        None,
        Bold,
        Italic,
        Size,
        Color,
    }

    readonly List<(Tag Tag, TextStyle Before)> open = [];
    public readonly List<char> Letters = [];
    public readonly List<int> Sources = [];

    /// <summary>Style number of each letter.</summary>
    public readonly List<ushort> StyleOf = [];
    public readonly List<TextStyle> Styles = [];

    public void Read(string text, float size, bool rich)
    {
        Letters.Clear();
        Sources.Clear();
        StyleOf.Clear();
        Styles.Clear();
        open.Clear();
        var style = new TextStyle(size, false, false, null);
        Styles.Add(style);
        for (var i = 0; i < text.Length; )
        {
            if (rich && text[i] == '<' && ReadTag(text.AsSpan(i), ref style) is > 0 and var length)
            {
                i += length;
                if (Styles[^1] != style && Styles.Count < ushort.MaxValue)
                    Styles.Add(style);
                continue;
            }
            Letters.Add(text[i]);
            Sources.Add(i++);
            StyleOf.Add((ushort)(Styles.Count - 1));
        }
    }

    int ReadTag(ReadOnlySpan<char> text, ref TextStyle style)
    {
        var end = text.IndexOf('>');
        if (end < 2)
            return 0;
        var body = text[1..end];
        if (body[0] == '/')
            return Close(NameOf(body[1..]), ref style) ? end + 1 : 0;
        var equals = body.IndexOf('=');
        var tag = NameOf(equals < 0 ? body : body[..equals]);
        var next = style;
        switch (tag)
        {
            case Tag.Bold when equals < 0:
                next = style with { Bold = true };
                break;
            case Tag.Italic when equals < 0:
                next = style with { Italic = true };
                break;
            case Tag.Size
                when equals > 0
                    && float.TryParse(body[(equals + 1)..], NumberStyles.Float, CultureInfo.InvariantCulture, out var size)
                    && size is > 0 and <= 1000:
                next = style with { Size = size };
                break;
            case Tag.Color when equals > 0 && Color.TryParse(body[(equals + 1)..].Trim('"'), out var color):
                next = style with { Color = color };
                break;
            default:
                return 0;
        }
        open.Add((tag, style));
        style = next;
        return end + 1;
    }

    static Tag NameOf(ReadOnlySpan<char> name) =>
        name switch
        {
            "b" => Tag.Bold,
            "i" => Tag.Italic,
            "size" => Tag.Size,
            "color" => Tag.Color,
            _ => Tag.None,
        };

    /// <summary>Ends the innermost tag of this kind; crossed tags inside it go on.</summary>
    bool Close(Tag tag, ref TextStyle style)
    {
        if (tag == Tag.None)
            return false;
        var at = this.open.FindLastIndex(open => open.Tag == tag);
        if (at < 0)
            return true;
        var before = this.open[at].Before;
        this.open.RemoveAt(at);
        style = With(style, tag, before);
        // Tags opened after it must not bring its value back when they close.
        for (var i = at; i < this.open.Count; i++)
            this.open[i] = (this.open[i].Tag, With(this.open[i].Before, tag, before));
        return true;
    }

    static TextStyle With(TextStyle style, Tag tag, TextStyle from) =>
        tag switch
        {
            Tag.Bold => style with { Bold = from.Bold },
            Tag.Italic => style with { Italic = from.Italic },
            Tag.Size => style with { Size = from.Size },
            _ => style with { Color = from.Color },
        };
}
