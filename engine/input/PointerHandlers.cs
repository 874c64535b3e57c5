namespace Engine;

// What a component implements to hear of pointers over its node or over what lies below it. The nearest node with a
// handler, from the hit graphic upwards, gets the event; PointerEvent.PassOn hands it further up.

public interface IPointerEnter
{
    void OnPointerEnter(PointerEvent e);
}

public interface IPointerExit
{
    void OnPointerExit(PointerEvent e);
}

public interface IPointerMove
{
    void OnPointerMove(PointerEvent e);
}

public interface IPointerDown
{
    void OnPointerDown(PointerEvent e);
}

public interface IPointerUp
{
    void OnPointerUp(PointerEvent e);
}

public interface IPointerClick
{
    void OnPointerClick(PointerEvent e);

    /// <summary>A press would do nothing, as on what can only be dragged or only shows something. Keys pass it over.</summary>
    bool IsIdle => false;
}

/// <summary>Pressed on something that can be dragged: the drag may follow.</summary>
public interface IPotentialDrag
{
    void OnPotentialDrag(PointerEvent e);
}

public interface IBeginDrag
{
    void OnBeginDrag(PointerEvent e);
}

public interface IDrag
{
    void OnDrag(PointerEvent e);
}

public interface IEndDrag
{
    void OnEndDrag(PointerEvent e);
}

/// <summary>Something dragged was let go over this node.</summary>
public interface IDrop
{
    void OnDrop(PointerEvent e);
}

public interface IWheel
{
    void OnWheel(PointerEvent e);
}
