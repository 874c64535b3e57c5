namespace Engine;

using System.Numerics;

/// <summary>One graphic in the order of drawing.</summary>
/// <param name="Graphic">What is drawn; it may be disabled, which the order does not ask.</param>
/// <param name="Camera">Null: drawn on top of all cameras.</param>
/// <param name="Canvas">The canvas it lies in, null for things of the world.</param>
/// <param name="Scope">The groups and masks above it, an index for <see cref="DrawOrder.Scopes"/>; -1 for none.</param>
public readonly record struct DrawEntry(Graphic Graphic, Camera? Camera, Canvas? Canvas, int Scope);

/// <summary>A group or mask that holds for all below it, inside an outer one.</summary>
public readonly record struct DrawScope(int Outer, Group? Group, ClipMask? Mask);

/// <summary>
/// All shown graphics, back to front: camera depth, sorting layer, order, place in the tree. Drawing follows it, touches
/// follow it from the end. It is made anew only after the tree, a camera or a canvas has changed.
/// </summary>
public static partial class DrawOrder
{
    static DrawEntry[] entries = new DrawEntry[256],
        found = new DrawEntry[256];
    static long[] keys = new long[256];
    static DrawScope[] scopes = new DrawScope[32];
    static int count,
        scopeCount,
        version = -1;

    public static ReadOnlySpan<DrawEntry> Entries
    {
        get
        {
            if (version != Tree.Version)
                Build();
            return entries.AsSpan(0, count);
        }
    }

    /// <summary>Outer ones come before inner ones.</summary>
    public static ReadOnlySpan<DrawScope> Scopes => scopes.AsSpan(0, scopeCount);

    /// <summary>How often it was sorted, for tests and figures.</summary>
    public static long Builds { get; private set; }

    /// <summary>What the groups above leave of an entry's alpha.</summary>
    public static float Alpha(int scope)
    {
        float alpha = 1;
        for (; scope >= 0; scope = scopes[scope].Outer)
            if (scopes[scope].Group is { IsOn: true } group)
                alpha *= group.Alpha;
        return alpha;
    }

    /// <summary>True if no mask, or none within one node, hides this point of the world.</summary>
    public static bool Shows(int scope, Vector2 point, Node? within = null)
    {
        for (; scope >= 0; scope = scopes[scope].Outer)
            if (
                scopes[scope].Mask is { IsOn: true } mask
                && !mask.Contains(point)
                && (within == null || mask.Node.IsWithin(within))
            )
                return false;
        return true;
    }

    /// <summary>The entries as they were built last.</summary>
    internal static ReadOnlySpan<DrawEntry> Built => entries.AsSpan(0, count);

    /// <summary>Has the next reader build it anew.</summary>
    internal static void Forget() => version = -1;

    internal static void Reset()
    {
        Array.Clear(entries);
        Array.Clear(found);
        Array.Clear(scopes);
        cameras.Clear();
        version = -1;
        count = 0;
        scopeCount = 0;
    }
}
