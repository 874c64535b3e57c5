namespace KITRA.Debug;

/// <summary>One line of a drive: what to do, with what.</summary>
sealed record DriveStep(int Line, string Text, string Verb, string[] Args)
{
    /// <summary>The verb of a line whose quote has no end.</summary>
    public const string Unclosed = "'";

    public string this[int index] => index < Args.Length ? Args[index] : throw new DriveException($"{Verb} needs more words");

    /// <summary>All words from there on as one text, with or without quotes.</summary>
    public string Rest(int from) => Args.Length > from + 1 ? string.Join(' ', Args[from..]) : this[from].Trim('"');

    public float Number(int index) =>
        float.TryParse(this[index], System.Globalization.CultureInfo.InvariantCulture, out var n)
            ? n
            : throw new DriveException($"'{this[index]}' is no number");

    public float Number(int index, float otherwise) => index < Args.Length ? Number(index) : otherwise;

    /// <summary>Reads a script: a step a line, # begins a comment, names with blanks in single quotes, label texts in double quotes.</summary>
    public static IEnumerable<DriveStep> Read(TextReader script)
    {
        for (var line = 1; script.ReadLine() is { } text; line++)
            if (Parse(line, text) is { } step)
                yield return step;
    }

    static DriveStep? Parse(int line, string text)
    {
        var words = new List<string>();
        for (var i = 0; i < text.Length; )
        {
            if (char.IsWhiteSpace(text[i]))
            {
                i++;
                continue;
            }
            if (text[i] == '#')
                break;
            int end;
            if (text[i] is '\'' or '"')
            {
                end = text.IndexOf(text[i], i + 1);
                if (end < 0)
                    return new(line, text.Trim(), Unclosed, []);
                // The double quotes stay: they mark a label's text.
                var inner = text[(i + 1)..end];
                end++;
                var more = end;
                while (more < text.Length && !char.IsWhiteSpace(text[more]))
                    more++;
                words.Add((text[i] == '"' ? $"\"{inner}\"" : inner) + text[end..more]);
                end = more;
            }
            else
            {
                end = i;
                while (end < text.Length && !char.IsWhiteSpace(text[end]))
                    end++;
                words.Add(text[i..end]);
            }
            i = end;
        }
        return words.Count == 0 ? null : new(line, text.Trim(), words[0], [.. words.Skip(1)]);
    }
}

/// <summary>A step could not be done; the message is printed.</summary>
sealed class DriveException(string message) : Exception(message);
