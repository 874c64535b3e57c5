namespace Engine;

using System.Numerics;

/// <summary>
/// What the clicks of a pointer are meant for. The second click of a double click, and whoever taps along on one spot as
/// through pages, means what was hit first: what has come there since gets no click until quick clicks have met it for long
/// enough to be seen.
/// </summary>
sealed class ClickAim
{
    /// <summary>Two clicks on one spot within this time are a double click: nobody can answer yet to what the first one did.</summary>
    public const float DoubleClickSeconds = .4f;

    /// <summary>Who taps along waits no longer than this between two taps. It counts for what must be meant, and where nothing is hit.</summary>
    public const float TapAlongSeconds = 1;

    /// <summary>So long who taps along must have met what must be meant before he gets through.</summary>
    const float NoticeSeconds = 1.5f;

    /// <summary>How far apart they may be, in layout units; a finger is less exact than a mouse.</summary>
    const float Reach = 24;

    Vector2 place;
    Node? target;

    /// <summary>What must be meant and was, by its name, since the pointer last rested or moved on: pressing it again is meant, too.</summary>
    string? meant;
    ScrollView? list;

    /// <summary>When it was pressed last, and since when quick clicks have met the present target; long ago after a pause.</summary>
    double pressed = double.NegativeInfinity,
        met = double.NegativeInfinity;

    /// <summary>Whether the present press came as soon after another on the same spot as when tapping along.</summary>
    public bool TapsAlong { get; private set; }

    /// <summary>Whether a click there would count now.</summary>
    public bool Allows(Vector2 at, Node? hit) => !IsQuick(at, hit) || IsSame(hit) && HasNoticed(hit);

    /// <summary>Whether this press may become a click.</summary>
    /// <param name="hit">What would get it; null for nothing, which leaves the aim as it was.</param>
    public bool Press(Vector2 at, Node? hit)
    {
        TapsAlong = IsWithin(TapAlongSeconds, at);
        if (!TapsAlong)
            meant = null;
        var isQuick = IsQuick(at, hit);
        if (!isQuick)
            met = double.NegativeInfinity;
        else if (hit != null && !IsSame(hit))
            met = Clock.RealTime;
        if (hit != null || !isQuick)
        {
            target = hit;
            list = hit == null ? null : ScrollView.Around(hit);
        }
        place = at;
        pressed = Clock.RealTime;
        if (!HasNoticed(hit))
            return false;
        if (hit?.Get<Control>() is { MustBeMeant: true })
            meant = hit.Name;
        return true;
    }

    bool HasNoticed(Node? hit) => Clock.RealTime - met >= (MustBeMeant(hit) ? NoticeSeconds : DoubleClickSeconds);

    bool IsQuick(Vector2 at, Node? hit) => IsWithin(hit == null || MustBeMeant(hit) ? TapAlongSeconds : DoubleClickSeconds, at);

    bool IsWithin(float seconds, Vector2 at) => Clock.RealTime - pressed < seconds && Vector2.Distance(at, place) < Reach;

    bool MustBeMeant(Node? hit) => hit?.Name != meant && hit?.Get<Control>() is { MustBeMeant: true };

    /// <summary>In a list, the next row may have moved up: its button means the same, unless that must be meant.</summary>
    bool IsSame(Node? hit) =>
        hit == target
        || list.Exists()
            && hit?.Name == target?.Name
            && ScrollView.Around(hit!) == list
            && hit!.Get<Button>() is { MustBeMeant: false };
}
