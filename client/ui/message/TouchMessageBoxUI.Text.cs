namespace KITRA.SceneTouch.UI;

using System.Text;

public sealed partial class TouchMessageBoxUI
{
    /// <summary>Letters that are seen: all but tags.</summary>
    public static int CalcMessageLength(string msg)
    {
        var count = 0;
        for (var i = 0; i < msg.Length; i = Next(msg, i))
            if (!IsTag(msg, i))
                count++;
        return count;
    }

    /// <summary>"color" for an opening or closing colour tag; null for what is none.</summary>
    public static string? GetTagName(string tag)
    {
        if (!tag.Contains('<') || !tag.Contains('>'))
            return null;
        var name = tag[(tag.Contains("</") ? 2 : 1)..^1];
        return name.IndexOf('=') is >= 0 and var end ? name[..end] : name;
    }

    /// <summary>The page while it is typed: what is still to come is there already, but clear, so that no line moves.</summary>
    public static string CreateDrawMessage(string msg, int drawCount)
    {
        var shown = new StringBuilder();
        var hidden = new StringBuilder();
        var open = new List<string>();
        var count = 0;
        for (var i = 0; i < msg.Length; )
        {
            var next = Next(msg, i);
            var piece = msg[i..next];
            var isTag = IsTag(msg, i);
            i = next;
            if (count > drawCount)
            {
                // Pictures keep their room; closing tags are put back below.
                if (!isTag || piece.Contains("img"))
                    hidden.Append(piece);
                continue;
            }
            shown.Append(piece);
            if (!isTag)
                count++;
            else if (!piece.StartsWith("</", StringComparison.Ordinal))
            {
                if (!piece.Contains("img"))
                    open.Add(piece);
            }
            else if (open.FindLastIndex(tag => GetTagName(tag) == GetTagName(piece)) is >= 0 and var at)
                open.RemoveAt(at);
        }
        // The last opened is closed first.
        for (var i = open.Count - 1; i >= 0; i--)
            if ($"</{GetTagName(open[i])}>" is var close && msg.Contains(close))
                shown.Append(close);
        if (hidden.Length > 0)
            shown.Append("<color=#00000000>").Append(hidden).Append("</color>");
        return shown.ToString();
    }

    static bool IsTag(string msg, int at) => msg[at] == '<' && msg.IndexOf('>', at) > 0;

    static int Next(string msg, int at) => IsTag(msg, at) ? msg.IndexOf('>', at) + 1 : at + 1;
}
