namespace Engine;

/// <summary>Something to press: it shows by picture or colour whether it is pressed, chosen by keys or not available.</summary>
public abstract class Control : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp
{
    [Field]
    internal Graphic? target;

    [Field]
    internal bool interactable = true,
        motion = true,
        mustBeMeant;

    [Field]
    internal Sprite? normal,
        pressed,
        focus,
        disabled;

    [Field]
    internal Color? normalColor,
        pressedColor,
        focusColor,
        disabledColor;

    [Field]
    internal Text? caption;

    [Field]
    internal Color? disabledCaption;

    static readonly Color dimmed = new(.78f, .74f, .84f),
        unlit = new(.5f, .47f, .56f);

    /// <summary>A tap is about to make some control do something.</summary>
    public static event Action<PointerEvent>? Tapped;

    private protected void TellTapped(PointerEvent e)
    {
        if (mustBeMeant)
            Node.SeenSince = Clock.UnscaledTime;
        Tapped?.Invoke(e);
    }

    bool isDown,
        isOver;
    Color? litCaption;

    /// <summary>Not interactable, it does nothing but still covers what lies below.</summary>
    public bool Interactable
    {
        get => interactable;
        set
        {
            interactable = value;
            Refresh();
        }
    }

    /// <summary>What changes its look; by default the picture on its node.</summary>
    public Graphic? Target
    {
        get => target ?? Node.Get<Picture>();
        set
        {
            target = value;
            Refresh();
        }
    }

    /// <summary>Whether it sinks and springs back under a finger.</summary>
    public bool Motion
    {
        get => motion;
        set => motion = value;
    }

    /// <summary>
    /// Set where a click spends or decides something: where the last click was, it takes one only after it has been in view for
    /// longer, and the next one as much later; Enter presses it only after Tab has chosen it.
    /// </summary>
    public bool MustBeMeant
    {
        get => mustBeMeant;
        set => mustBeMeant = value;
    }

    public Sprite? Normal
    {
        get => normal;
        set
        {
            normal = value;
            Refresh();
        }
    }
    public Sprite? Pressed
    {
        get => pressed;
        set
        {
            pressed = value;
            Refresh();
        }
    }
    public Sprite? Focus
    {
        get => focus;
        set
        {
            focus = value;
            Refresh();
        }
    }
    public Sprite? Disabled
    {
        get => disabled;
        set
        {
            disabled = value;
            Refresh();
        }
    }
    public Color? NormalColor
    {
        get => normalColor;
        set
        {
            normalColor = value;
            Refresh();
        }
    }
    public Color? PressedColor
    {
        get => pressedColor;
        set
        {
            pressedColor = value;
            Refresh();
        }
    }
    public Color? FocusColor
    {
        get => focusColor;
        set
        {
            focusColor = value;
            Refresh();
        }
    }
    public Color? DisabledColor
    {
        get => disabledColor;
        set
        {
            disabledColor = value;
            Refresh();
        }
    }

    internal bool HasFocusLook => focus != null;

    /// <summary>Interactable itself, and so are all groups above.</summary>
    public bool IsInteractable
    {
        get
        {
            if (!interactable)
                return false;
            for (var node = Node; node != null; node = node.Parent)
                if (node.Get<Group>() is { IsOn: true, Interactable: false })
                    return false;
            return true;
        }
    }

    /// <summary>Pressed, with the pointer still on it.</summary>
    public bool IsPressed => isDown && isOver;

    protected internal override void OnCreate()
    {
        // Without anything to touch, no finger would find it.
        if (Node.Get<Graphic>() is null or Text { TakesTouches: false })
            Node.Add<TouchArea>();
    }

    protected internal override void OnEnable() => Refresh();

    protected internal override void OnDisable()
    {
        isDown = false;
        isOver = false;
        PressMotion.Stop(Node);
        Refresh();
    }

    public virtual void OnPointerEnter(PointerEvent e)
    {
        isOver = true;
        Follow();
    }

    public virtual void OnPointerExit(PointerEvent e)
    {
        isOver = false;
        Follow();
    }

    public virtual void OnPointerDown(PointerEvent e)
    {
        isDown = true;
        isOver = true;
        if (interactable)
            Follow();
        else if (Moves)
            PressMotion.Shake(Node);
    }

    public virtual void OnPointerUp(PointerEvent e)
    {
        isDown = false;
        Follow();
    }

    /// <summary>Chosen by the focus ring, it may use some keys itself.</summary>
    internal virtual bool TakesKey(Key key) => false;

    /// <summary>What is as large as the screen would shake all that lies on it.</summary>
    bool Moves => motion && Math.Max(Node.Size.X, Node.Size.Y) < Screen.Height;

    void Follow()
    {
        if (Moves)
            PressMotion.Press(Node, IsPressed && IsInteractable, pressed != null);
        Refresh();
    }

    /// <summary>The picture that stands for a state instead of the target's own; null leaves that.</summary>
    private protected virtual Sprite? Face => normal;

    // A group that is switched off for a moment, as while a dialog opens, must not make all its buttons flicker.
    internal virtual void Refresh()
    {
        if (Node == null || Target is not { } graphic || !graphic.Exists())
            return;
        var sprite = Face;
        var color = normalColor ?? Color.White;
        if (!interactable)
        {
            sprite = disabled ?? sprite;
            color = disabledColor ?? (disabled != null ? Color.White : unlit);
        }
        else if (IsPressed && IsInteractable)
        {
            sprite = pressed ?? sprite;
            color = pressedColor ?? (pressed != null ? Color.White : dimmed);
        }
        else if (FocusRing.Current == Node)
        {
            sprite = focus ?? sprite;
            color = focusColor ?? color;
        }
        graphic.Tint = color;
        if (graphic is Picture picture)
            picture.Face = sprite;
        LightCaption();
    }

    /// <summary>Dark letters on a lit face would be lost once its light is out.</summary>
    void LightCaption()
    {
        if (!caption.Exists() || disabledCaption is not { } dim || interactable == (litCaption == null))
            return;
        var next = interactable ? litCaption!.Value : dim;
        litCaption = interactable ? null : caption.Color;
        caption.Color = next;
    }
}
