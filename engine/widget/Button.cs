namespace Engine;

/// <summary>Something to tap. Silent: whoever listens plays the sound.</summary>
public class Button : Control, IPointerClick
{
    public Listeners Clicked { get; } = new();

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (!IsInteractable || Clicked.Count == 0)
            return;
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
