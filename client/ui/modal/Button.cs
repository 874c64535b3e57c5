namespace KITRA.Modal;

/// <summary>The button of dialogs: sounds, then acts.</summary>
public sealed class Button : UIBase
{
    public Engine.Button? button;
    public Text? textButton;
    public SeId seId;

    public bool ButtonInteractable
    {
        set => SetButtonInteractable(button, value);
    }
    public StateMachine? Animator => button.Exists() ? button.Get<StateMachine>() : null;
    public Text? Text => textButton;

    public SeId SeId
    {
        get => seId;
        set => seId = value;
    }

    protected override void OnCreate() => FindParts();

    /// <summary>One a screen is gold.</summary>
    public void SetPrimary(bool isPrimary)
    {
        FindParts();
        var look = isPrimary ? "parts/button-primary" : "parts/button-secondary";
        button!.Normal = Assets.Sprite($"{look}-normal");
        button.Pressed = Assets.Sprite($"{look}-pressed");
        button.Focus = Assets.Sprite($"{look}-focus");
        SetColor(textButton, Color.Names[isPrimary ? "lampInk" : "paper"]);
    }

    // Templates put it on the button itself, or around one; a dialog fills it in before it is first shown.
    void FindParts()
    {
        button ??= Node.GetBelow<Engine.Button>();
        textButton ??= Node.GetBelow<Text>();
    }

    public void Init(string text, Action? action, bool bOneShot = true)
    {
        FindParts();
        SetText(textButton, text);
        SetButtonListener(action, bOneShot);
    }

    public void SetButtonListener(Action? action, bool bOneShot = true)
    {
        FindParts();
        SetButtonListener(
            button,
            () =>
            {
                if (action == null)
                    return;
                SePlayer.PlaySE(seId, false);
                action();
            },
            bOneShot
        );
    }
}
