namespace Engine;

using System.Numerics;

/// <summary>What one pointer is doing. The record is reused: read it inside the handler, keep none.</summary>
public sealed class PointerEvent
{
    /// <summary>0 is the left mouse button or the first finger.</summary>
    public int Id { get; internal init; }

    /// <summary>In layout units from the bottom left, like all places here.</summary>
    public Vector2 Position { get; internal set; }
    public Vector2 PressPosition { get; internal set; }

    /// <summary>When it was pressed, in seconds of real time.</summary>
    public double PressTime { get; internal set; }

    /// <summary>The last movement.</summary>
    public Vector2 Delta { get; internal set; }

    /// <summary>Wheel steps, up is positive.</summary>
    public Vector2 Wheel { get; internal set; }

    /// <summary>True from the begin of a drag to its end.</summary>
    public bool IsDragging { get; internal set; }

    /// <summary>Cleared in OnPotentialDrag, the drag begins with the first movement.</summary>
    public bool UseThreshold { get; set; }

    /// <summary>The graphic under the pointer.</summary>
    public Graphic? Hit { get; internal set; }

    /// <summary>What took the press, and what takes the drag.</summary>
    public Node? Pressed { get; internal set; }
    public Node? Dragged { get; internal set; }

    internal PointerStep Step = null!;
    internal Node? Clickable,
        Hovered;
    internal bool IsDown;

    /// <summary>Hands the present event to the nearest handler from a node upwards; gives who took it.</summary>
    public Node? PassOn(Node? from)
    {
        var step = Step;
        var taker = step.Send(from, this);
        Step = step;
        return taker;
    }
}
