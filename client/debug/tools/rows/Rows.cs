namespace KITRA.Debug;

/// <summary>A row of a debug menu that runs an action.</summary>
public sealed class DebugButton : UIBase
{
    public required Text text;
    public required Engine.Button button;

    public string Tag { get; set; } = "";

    /// <summary>Without an action the button is disabled.</summary>
    public void Set(string str, Action? action, string tag)
    {
        SetText(str);
        SetButtonListener(button, action);
        SetButtonInteractable(button, action != null);
        Tag = tag;
    }

    public void SetText(string str) => text.Value = str;
}

/// <summary>A row of a debug menu that chooses one of several entries.</summary>
public sealed class DebugDropdown : UIBase
{
    public required Text text;
    public required Dropdown drop;

    public void Set(string name, string[] list, Action<int> action, int SelectID)
    {
        text.Value = name;
        drop.SetEntries(list);
        drop.Value = SelectID;
        drop.Changed.Add(action);
    }
}

/// <summary>A row of a debug menu that takes a text, at its button or with every edit.</summary>
public sealed class DebugInput : UIBase
{
    public required Text nameText;
    public required Engine.Button button;
    public required TextInput input;

    Action<string>? btnAction;

    public void Set(string name, Action<string> action, bool isNoBtn, string defaultText)
    {
        input.Value = defaultText;
        nameText.Value = name;
        btnAction = action;
        button.Node.Active = !isNoBtn;
        if (isNoBtn)
            input.Changed.Add(action);
    }

    public void OnClick() => btnAction?.Invoke(input.Value);

    protected override void OnCreate() => SetButtonListener(button, OnClick);
}

/// <summary>A line of text in a debug menu.</summary>
public sealed class DebugText : UIBase
{
    public required Text text;

    /// <summary>A font size of 0 keeps the template's.</summary>
    public void Set(string str, int fontSize)
    {
        text.Value = str;
        if (fontSize != 0)
            text.FontSize = fontSize;
    }
}

/// <summary>A switch in a debug menu.</summary>
public sealed class DebugToggle : UIBase
{
    public required Toggle toggle;
    public required Text label;

    public Toggle? _Toggle => toggle;

    public void Set(string text, Action<bool>? action, bool initialValue)
    {
        label.Value = text;
        toggle.Value = initialValue;
        if (action != null)
            toggle.Changed.Add(action);
    }
}
