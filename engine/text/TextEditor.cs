namespace Engine;

using System.Globalization;
using System.Text;

/// <summary>A line of text being edited: value, caret, selection, and what may be typed.</summary>
sealed class TextEditor
{
    public string Value { get; private set; } = "";
    public int Caret { get; private set; }

    /// <summary>The other end of the selection; where the caret is if nothing is selected.</summary>
    public int Anchor { get; private set; }

    public int Start => Math.Min(Caret, Anchor);
    public int End => Math.Max(Caret, Anchor);
    public string Selected => Value[Start..End];

    /// <summary>Most UTF-16 units; 0 for no limit.</summary>
    public int Limit { get; set; }
    public bool LettersAndDigits { get; set; }

    /// <summary>Asked for each UTF-16 unit, halves of pairs too; a letter goes in only whole.</summary>
    public Func<char, bool>? Accepts { get; set; }

    public void Set(string value)
    {
        Value = value;
        Anchor = value.Length;
        Caret = Anchor;
    }

    public void Select(int anchor, int caret)
    {
        Anchor = Math.Clamp(anchor, 0, Value.Length);
        Caret = Math.Clamp(caret, 0, Value.Length);
    }

    /// <summary>Puts in place of the selection what of <paramref name="typed"/> is allowed and has room; false if that is nothing.</summary>
    public bool Insert(string typed)
    {
        if (LettersAndDigits)
            typed = Narrow(typed);
        var room = Limit > 0 ? Limit - Value.Length + End - Start : int.MaxValue;
        var kept = new StringBuilder(typed.Length);
        for (var i = 0; i < typed.Length; )
        {
            // Half a pair, as broken clipboards hold, is no letter.
            var valid = Rune.TryGetRuneAt(typed, i, out var rune);
            var length = valid ? rune.Utf16SequenceLength : 1;
            if (valid && Allows(typed.AsSpan(i, length)))
            {
                if (kept.Length + length > room)
                    break;
                kept.Append(typed, i, length);
            }
            i += length;
        }
        if (kept.Length == 0)
            return false;
        Replace(Start, End, kept.ToString());
        return true;
    }

    /// <summary>Input methods for Japanese and Chinese may write Latin letters as wide as their own.</summary>
    static string Narrow(string text) =>
        string.Concat(text.Select(unit => unit is >= '\uFF01' and <= '\uFF5E' ? (char)(unit - '\uFF01' + '!') : unit));

    bool Allows(ReadOnlySpan<char> letter)
    {
        foreach (var unit in letter)
            if (char.IsControl(unit) || LettersAndDigits && !char.IsAsciiLetterOrDigit(unit) || Accepts?.Invoke(unit) == false)
                return false;
        return true;
    }

    /// <summary>Deletes the selection, or what lies before or behind the caret.</summary>
    public bool Erase(bool forward, bool word)
    {
        int from = Start,
            to = End;
        if (from == to)
            (from, to) = forward ? (from, Step(to, true, word)) : (Step(from, false, word), to);
        if (from == to)
            return false;
        Replace(from, to, "");
        return true;
    }

    void Replace(int from, int to, string text)
    {
        Value = string.Concat(Value.AsSpan(0, from), text, Value.AsSpan(to));
        Anchor = from + text.Length;
        Caret = Anchor;
    }

    /// <summary>Moves the caret by a letter or word; without <paramref name="select"/> a selection ends on that side.</summary>
    public void Move(bool forward, bool word, bool select)
    {
        if (!select && Start != End && !word)
            Caret = forward ? End : Start;
        else
            Caret = Step(Caret, forward, word);
        if (!select)
            Anchor = Caret;
    }

    public void MoveTo(int index, bool select) => Select(select ? Anchor : index, index);

    int Step(int from, bool forward, bool word)
    {
        var to = Next(Value, from, forward);
        if (!word)
            return to;
        // A word step skips spaces first, then letters.
        while (to > 0 && to < Value.Length && (IsBlank(forward ? to - 1 : to) || !IsBlank(forward ? to : to - 1)))
            to = Next(Value, to, forward);
        return to;
    }

    bool IsBlank(int index) => char.IsWhiteSpace(Value[index]);

    /// <summary>The next place between letters as a reader sees them, so that no accent or picture is torn.</summary>
    public static int Next(string text, int from, bool forward)
    {
        var at = 0;
        while (at < text.Length)
        {
            var next = at + StringInfo.GetNextTextElementLength(text.AsSpan(at));
            if (forward ? next > from : next >= from)
                return forward ? next : at;
            at = next;
        }
        return forward ? text.Length : 0;
    }
}
