namespace UI;

/// <summary>A button with a label, a sound and a look for when it is off.</summary>
public class TextButton : UIBase
{
    public Button? button;
    public Text? text;
    public SeId seId;

    /// <summary>Off, the button shows its own disabled picture.</summary>
    public bool dimsWhenOff;
    Graphic[]? graphics;

    public Button? Button => button;
    public SeId SeId
    {
        get => seId;
        set => seId = value;
    }
    public Color TextColor
    {
        get => text.Exists() ? text.Color : Color.White;
        set => SetColor(text, value);
    }
    public bool IsEnable
    {
        set => SetButtonInteractable(value);
    }

    protected override void OnCreate() => FindParts();

    // A dialog fills it in before it is first shown.
    void FindParts()
    {
        button ??= Node.GetBelow<Button>();
        text ??= Node.GetBelow<Text>();
    }

    public void Init(string strText, Action? action, bool bOneShot = false)
    {
        SetText(strText);
        SetButtonListener(action, bOneShot);
    }

    public void SetText(string str)
    {
        FindParts();
        SetText(text, str);
    }

    public void SetButtonListener(Action? action, bool bOneShot = false)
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

    /// <summary>Off, it lets touches through.</summary>
    public void SetButtonInteractable(bool flag)
    {
        graphics ??= [.. Node.GetAll<Graphic>().Where(graphic => graphic.TakesTouches)];
        if (dimsWhenOff)
            SetButtonInteractable(button, flag);
        foreach (var graphic in graphics)
            SetRaycastTarget(graphic, flag);
    }
}
