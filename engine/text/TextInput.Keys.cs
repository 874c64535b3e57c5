namespace Engine;

public sealed partial class TextInput
{
    string composed = "";
    int composedCaret;

    public void Type(string text)
    {
        if (!IsInteractable)
            return;
        var wasComposed = composed != "";
        composed = "";
        Limits();
        if (editor.Insert(text) || wasComposed)
            Report();
        else
            Show();
    }

    public void Compose(string text, int caret)
    {
        if (!IsInteractable)
            return;
        composed = text;
        composedCaret = Math.Clamp(caret, 0, text.Length);
        Show();
        Changed.Invoke(WithComposed);
    }

    void Limits()
    {
        editor.Limit = limit;
        editor.LettersAndDigits = alphanumeric;
    }

    public bool Press(Key key, KeyModifiers modifiers)
    {
        if (!IsInteractable)
            return false;
        // While the input method composes, keys are its own.
        if (composed != "")
            return true;
        var command = (modifiers & (OperatingSystem.IsMacOS() ? KeyModifiers.Command : KeyModifiers.Control)) != 0;
        var word = (modifiers & (OperatingSystem.IsMacOS() ? KeyModifiers.Alt : KeyModifiers.Control)) != 0;
        var select = (modifiers & KeyModifiers.Shift) != 0;
        var before = Value;
        switch (key)
        {
            case Key.Enter or Key.Escape:
                Deselect();
                if (key == Key.Enter)
                    Submitted.Invoke(Value);
                return key == Key.Enter || !PassesEscape;
            case Key.Tab:
                Deselect();
                FocusRing.Choose(Node);
                return false;
            case Key.Left or Key.Right:
                editor.Move(key == Key.Right, word, select);
                break;
            case Key.Home or Key.Up:
                editor.MoveTo(0, select);
                break;
            case Key.End or Key.Down:
                editor.MoveTo(Value.Length, select);
                break;
            case Key.Backspace or Key.Delete:
                editor.Erase(key == Key.Delete, word);
                break;
            case Key.A when command:
                editor.Select(0, Value.Length);
                break;
            case Key.C or Key.X when command:
                Copy(key == Key.X);
                break;
            case Key.V when command:
                Type(Host.Current?.Clipboard ?? "");
                return true;
            default:
                return true;
        }
        isProposal = false;
        if (Value != before)
            Report();
        else
            Show();
        return true;
    }

    void Copy(bool cut)
    {
        // A masked text stays a secret.
        if (mask || editor.Selected == "")
            return;
        if (Host.Current is { } host)
            host.Clipboard = editor.Selected;
        if (cut)
            editor.Erase(false, false);
    }
}
