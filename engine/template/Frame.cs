/*
 * Turns a node's placing attributes into anchors, pivot, position and size, and puts them on the
 * node. Read takes the entries in order, so a later one of the same name wins, and only then
 * combines them, since edges and the default pivot depend on which axes at fills. Apply writes the
 * finished frame to a new node. Change later moves that node on to another frame and must be
 * called on the frame the node got before, because it compares against those values.
 */
namespace Engine;

using System.Numerics;

/// <summary>A node's rectangle out of at, pos, size, edges and pivot.</summary>
readonly record struct Frame(Vector2 AnchorMin, Vector2 AnchorMax, Vector2 Pivot, Vector2 Position, Vector2 SizeDelta, bool Sized)
{
    /// <summary>
    /// Marks a filled axis in what ReadPlace returns. Written places give 0, .5 or 1, so -1 cannot
    /// be mistaken for one of them.
    /// </summary>
    const float Fill = -1;

    /// <summary>Reads the attributes; a wrong one is reported and left out.</summary>
    public static Frame Read(List<Entry> entries, Action<Place, string> report)
    {
        Vector2 at = new(.5f),
            pos = default,
            size = default;
        Vector2? pivot = null;
        Span<float> edges = stackalloc float[4];
        edges.Clear();
        var sized = false;
        foreach (var entry in entries)
        {
            var ok = true;
            switch (entry.Name)
            {
                case "at":
                    ok = ReadPlace(entry.Value, out at);
                    break;
                case "pos":
                    ok = Values.Pair(entry.Value, out pos);
                    break;
                case "size":
                    ok = Values.Pair(entry.Value, out size);
                    sized = ok;
                    break;
                case "pivot":
                    ok = Values.Pair(entry.Value, out var p);
                    pivot = p;
                    break;
                case "edges":
                    ok = Values.Numbers(entry.Value, edges);
                    // Edges that were refused count as none, so they neither shift a filled axis
                    // nor raise the second report below.
                    if (!ok)
                        edges.Clear();
                    break;
            }
            if (!ok)
                report(entry.Place, $"{entry.Name} cannot be \"{entry.Value}\"");
        }
        var fillX = at.X == Fill;
        var fillY = at.Y == Fill;
        if ((!fillX && (edges[0] != 0 || edges[2] != 0)) || (!fillY && (edges[1] != 0 || edges[3] != 0)))
        {
            // Either may come from a style, and the fault may lie there.
            var wrong = entries.FindLast(static e => e.Name == "edges").Place;
            // Entry is a struct: without an "at" this is an empty one whose Name is null.
            var place = entries.FindLast(static e => e.Name == "at");
            var elsewhere = place.Name != null && place.Place.File != wrong.File;
            report(
                wrong,
                "edges hold on filled axes only" + (elsewhere ? $"; at=\"{place.Value}\" comes from {place.Place}" : "")
            );
        }
        var min = new Vector2(fillX ? 0 : at.X, fillY ? 0 : at.Y);
        var max = new Vector2(fillX ? 1 : at.X, fillY ? 1 : at.Y);
        // Without a written pivot the node hangs by its own matching point: "left top" gives (0,
        // 1), a filled axis .5.
        var pin = pivot ?? (min + max) / 2;
        if (fillX)
            Span(edges[0], edges[2], pin.X, ref pos.X, ref size.X);
        // Edges run left, top, right, bottom while y grows upwards, so the bottom one is the low
        // end. A size written for a filled axis is replaced here.
        if (fillY)
            Span(edges[3], edges[1], pin.Y, ref pos.Y, ref size.Y);
        return new(min, max, pin, pos, size, sized || (fillX && fillY));
    }

    /// <summary>
    /// Turns two insets into size and position. With low 10, high 30 and pivot .5 the size is -40,
    /// that is 40 less than the parent, and pos moves by 10 - 20 = -10. A written pos is kept as a
    /// further shift.
    /// </summary>
    static void Span(float low, float high, float pivot, ref float pos, ref float size)
    {
        size = -low - high;
        pos += low + pivot * size;
    }

    /// <summary>"left top", "fill", "fill top", "left fill", one word or none: what is missing is the middle.</summary>
    static bool ReadPlace(string text, out Vector2 at)
    {
        float? x = null,
            y = null;
        var fills = 0;
        at = new(.5f);
        foreach (var word in Values.Split(text))
        {
            var ofX = x;
            var ofY = y;
            switch (word)
            {
                case "left":
                    x = 0;
                    break;
                case "centre":
                    x = .5f;
                    break;
                case "right":
                    x = 1;
                    break;
                case "top":
                    y = 1;
                    break;
                case "middle":
                    y = .5f;
                    break;
                case "bottom":
                    y = 0;
                    break;
                case "fill":
                    fills++;
                    break;
                default:
                    return false;
            }
            // Two places on one axis.
            if ((ofX != null && ofX != x) || (ofY != null && ofY != y))
                return false;
        }
        // "fill" takes the axes that no other word names: "fill top" gives (-1, 1), "fill" alone
        // (-1, -1).
        at = new(x ?? (fills > 0 ? Fill : .5f), y ?? (fills > 0 ? Fill : .5f));
        return true;
    }

    public void Apply(Node node)
    {
        node.AnchorMin = AnchorMin;
        node.AnchorMax = AnchorMax;
        node.Pivot = Pivot;
        node.AnchoredPosition = Position;
        node.SizeDelta = SizeDelta;
    }

    /// <summary>Moves to another frame, but leaves alone what code has set since.</summary>
    public void Change(Node node, Frame next)
    {
        // Each part is compared by itself: a node that code has moved keeps its position but still
        // gets new anchors.
        if (node.AnchorMin == AnchorMin)
            node.AnchorMin = next.AnchorMin;
        if (node.AnchorMax == AnchorMax)
            node.AnchorMax = next.AnchorMax;
        if (node.Pivot == Pivot)
            node.Pivot = next.Pivot;
        if (node.AnchoredPosition == Position)
            node.AnchoredPosition = next.Position;
        if (node.SizeDelta == SizeDelta)
            node.SizeDelta = next.SizeDelta;
    }
}
