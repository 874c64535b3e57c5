namespace Engine;

/// <summary>Something to tap. Silent: whoever listens plays the sound.</summary>
public class Button : Control, IPointerClick
{
    double lastClick = double.NegativeInfinity;

    public Listeners Clicked { get; } = new();

    /// <summary>Set where a click spends something: the second one of a double click does not spend it again.</summary>
    public bool Spends { get; set; }

    internal bool IsTooSoon => Spends && Clock.RealTime - lastClick < ClickAim.DoubleClickSeconds;

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (!IsInteractable || Clicked.Count == 0 || IsTooSoon)
            return;
        lastClick = Clock.RealTime;
        TellTapped(e);
        Clicked.Invoke();
    }

    /// <summary>Does what a tap does, if it is shown and available.</summary>
    public void Click()
    {
        if (IsActive && IsInteractable)
            Clicked.Invoke();
    }
}
