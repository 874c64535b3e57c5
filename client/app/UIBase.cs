/// <summary>Base of UI components: setters and listeners that skip what a template leaves out.</summary>
public abstract class UIBase : BehaviourBase
{
    const float RepeatSeconds = .08f;

    /// <summary>Sets the click action, or adds one. A one-shot button fires once and is inert until it gets a new one.</summary>
    public static void SetButtonListener(Button? button, Action? action, bool bOneShot = false, bool isAdd = false)
    {
        if (!button.Exists())
            return;
        if (!isAdd)
            button.Clicked.Clear();
        Listen(button.Clicked, action, bOneShot);
    }

    public static void SetButtonOnPressInitListener(ButtonExtention? button, Action? action, bool bOneShot = false) =>
        Replace(button, button?.onPress, action, bOneShot);

    /// <summary>Once, when the hold time is reached.</summary>
    public static void SetButtonOnLongPressListener(ButtonExtention? button, Action? action, bool bOneShot = false) =>
        Replace(button, button?.onLongPress, action, bOneShot);

    /// <summary>Each frame after that.</summary>
    public static void SetButtonOnLongPressingListener(ButtonExtention? button, Action? action, bool bOneShot = false) =>
        Replace(button, button?.onLongPressing, action, bOneShot);

    /// <summary>Again and again while it is held, slowly enough to let go at the number one wants.</summary>
    public static void SetButtonRepeatListener(ButtonExtention? button, Action action)
    {
        var next = 0.0;
        SetButtonOnLongPressingListener(button, () =>
        {
            if (Clock.Time < next)
                return;
            next = Clock.Time + RepeatSeconds;
            action();
        });
    }

    /// <summary>A tap takes one step, a held button goes on stepping. Letting go of it is no further step.</summary>
    public static void SetStepListeners(ButtonExtention? button, Action onTap, Action onHeld)
    {
        var isHeld = false;
        SetButtonOnPressInitListener(button, () => isHeld = false);
        SetButtonRepeatListener(button, () =>
        {
            isHeld = true;
            onHeld();
        });
        SetButtonListener(button, () =>
        {
            if (!isHeld)
                onTap();
        });
    }

    public static void SetButtonPressEndedListener(ButtonExtention? button, Action? action, bool bOneShot = false) =>
        Replace(button, button?.onPressEnded, action, bOneShot);

    static void Replace(ButtonExtention? button, Listeners? listeners, Action? action, bool bOneShot)
    {
        if (!button.Exists() || listeners == null)
            return;
        listeners.Clear();
        Listen(listeners, action, bOneShot);
    }

    static void Listen(Listeners listeners, Action? action, bool bOneShot)
    {
        if (action == null)
            return;
        if (!bOneShot)
            listeners.Add(action);
        else
            listeners.Add(() =>
            {
                listeners.Clear();
                action();
            });
    }

    /// <summary>Enter presses this button too, as long as it is shown and no dialog is open.</summary>
    public static void LetEnterPress(Component button) => Common.Modal.DialogKeys.Offer(button.Node);

    public static void SetButtonInteractable(Control? button, bool flag)
    {
        if (button.Exists())
            button.Interactable = flag;
    }

    public static void SetColor(Graphic? graphic, Color col)
    {
        if (graphic.Exists())
            graphic.Color = col;
    }

    public static void SetRaycastTarget(Graphic? graphic, bool flag)
    {
        if (graphic.Exists())
            graphic.TakesTouches = flag;
    }

    public static void SetText(Text? label, string? str)
    {
        if (label.Exists())
            label.Value = str ?? "";
    }

    public static void SetTexture(RawPicture? image, Texture? tex)
    {
        if (image.Exists())
            image.Texture = tex;
    }

    public static void SetTexture(Material? material, Texture? tex)
    {
        if (material != null)
            material.MainTexture = tex?.Image;
    }

    public static void SetSprite(Picture? image, Sprite? sprite)
    {
        if (image.Exists())
            image.Sprite = sprite;
    }

    public static void SetToggleListener(Toggle? toggle, Action<bool>? onValueChanged)
    {
        if (!toggle.Exists())
            return;
        toggle.Changed.Clear();
        AddToggleListener(toggle, onValueChanged);
    }

    public static void AddToggleListener(Toggle? toggle, Action<bool>? onValueChanged)
    {
        if (toggle.Exists() && onValueChanged != null)
            toggle.Changed.Add(onValueChanged);
    }

    public static void RemoveToggleListener(Toggle? toggle, Action<bool> onValueChanged)
    {
        if (toggle.Exists())
            toggle.Changed.Remove(onValueChanged);
    }

    public static void SetToggleValue(Toggle? toggle, bool bOn)
    {
        if (toggle.Exists())
            toggle.Value = bOn;
    }

    public static void SetSliderValue(Slider? slider, float value)
    {
        if (slider.Exists())
            slider.Value = value;
    }

    public static void SetEventTriggerOnClick(UIEventTrigger? trigger, Action? action, SeId sound = SeId.Invalid)
    {
        if (!trigger.Exists())
            return;
        trigger.onClick = _ =>
        {
            if (sound != SeId.Invalid)
                TapSound.Ensure(sound);
            action?.Invoke();
        };
    }
}
