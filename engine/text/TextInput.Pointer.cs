namespace Engine;

using System.Numerics;

public sealed partial class TextInput : IPointerClick, IPotentialDrag, IBeginDrag, IDrag, IEndDrag
{
    bool selecting;

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        if (IsFocused && !isProposal)
            PointAt(e.Position, (DeviceState.Modifiers & KeyModifiers.Shift) != 0);
    }

    public void OnPointerClick(PointerEvent e)
    {
        var keepsAll = isProposal;
        isProposal = false;
        if (e.IsDragging || IsFocused)
            return;
        TellTapped(e);
        Select();
        if (!keepsAll)
            PointAt(e.Position, false);
    }

    // Before it has the focus, a drag over it belongs to the list that it stands in.

    public void OnPotentialDrag(PointerEvent e)
    {
        selecting = IsFocused && !isProposal;
        if (selecting)
            e.UseThreshold = false;
        else
            e.PassOn(Node.Parent);
    }

    public void OnBeginDrag(PointerEvent e)
    {
        if (!selecting)
            e.PassOn(Node.Parent);
    }

    public void OnDrag(PointerEvent e)
    {
        if (selecting)
            PointAt(e.Position, true);
        else
            e.PassOn(Node.Parent);
    }

    public void OnEndDrag(PointerEvent e)
    {
        if (!selecting)
            e.PassOn(Node.Parent);
        selecting = false;
    }

    /// <summary>Puts the caret to the gap nearest to a place on the screen; <paramref name="select"/> keeps the other end.</summary>
    void PointAt(Vector2 place, bool select)
    {
        if (!IsFocused || !label.Exists() || composed != "")
            return;
        var rect = label.Node.Rect;
        var local = label.Node.FromScreen(place);
        editor.MoveTo(from + label.Laid.IndexAt(new(local.X - rect.X, rect.Top - local.Y)), select);
        Show();
    }
}
