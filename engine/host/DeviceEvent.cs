namespace Engine;

using System.Numerics;

/// <summary>What a <see cref="DeviceEvent"/> tells.</summary>
public enum DeviceEventKind : byte
{
    /// <summary>Mouse; <see cref="DeviceEvent.Id"/> is the button: 0 left, 1 right, 2 middle.</summary>
    PointerDown,
    PointerMove,
    PointerUp,

    /// <summary>The mouse left the window; nothing is under it until it moves again.</summary>
    PointerLeft,

    /// <summary>A finger; <see cref="DeviceEvent.Id"/> is the lowest free number at its press.</summary>
    TouchDown,
    TouchMove,
    TouchUp,
    TouchCancelled,

    /// <summary><see cref="DeviceEvent.Delta"/> holds wheel steps, y up is positive.</summary>
    Wheel,
    KeyDown,
    KeyUp,

    /// <summary>Typed, finished text.</summary>
    Text,

    /// <summary>Text still being composed by the input method; empty when it ended.</summary>
    Composition,
    FocusGained,
    FocusLost,
    Minimised,
    Restored,
}

/// <summary>One thing the devices reported; positions are layout units from the bottom left of the layout.</summary>
public readonly record struct DeviceEvent(DeviceEventKind Kind)
{
    public Vector2 Position { get; init; }
    public Vector2 Delta { get; init; }
    public int Id { get; init; }
    public Key Key { get; init; }
    public KeyModifiers Modifiers { get; init; }

    /// <summary>A key held down that reports again.</summary>
    public bool Repeat { get; init; }
    public string? Text { get; init; }

    /// <summary>Caret inside composed text, in UTF-16 units.</summary>
    public int Start { get; init; }

    /// <summary>Selected part of composed text after <see cref="Start"/>.</summary>
    public int Length { get; init; }
}
