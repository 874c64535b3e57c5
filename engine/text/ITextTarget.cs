namespace Engine;

/// <summary>Takes what is typed while it has the focus.</summary>
public interface ITextTarget
{
    /// <summary>Typed or pasted text that is final.</summary>
    void Type(string text);

    /// <summary>Text the input method still works on, shown but not yet part of the value; empty ends it.</summary>
    void Compose(string text, int caret);

    /// <summary>A key went down or repeats; false if the target has no use for it.</summary>
    bool Press(Key key, KeyModifiers modifiers);
}
