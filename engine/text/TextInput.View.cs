namespace Engine;

public sealed partial class TextInput
{
    const char Dot = '\u2022';

    static readonly TextGenerator Whole = new();

    TextCaret? _caret;

    /// <summary>Index of the first letter that the label shows of a text too long for it.</summary>
    int _from;

    string Displayed
    {
        get
        {
            string text =
                _composed == "" ? Value : string.Concat(Value.AsSpan(0, _editor.Start), _composed, Value.AsSpan(_editor.End));
            return mask ? new string(Dot, text.Length) : text;
        }
    }

    /// <summary>Writes the label anew, scrolled so that the caret is in it.</summary>
    void Show()
    {
        if (!label.Exists())
            return;
        string text = Displayed;
        int caret = _composed == "" ? _editor.Caret : _editor.Start + _composedCaret;
        int to = text.Length;
        if (label.Wrap || label.BestFit)
            _from = 0;
        else
            to = Scroll(text, caret);
        label.Value = text[_from..to];
        if (placeholder.Exists())
            placeholder.Enabled = text == "";
        if (!IsFocused || !_caret.Exists())
            return;
        _caret.Place(
            label,
            caret - _from,
            _composed == ""
                ? (_editor.Start - _from, _editor.End - _from)
                : (_editor.Start - _from, _editor.Start - _from + _composed.Length),
            _composed != ""
        );
        PlaceEntry(_caret.Node, label.Laid.Gap(caret - _from).X);
    }

    /// <summary>Chooses the first letter shown and returns the end of what fits; a label has no room outside its rectangle.</summary>
    int Scroll(string text, int caret)
    {
        float room = label!.Node.Size.X;
        Whole.Lay(text, label.Settings(default) with { Align = TextAlign.Left });
        float X(int index) => Whole.Gap(index).X;
        if (X(text.Length) <= room || room <= 0)
        {
            _from = 0;
            return text.Length;
        }
        _from = IsFocused ? Math.Min(Math.Min(_from, caret), text.Length) : 0;
        // After deleting, text from the left fills the room again.
        float first = Math.Min(X(_from), X(text.Length) - room);
        if (IsFocused)
            first = Math.Max(first, X(caret) - room);
        _from = Whole.IndexAt(new(first, 0));
        while (_from < text.Length && X(_from) < first)
            _from = TextEditor.Next(text, _from, true);
        int to = Whole.IndexAt(new(X(_from) + room, 0));
        while (to > _from && X(to) > X(_from) + room)
            to = TextEditor.Next(text, to, false);
        return to;
    }

    void ShowCaret(bool on)
    {
        if (!_caret.Exists())
            _caret = on ? MakeCaret() : null;
        if (_caret.Exists())
            _caret.Node.Active = on;
    }

    TextCaret MakeCaret()
    {
        // A copied input brings the original's caret along, with its name.
        var caret = Node.GetBelow<TextCaret>() ?? new Node("").Add<TextCaret>();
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
