namespace Engine;

using System.Numerics;

/// <summary>
/// What the clicks of a pointer are meant for. The second click of a double click is meant for what the first one hit: what
/// has come there since gets no click until quick clicks have met it for as long as a double click may take.
/// </summary>
sealed class ClickAim
{
    /// <summary>Two clicks on one spot within this time are a double click: nobody can answer yet to what the first one did.</summary>
    public const float DoubleClickSeconds = .4f;

    /// <summary>How far apart they may be, in layout units; a finger is less exact than a mouse.</summary>
    const float Reach = 24;

    Vector2 place;
    Node? target;
    ScrollView? list;

    /// <summary>When it was pressed last, and since when quick clicks have met the present target; long ago after a pause.</summary>
    double pressed = double.NegativeInfinity,
        met = double.NegativeInfinity;

    /// <summary>Whether a click there would count now.</summary>
    public bool Allows(Vector2 at, Node? hit) => !IsQuick(at) || IsSame(hit) && Clock.RealTime - met >= DoubleClickSeconds;

    /// <summary>Whether this press may become a click.</summary>
    /// <param name="hit">What would get it.</param>
    public bool Press(Vector2 at, Node? hit)
    {
        if (!IsQuick(at))
            met = double.NegativeInfinity;
        else if (!IsSame(hit))
            met = Clock.RealTime;
        place = at;
        target = hit;
        list = hit == null ? null : ScrollView.Around(hit);
        pressed = Clock.RealTime;
        return pressed - met >= DoubleClickSeconds;
    }

    bool IsQuick(Vector2 at) => Clock.RealTime - pressed < DoubleClickSeconds && Vector2.Distance(at, place) < Reach;

    /// <summary>In a list, the next row may have moved up: its button means the same, unless that spends something.</summary>
    bool IsSame(Node? hit) =>
        hit == target
        || list.Exists()
            && hit?.Name == target?.Name
            && ScrollView.Around(hit!) == list
            && hit!.Get<Button>() is { Spends: false };
}
