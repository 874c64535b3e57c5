namespace Engine;

/// <summary>Something to switch on and off; in a group at most one is on.</summary>
public class Toggle : Control, IPointerClick
{
    [Field]
    internal bool on;

    [Field]
    internal ToggleGroup? group;

    [Field]
    internal Sprite? onSprite;

    [Field]
    internal Node? mark;

    /// <summary>Told of each change, also by code.</summary>
    public Listeners<bool> Changed { get; } = new();

    public bool Value
    {
        get => on;
        set => Set(value, true);
    }

    /// <summary>Sets the value without telling anybody.</summary>
    public void SetSilently(bool value) => Set(value, false);

    /// <summary>The group it belongs to; at first the nearest above.</summary>
    public ToggleGroup? Group
    {
        get => group.Exists() ? group : null;
        set
        {
            if (group == value)
                return;
            group?.Remove(this);
            group = value;
            if (IsActive)
                group?.Add(this);
        }
    }

    /// <summary>The picture while it is on.</summary>
    public Sprite? OnSprite
    {
        get => onSprite;
        set
        {
            onSprite = value;
            Refresh();
        }
    }

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (!IsInteractable)
            return;
        var old = Value;
        Value = !old;
        if (Value == old)
            return;
        // The second click of a double click would set it back.
        Node.SeenSince = Clock.UnscaledTime;
        TellTapped(e);
    }

    void Set(bool value, bool tells)
    {
        if (on == value)
            return;
        if (Group is { } all && IsActive)
        {
            if (!value && !all.AllOff && !all.AnyOther(this))
                return;
            // The old one reports off before this one reports on.
            if (value)
                all.SwitchOthersOff(this, tells);
        }
        Apply(value, tells);
    }

    internal void Apply(bool value, bool tells)
    {
        if (on == value)
            return;
        on = value;
        Refresh();
        if (tells)
            Changed.Invoke(value);
    }

    private protected override Sprite? Face => on ? onSprite ?? normal : normal;

    internal override void Refresh()
    {
        base.Refresh();
        if (mark.Exists())
            mark.Active = on;
    }

    protected internal override void OnCreate()
    {
        base.OnCreate();
        if (!group.Exists())
            group = Node.GetAbove<ToggleGroup>();
    }

    protected internal override void OnEnable()
    {
        base.OnEnable();
        Group?.Add(this);
    }

    protected internal override void OnDisable()
    {
        base.OnDisable();
        Group?.Remove(this);
    }
}
