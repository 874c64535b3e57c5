namespace Engine;

using SkiaSharp;

/// <summary>Finds out which corners of an arm's net belong to the forearm and the hand.</summary>
static class PuppetArms
{
    // Half the width of a thin sleeve: what lies so near to a bone surely belongs to it.
    const float Core = 26;

    /// <summary>
    /// Each corner joins the bone it is nearer to along the net. The straight way would not do: a raised forearm may lie right
    /// beside its own shoulder. The triangles of the upper arm come first, then those of the forearm, last those that join the two
    /// where they even touch. Gives where the second and the third kind begin.
    /// </summary>
    /// <param name="corners">Those from <paramref name="first"/> on are the arm's, and the triangles from <paramref name="firstIndex"/> on.</param>
    /// <param name="piece">Hand and bare forearm move as one with the bone.</param>
    public static (int FirstFore, int FirstJoin) Share(
        List<PuppetCorner> corners,
        int first,
        List<ushort> indices,
        int firstIndex,
        PuppetArm arm,
        PuppetPiece piece
    )
    {
        var fore = arm.Wrist - arm.Elbow;
        var length = MathF.Max(1, fore.Length);
        PuppetCorner Shared(PuppetCorner corner, float share)
        {
            var off = corner.Place - arm.Wrist;
            var beyond = (off.X * fore.X + off.Y * fore.Y) / length;
            var hand = arm.Pinned
                ? -share * PuppetSkin.Smooth((beyond + length) / length)
                : share * PuppetSkin.Smooth((beyond + 30) / 90);
            return corner with { Skin = corner.Skin with { Depth = share, Hang = hand } };
        }
        if (piece is PuppetPiece.Forearm or PuppetPiece.Hand)
        {
            // What a hand holds must not bend at the wrist.
            var holds = piece == PuppetPiece.Hand && arm.Tilt != null;
            for (var i = first; i < corners.Count; i++)
            {
                var corner = Shared(corners[i], 1);
                corners[i] = holds ? corner with { Skin = corner.Skin with { Hang = arm.Pinned ? -1 : 1 } } : corner;
            }
            return (firstIndex, indices.Count);
        }
        // Within one sleeve the shares change no faster than this.
        bool Joins(ushort[] triangle)
        {
            var ends = Array.ConvertAll(triangle, i => corners[i]);
            var around =
                SKPoint.Distance(ends[0].Place, ends[1].Place)
                + SKPoint.Distance(ends[1].Place, ends[2].Place)
                + SKPoint.Distance(ends[2].Place, ends[0].Place);
            return ends.Max(c => c.Skin.Depth) - ends.Min(c => c.Skin.Depth) > around / 100
                && SKPoint.Distance(ends[0].Place, arm.Elbow) > 130;
        }
        var joints = new List<ushort>();
        // Once they are out, the ways no longer lead across, which may show others.
        for (var found = 1; found > 0; )
        {
            float[] upper = Ways(corners, first, indices, firstIndex, arm.Shoulder, arm.Elbow),
                lower = Ways(corners, first, indices, firstIndex, arm.Elbow, arm.Wrist);
            for (var i = 0; i < upper.Length; i++)
                corners[first + i] = Shared(corners[first + i], PuppetSkin.Smooth((upper[i] - lower[i]) / 90 + .5f));
            var triangles = indices[firstIndex..].Chunk(3).ToLookup(Joins);
            found = triangles[true].Count();
            joints.AddRange(triangles[true].SelectMany(triangle => triangle));
            indices.RemoveRange(firstIndex, indices.Count - firstIndex);
            indices.AddRange(triangles[false].SelectMany(triangle => triangle));
        }
        bool IsFore(ushort[] triangle) => triangle.Average(i => corners[i].Skin.Depth) > .5f;
        var halves = indices[firstIndex..].Chunk(3).ToLookup(IsFore);
        indices.RemoveRange(firstIndex, indices.Count - firstIndex);
        indices.AddRange(halves[false].SelectMany(triangle => triangle));
        var firstFore = indices.Count;
        indices.AddRange(halves[true].SelectMany(triangle => triangle));
        var firstJoin = indices.Count;
        indices.AddRange(joints);
        return (firstFore, firstJoin);
    }

    /// <summary>Length of the way along the net from each corner to a bone.</summary>
    static float[] Ways(List<PuppetCorner> corners, int first, List<ushort> indices, int firstIndex, SKPoint from, SKPoint to)
    {
        var ways = new float[corners.Count - first];
        var nearest = 0;
        for (var i = 0; i < ways.Length; i++)
        {
            ways[i] = Distance(corners[first + i].Place, from, to);
            if (ways[i] < ways[nearest])
                nearest = i;
        }
        for (var i = 0; i < ways.Length; i++)
            if (ways[i] > Core && i != nearest)
                ways[i] = 10_000 + ways[i];
        for (var shorter = true; shorter; )
        {
            shorter = false;
            for (var t = firstIndex; t < indices.Count; t++)
            {
                int a = indices[t] - first,
                    b = indices[(t - firstIndex) % 3 == 2 ? t - 2 : t + 1] - first;
                var step = SKPoint.Distance(corners[first + a].Place, corners[first + b].Place);
                if (ways[a] > ways[b] + step + .01f)
                {
                    ways[a] = ways[b] + step;
                    shorter = true;
                }
                else if (ways[b] > ways[a] + step + .01f)
                {
                    ways[b] = ways[a] + step;
                    shorter = true;
                }
            }
        }
        return ways;
    }

    /// <summary>How far a point is from a bone.</summary>
    public static float Distance(SKPoint p, SKPoint from, SKPoint to)
    {
        var way = to - from;
        var t = Along(p, from, to);
        return SKPoint.Distance(p, new(from.X + way.X * t, from.Y + way.Y * t));
    }

    /// <summary>How far along a bone a point lies, 0 to 1.</summary>
    public static float Along(SKPoint p, SKPoint from, SKPoint to)
    {
        SKPoint way = to - from,
            off = p - from;
        return Math.Clamp((off.X * way.X + off.Y * way.Y) / Math.Max(1, way.LengthSquared), 0, 1);
    }

    /// <summary>1 if turning clockwise moves the end of this bone up and away from the body, else -1.</summary>
    public static float Outward(SKPoint from, SKPoint to, bool left)
    {
        float x = to.X - from.X,
            y = to.Y - from.Y;
        return -y * (left ? -1 : 1) - x * .7f > 0 ? 1 : -1;
    }
}
