/// <summary>Hands the pointer events of its node to delegates.</summary>
public sealed class UIEventTrigger
    : ObjectSetBase,
        IPointerDown,
        IPointerUp,
        IPointerClick,
        IBeginDrag,
        IDrag,
        IEndDrag,
        IDrop,
        IPointerEnter,
        IPointerExit
{
    public delegate void EventDataDelegate(PointerEvent eventData);

    public EventDataDelegate? onDown,
        onUp,
        onClick,
        onBeginDrag,
        onDrag,
        onEndDrag,
        onDrop,
        onEnter,
        onExit;

    public static UIEventTrigger Get(Node go) => go.Need<UIEventTrigger>();

    public void OnPointerDown(PointerEvent e) => onDown?.Invoke(e);

    public void OnPointerUp(PointerEvent e) => onUp?.Invoke(e);

    public void OnPointerClick(PointerEvent e) => onClick?.Invoke(e);

    public bool IsIdle => onClick == null && onDown == null;

    public void OnBeginDrag(PointerEvent e) => onBeginDrag?.Invoke(e);

    public void OnDrag(PointerEvent e) => onDrag?.Invoke(e);

    public void OnEndDrag(PointerEvent e) => onEndDrag?.Invoke(e);

    public void OnDrop(PointerEvent e) => onDrop?.Invoke(e);

    public void OnPointerEnter(PointerEvent e) => onEnter?.Invoke(e);

    public void OnPointerExit(PointerEvent e) => onExit?.Invoke(e);
}

/// <summary>Shows one set of nodes while the toggle beside it is on, another while it is off.</summary>
public sealed class UIToggleObjects : ObjectSetBase
{
    public List<Node?> active = [],
        deactive = [];
    Toggle? toggle;

    protected override System.Collections.IEnumerator? OnFirstFrame()
    {
        toggle = Node.Get<Toggle>();
        toggle?.Changed.Add(DoToggle);
        DoToggle();
        return null;
    }

    public void DoToggle()
    {
        if (toggle.Exists())
            DoToggle(toggle.Value);
    }

    public void DoToggle(bool state)
    {
        foreach (var node in active)
            BehaviourBase.SetActive(node, state);
        foreach (var node in deactive)
            BehaviourBase.SetActive(node, !state);
    }
}
