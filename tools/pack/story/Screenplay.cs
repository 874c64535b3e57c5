namespace Pack.Story;

using Pack.Tables;

/// <summary>One thing a screenplay says, with the line it begins on.</summary>
abstract record Entry(int Line);

/// <summary>A direction in square brackets.</summary>
sealed record Cue(int Line, string Name, string[] Words) : Entry(Line);

/// <summary>A text in four languages, and who says it.</summary>
sealed record Speech(int Line, string Speaker, Words Text) : Entry(Line);

/// <summary>An answer of the player.</summary>
sealed record Answer(int Line, Words Text) : Entry(Line);

/// <summary>A screenplay file read into its header and entries.</summary>
sealed class Screenplay
{
    public string File { get; }
    public string Id { get; } = "";
    public Words Title { get; } = new("", "", "", "");
    public List<Entry> Entries { get; } = [];

    public Screenplay(string file, string text)
    {
        File = file;
        var lines = text.Split('\n', StringSplitOptions.TrimEntries);
        for (var i = 0; i < lines.Length; i++)
        {
            var line = lines[i];
            var number = i + 1;
            if (line == "" || line.StartsWith('#') || line.StartsWith("use:"))
                continue;
            if (line.StartsWith("id:"))
                Id = line[3..].Trim();
            else if (
                line is ['[', .. var inner, ']']
                && inner.Split(' ', StringSplitOptions.RemoveEmptyEntries) is [var name, .. var words]
            )
                Entries.Add(new Cue(number, name, words));
            else if (line.StartsWith("> "))
                Entries.Add(new Answer(number, ReadText(lines, ref i, line[2..])));
            else if (line.Split(": ", 2) is ["title", var title])
                Title = ReadText(lines, ref i, title);
            else if (line.Split(": ", 2) is [var speaker and not ['[', ..], var english])
                Entries.Add(new Speech(number, speaker, ReadText(lines, ref i, english)));
            else
                throw Fault(number, "this is neither a cue, nor a text, nor an answer");
        }
    }

    public InvalidDataException Fault(int line, string what) => new($"content/{File}({line}): {what}");

    /// <summary>An English line and the translations below it.</summary>
    Words ReadText(string[] lines, ref int at, string english)
    {
        var text = Words.Read(File, lines, at, english);
        at += Language.All.Count - 1;
        return text;
    }
}
