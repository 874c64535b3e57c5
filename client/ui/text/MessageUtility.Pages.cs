namespace KITRA.Common;

using System.Numerics;
using System.Text;

public static partial class MessageUtility
{
    const string prohibitionStartCharas =
        ",)]｝、〕〉》」』】〙〗〟’”｠»ゝゞーァィゥェォッャュョヮヵヶぁぃぅぇぉっゃゅょゎゕゖㇰㇱㇲㇳㇴㇵㇶㇷㇸㇹㇷ゚ㇺㇻㇼㇽㇾㇿ々〻‐゠–〜～?!‼⁇⁈⁉・:;/。.！？，；）";
    const string prohibitionEndCharas = "([｛〔〈《「『【〘〖〝‘“｟«（";
    const string numbers = "0123456789,./";

    public static List<string> GetNewPageMessage(IEnumerable<string> messages, Text? text, Vector2 textSize, int lineCount) =>
        [.. messages.SelectMany(message => GetNewPageMessage(message, text, textSize, lineCount))];

    /// <summary>
    /// Cuts a message into pages of so many lines. Tags go on over the pages; the text is left with lines that run over.
    /// If it balances its lines, so does the last page, whose end would otherwise often be a single word.
    /// </summary>
    public static List<string> GetNewPageMessage(string message, Text? text, Vector2 textSize, int lineCount)
    {
        if (!text.Exists())
            return [message];
        text.Wrap = true;
        using var layout = new TextGenerator();
        var lineHeight = text.FontSize * text.LineSpacing * TextSettings.NaturalLine;
        var settings = text.Settings(textSize with { Y = lineHeight * lineCount }) with
        {
            BestFit = false,
            Cut = false,
            Balance = false,
        };
        var pages = new List<string>();
        while (true)
        {
            var lines = new List<string>();
            var rounds = message.Length;
            SetTextLine(message, lines, layout, settings, ref rounds);
            if (text.Balance && lines.Count <= lineCount)
            {
                var balanced = new List<string>();
                rounds = message.Length;
                SetTextLine(message, balanced, layout, settings with { Balance = true }, ref rounds);
                if (balanced.Count == lines.Count)
                    lines = balanced;
            }
            var page = new StringBuilder();
            foreach (var line in lines.Take(lineCount))
            {
                page.Append(line);
                if (!line.EndsWith('\n'))
                    page.Append('\n');
            }
            var open = GetActiveTags(page.ToString());
            for (var i = open.Count - 1; i >= 0; i--)
                page.Append(open[i].Close);
            pages.Add(page.ToString());
            var rest = string.Concat(lines.Skip(Math.Max(1, lineCount)));
            if (rest == "")
                break;
            message = string.Concat(open.Select(tag => tag.Open)) + rest;
        }
        text.Wrap = false;
        return pages;
    }

    /// <summary>Breaks a message into lines, so that none begins with a closing sign or ends with an opening one.</summary>
    static void SetTextLine(string msg, List<string> newMsg, TextGenerator gen, in TextSettings settings, ref int rounds)
    {
        var marked = Marked.Read(msg);
        gen.Lay(marked.Shown, settings);
        var starts = new List<int>();
        for (var i = 0; i < gen.LineCount; i++)
            starts.Add(gen.LineStart(i));
        var full = marked.Restore(starts);
        for (var i = 0; i < starts.Count; i++)
        {
            var line = full[starts[i]..(i + 1 < starts.Count ? starts[i + 1] : full.Length)];
            if (line != "" || i + 1 < starts.Count)
                newMsg.Add(line);
        }
        // A word that is longer than a line would be moved for ever: then keep the breaks that the width made.
        if (rounds-- <= 0)
            return;
        for (var i = 0; i < newMsg.Count; i++)
        {
            var from =
                MoveDown(newMsg, i) ? i + 1
                : i > 0 && PullDown(newMsg, i) ? i
                : -1;
            if (from < 0)
                continue;
            var rest = string.Concat(newMsg.Skip(from));
            newMsg.RemoveRange(from, newMsg.Count - from);
            SetTextLine(rest, newMsg, gen, settings, ref rounds);
            return;
        }
    }

    /// <summary>Opening signs and split numbers go on to the next line.</summary>
    static bool MoveDown(List<string> lines, int i)
    {
        var moved = false;
        while (lines[i].Length > 1 && prohibitionEndCharas.Contains(lines[i][^1]))
            Move();
        while (
            lines[i] != ""
            && i + 1 < lines.Count
            && lines[i + 1] != ""
            && numbers.Contains(lines[i][^1])
            && numbers.Contains(lines[i + 1][0])
        )
            Move();
        return moved;

        void Move()
        {
            if (i + 1 == lines.Count)
                lines.Add("");
            lines[i + 1] = lines[i][^1] + lines[i + 1];
            lines[i] = lines[i][..^1];
            moved = true;
        }
    }

    /// <summary>A closing sign takes the character before it along.</summary>
    static bool PullDown(List<string> lines, int i)
    {
        var moved = false;
        while (
            lines[i] != ""
            && prohibitionStartCharas.Contains(lines[i][0])
            && lines[i - 1] != ""
            && !lines[i - 1].EndsWith('\n')
            && !lines[i].StartsWith("...", StringComparison.Ordinal)
        )
        {
            var before = lines[i - 1];
            // A tag at the end moves whole, with the character before it.
            var count =
                before[^1] != '>' ? 1
                : before.LastIndexOf('<') is > 0 and var tag ? before.Length - tag + 1
                : before.Length;
            lines[i] = before[^count..] + lines[i];
            lines[i - 1] = before[..^count];
            moved = true;
        }
        while (lines[i].StartsWith('\u3000'))
        {
            lines[i] = lines[i][1..];
            moved = true;
        }
        return moved;
    }

    /// <summary>Tags still open at the end of a text, outermost first.</summary>
    static List<(string Open, string Close)> GetActiveTags(string text)
    {
        var open = new List<(string, string)>();
        for (var p = 0; p < text.Length; p++)
        {
            if (text[p] != '<' || text.IndexOf('>', p) is not (> 0 and var end))
                continue;
            var tag = text[p..(end + 1)];
            if (tag is "</i>" or "</b>" or "</size>" or "</color>" or "</shake>")
            {
                if (open.Count > 0)
                    open.RemoveAt(open.Count - 1);
            }
            else if (tag is "<i>" or "<b>" or "<shake>")
                open.Add((tag, tag.Insert(1, "/")));
            else if (tag.StartsWith("<size", StringComparison.Ordinal))
                open.Add((tag, "</size>"));
            else if (tag.StartsWith("<color", StringComparison.Ordinal))
                open.Add((tag, "</color>"));
            else if (!tag.StartsWith("<img", StringComparison.Ordinal))
                continue;
            p = end;
        }
        return open;
    }
}
