namespace Engine;

using SkiaSharp;

/// <summary>Finds out which corners of an arm's net belong to the forearm and the hand.</summary>
static class PuppetArms
{
    // Half the width of a thin sleeve: what lies so near to a bone surely belongs to it.
    const float Core = 26;

    /// <summary>
    /// Each corner joins the bone it is nearer to along the net. The straight way would not do: a raised hand may hold
    /// something right before its own shoulder. Gives false if hand and shoulder even touch: such an elbow cannot bend.
    /// </summary>
    public static bool Share(PuppetMesh mesh, in PuppetMesh.Range part, in PuppetArm arm)
    {
        float[] upper = Ways(mesh, part, arm.Shoulder, arm.Elbow),
            lower = Ways(mesh, part, arm.Elbow, arm.Wrist);
        SKPoint fore = arm.Wrist - arm.Elbow;
        float length = MathF.Max(1, fore.Length);
        for (int i = part.FirstVertex; i < part.EndVertex; i++)
        {
            var p = mesh.Rest[i];
            float beyond = ((p.X - arm.Wrist.X) * fore.X + (p.Y - arm.Wrist.Y) * fore.Y) / length;
            // No sleeve is wider than this, but a hand reaches far with what it holds.
            float outside = Math.Max(0, Distance(p, arm.Shoulder, arm.Elbow) - 60) * 4;
            float share = PuppetSkin.Smooth((upper[i - part.FirstVertex] + outside - lower[i - part.FirstVertex]) / 90 + .5f);
            float hand = arm.Pinned
                ? -share * PuppetSkin.Smooth((beyond + length) / length)
                : share * PuppetSkin.Smooth((beyond + 30) / 90);
            mesh.Skin[i] = mesh.Skin[i] with { Depth = share, Hang = hand };
        }
        for (int t = part.FirstIndex; t < part.EndIndex; t += 3)
        {
            int a = mesh.Indices[t],
                b = mesh.Indices[t + 1],
                c = mesh.Indices[t + 2];
            float low = Math.Min(mesh.Skin[a].Depth, Math.Min(mesh.Skin[b].Depth, mesh.Skin[c].Depth));
            float high = Math.Max(mesh.Skin[a].Depth, Math.Max(mesh.Skin[b].Depth, mesh.Skin[c].Depth));
            if (high - low > .5f && SKPoint.Distance(mesh.Rest[a], arm.Elbow) > 130)
                return false;
        }
        return true;
    }

    /// <summary>Length of the way along the net from each corner to a bone.</summary>
    static float[] Ways(PuppetMesh mesh, PuppetMesh.Range part, SKPoint from, SKPoint to)
    {
        var rest = mesh.Rest.AsSpan(part.FirstVertex, part.EndVertex - part.FirstVertex);
        var ways = new float[rest.Length];
        int nearest = 0;
        for (int i = 0; i < ways.Length; i++)
        {
            ways[i] = Distance(rest[i], from, to);
            if (ways[i] < ways[nearest])
                nearest = i;
        }
        for (int i = 0; i < ways.Length; i++)
            if (ways[i] > Core && i != nearest)
                ways[i] = 10_000 + ways[i];
        for (bool shorter = true; shorter; )
        {
            shorter = false;
            for (int t = part.FirstIndex; t < part.EndIndex; t++)
            {
                int a = mesh.Indices[t] - part.FirstVertex,
                    b = mesh.Indices[t % 3 == 2 ? t - 2 : t + 1] - part.FirstVertex;
                float step = SKPoint.Distance(rest[a], rest[b]);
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

    static float Distance(SKPoint p, SKPoint from, SKPoint to)
    {
        SKPoint way = to - from,
            off = p - from;
        float t = Math.Clamp((off.X * way.X + off.Y * way.Y) / Math.Max(1, way.LengthSquared), 0, 1);
        return SKPoint.Distance(p, new(from.X + way.X * t, from.Y + way.Y * t));
    }

    /// <summary>1 if turning clockwise moves the end of this bone up and away from the body, else -1.</summary>
    public static float Outward(SKPoint from, SKPoint to, bool left)
    {
        float x = to.X - from.X,
            y = to.Y - from.Y;
        return -y * (left ? -1 : 1) - x * .7f > 0 ? 1 : -1;
    }
}
