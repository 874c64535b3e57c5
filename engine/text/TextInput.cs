namespace Engine;

using System.Numerics;
using SkiaSharp;

/// <summary>A line the player types in; shows itself through a text and a placeholder below its node.</summary>
public sealed partial class TextInput : Control, ITextTarget
{
    [Field]
    internal Text? label,
        placeholder;

    [Field]
    internal int limit;

    [Field]
    internal bool alphanumeric,
        mask;

    readonly TextEditor editor = new();

    /// <summary>All of it stands selected, to be replaced or kept as it is. The first tap into it does not change that.</summary>
    bool isProposal;

    // A field gives way under no finger.
    public TextInput() => motion = false;

    /// <summary>Told when it gets the focus.</summary>
    public Listeners Selected { get; } = new();

    /// <summary>Told of each new value, also by code, and of the text with what an input method still composes in it.</summary>
    public Listeners<string> Changed { get; } = new();

    /// <summary>Told when Enter was pressed or the focus went elsewhere.</summary>
    public Listeners<string> EndEdit { get; } = new();

    /// <summary>Enter was pressed, which also ends the typing.</summary>
    public Listeners<string> Submitted { get; } = new();

    /// <summary>What was typed; setting it is not held to limit and filter.</summary>
    public string Value
    {
        get => editor.Value;
        set
        {
            value ??= "";
            if (value == editor.Value)
                return;
            editor.Set(value);
            composed = "";
            Report();
        }
    }

    public Text? Label => label;
    public Text? Placeholder => placeholder;

    /// <summary>Most characters, in UTF-16 units; 0 for no limit.</summary>
    public int Limit
    {
        get => limit;
        set => limit = value;
    }

    /// <summary>Takes only a to z, A to Z and 0 to 9, also as the full-width letters of East Asian keyboards.</summary>
    public bool LettersAndDigits
    {
        get => alphanumeric;
        set => alphanumeric = value;
    }

    /// <summary>Shows dots instead of the letters.</summary>
    public bool Masked
    {
        get => mask;
        set
        {
            mask = value;
            Show();
        }
    }

    /// <summary>Escape ends the typing and then does what it does elsewhere, too.</summary>
    public bool PassesEscape { get; set; }

    /// <summary>Asked for each typed UTF-16 unit, both halves of surrogate pairs too.</summary>
    public Func<char, bool>? Accepts
    {
        get => editor.Accepts;
        set => editor.Accepts = value;
    }

    public bool IsFocused => TextFocus.Target == this;

    /// <summary>Takes the typing.</summary>
    public void Select()
    {
        if (IsFocused || !IsInteractable || !IsActive)
            return;
        TextFocus.Set(this);
        if (!IsFocused)
            return;
        ShowCaret(true);
        Show();
        Selected.Invoke();
    }

    /// <summary>Takes the typing, whose first letter replaces all that stands there, also after a tap into the field.</summary>
    public void SelectAll()
    {
        Select();
        editor.Select(0, Value.Length);
        isProposal = true;
        Show();
    }

    public void Deselect()
    {
        if (IsFocused)
            TextFocus.Set(null);
    }

    void ITextTarget.LoseFocus()
    {
        // It is seen like the rest: of a Korean word the last syllable is composed until something else is typed.
        if (composed != "")
            Type(composed);
        composed = "";
        ShowCaret(false);
        Show();
        Host.Current?.SetTextEntry(null);
        EndEdit.Invoke(Value);
    }

    protected internal override void OnEnable()
    {
        if (!label.Exists())
            label = FindLabel();
        label.Rich = false;
        Show();
        base.OnEnable();
    }

    protected internal override void OnDisable()
    {
        Deselect();
        base.OnDisable();
    }

    internal override void Refresh()
    {
        if (!interactable)
            Deselect();
        base.Refresh();
    }

    Text FindLabel()
    {
        foreach (var text in Node.GetAll<Text>())
            if (text != placeholder)
                return text;
        var node = Node.Create("Label", Node);
        node.AnchorMin = Vector2.Zero;
        node.AnchorMax = Vector2.One;
        node.SizeDelta = new(-32, 0);
        var made = node.Add<Text>();
        made.Align = TextAlign.Left;
        return made;
    }

    void Report()
    {
        isProposal = false;
        Show();
        Changed.Invoke(Value);
    }

    /// <summary>Tells the system where its list of candidates belongs.</summary>
    static void PlaceEntry(Node caret, float x)
    {
        var rect = caret.Rect;
        Vector2 from = caret.ToScreen(new(rect.X + x, rect.Y)),
            to = caret.ToScreen(new(rect.Right, rect.Top));
        Host.Current?.SetTextEntry(new SKRect(from.X, from.Y, Math.Max(to.X, from.X + 1), to.Y));
    }
}
