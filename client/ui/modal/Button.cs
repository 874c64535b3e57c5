namespace KITRA.Modal;

/// <summary>The button of dialogs: sounds, then acts.</summary>
public sealed class Button : UIBase
{
    const string Ornate = "parts/button-secondary",
        Plain = "parts/button-plain";

    /// <summary>What the diamond at each end takes, with some air.</summary>
    const float OrnamentRoom = 42;

    public Engine.Button? button;
    public Text? textButton;
    public SeId seId;

    /// <summary>It spends something that the player owns: Enter presses it only after Tab has chosen it.</summary>
    public bool isPayment;

    (string Words, float Width) measured;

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
        SetLook(isPrimary ? "parts/button-primary" : Ornate);
        SetColor(textButton, Color.Names[isPrimary ? "lampInk" : "paper"]);
    }

    /// <summary>Long words push the diamonds at a secondary button's ends away.</summary>
    protected override void OnFrame()
    {
        if (!button.Exists() || !textButton.Exists() || measured == (textButton.Value, button.Node.Width))
            return;
        measured = (textButton.Value, button.Node.Width);
        var face = button.Normal ?? button.Node.Get<Picture>()?.Sprite;
        if (face == Assets.Sprite($"{Ornate}-normal") && textButton.LetterArea?.Width > measured.Width - 2 * OrnamentRoom)
            SetLook(Plain);
    }

    void SetLook(string look)
    {
        measured = default;
        button!.Normal = Assets.Sprite($"{look}-normal");
        button.Pressed = Assets.Sprite($"{look}-pressed");
        button.Focus = Assets.Sprite($"{look}-focus");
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
