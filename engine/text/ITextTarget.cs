namespace Engine;

/// <summary>Takes what is typed while it has the focus, see <see cref="TextFocus"/>.</summary>
public interface ITextTarget
{
    Node Node { get; }

    /// <summary>Typed or pasted text that is final.</summary>
    void Type(string text);

    /// <summary>Text the input method still works on, shown but not yet part of the value; empty ends it.</summary>
    void Compose(string text, int caret);

    /// <summary>A key went down or repeats; false if the target has no use for it.</summary>
    bool Press(Key key, KeyModifiers modifiers);

    /// <summary>The typing goes elsewhere from now on.</summary>
    void LoseFocus();
}
