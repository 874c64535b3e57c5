namespace Engine;

public sealed partial class TextInput
{
    const char Dot = '\u2022';

    static readonly TextGenerator whole = new();

    TextCaret? caret;

    /// <summary>Index of the first letter that the label shows of a text too long for it.</summary>
    int from;

    string WithComposed =>
        composed == "" ? Value : string.Concat(Value.AsSpan(0, editor.Start), composed, Value.AsSpan(editor.End));

    string Displayed => mask ? new string(Dot, WithComposed.Length) : WithComposed;

    /// <summary>Writes the label anew, scrolled so that the caret is in it.</summary>
    void Show()
    {
        if (!label.Exists())
            return;
        var text = Displayed;
        var caret = composed == "" ? editor.Caret : editor.Start + composedCaret;
        var to = text.Length;
        if (label.Wrap || label.BestFit)
            from = 0;
        else
            to = Scroll(text, caret);
        label.Value = text[from..to];
        if (placeholder.Exists())
            placeholder.Enabled = text == "";
        if (!IsFocused || !this.caret.Exists())
            return;
        this.caret.Place(
            label,
            caret - from,
            composed == ""
                ? (editor.Start - from, editor.End - from)
                : (editor.Start - from, editor.Start - from + composed.Length),
            composed != ""
        );
        PlaceEntry(this.caret.Node, label.Laid.Gap(caret - from).X);
    }

    /// <summary>Chooses the first letter shown and returns the end of what fits; a label has no room outside its rectangle.</summary>
    int Scroll(string text, int caret)
    {
        var room = label!.Node.Size.X;
        whole.Lay(text, label.Settings(default) with { Align = TextAlign.Left });
        float X(int index) => whole.Gap(index).X;
        if (X(text.Length) <= room || room <= 0)
        {
            from = 0;
            return text.Length;
        }
        from = IsFocused ? Math.Min(Math.Min(from, caret), text.Length) : 0;
        // After deleting, text from the left fills the room again.
        var first = Math.Min(X(from), X(text.Length) - room);
        if (IsFocused)
            first = Math.Max(first, X(caret) - room);
        from = whole.IndexAt(new(first, 0));
        while (from < text.Length && X(from) < first)
            from = TextEditor.Next(text, from, true);
        var to = whole.IndexAt(new(X(from) + room, 0));
        while (to > from && X(to) > X(from) + room)
            to = TextEditor.Next(text, to, false);
        return to;
    }

    void ShowCaret(bool on)
    {
        if (!caret.Exists())
            caret = on ? MakeCaret() : null;
        if (caret.Exists())
            caret.Node.Active = on;
    }

    TextCaret MakeCaret()
    {
        // A copied input brings the original's caret along, with its name.
        var caret = Node.GetBelow<TextCaret>() ?? new Node("") { Layer = Node.ParentsLayer }.Add<TextCaret>();
        caret.Node.Name = Node.Name + " Input Caret";
        if (caret.Node.Parent == Node)
            return caret;
        caret.Node.SetParent(Node);
        // Below the letters, but over whatever lies behind them.
        if (label!.Node.Parent == Node)
            caret.Node.PlaceBefore(label.Node);
        else
            caret.Node.SetFirst();
        caret.Cover(label.Node);
        return caret;
    }
}
