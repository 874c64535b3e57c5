namespace Engine;

/// <summary>
/// For a badge that stands on a control's edge: the ring around that control passes behind it instead of crossing out its
/// text. The badge is the control's child, its sibling or below one.
/// </summary>
public sealed class RingGap : Component
{
    internal static readonly List<RingGap> Shown = [];

    /// <summary>Roundness of its corners; at most half its height is used.</summary>
    [Field]
    internal float radius = 16;

    protected internal override void OnEnable() => Shown.Add(this);

    protected internal override void OnDisable() => Shown.Remove(this);
}
