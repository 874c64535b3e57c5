namespace Pack;

/// <summary>Places rectangles one by one where they end highest, over the outline of those already there.</summary>
sealed class Skyline(int width, int height, int gap)
{
    readonly List<(int X, int Y, int Width)> line = [(0, 0, width + gap)];

    public int UsedWidth { get; private set; }
    public int UsedHeight { get; private set; }

    /// <summary>The top left corner, or null if there is no room left.</summary>
    public (int X, int Y)? Place(int w, int h)
    {
        int best = -1,
            bestBottom = int.MaxValue,
            bestY = 0;
        for (var i = 0; i < line.Count; i++)
        {
            if (line[i].X + w > width)
                break;
            var y = Top(i, w + gap);
            if (y + h > height || y + h >= bestBottom)
                continue;
            best = i;
            bestBottom = y + h;
            bestY = y;
        }
        if (best < 0)
            return null;
        var x = line[best].X;
        Raise(best, x, w + gap, bestY + h + gap);
        UsedWidth = Math.Max(UsedWidth, x + w);
        UsedHeight = Math.Max(UsedHeight, bestY + h);
        return (x, bestY);
    }

    int Top(int i, int w)
    {
        var y = 0;
        for (; i < line.Count && w > 0; i++)
        {
            y = Math.Max(y, line[i].Y);
            w -= line[i].Width;
        }
        return y;
    }

    void Raise(int i, int x, int w, int y)
    {
        line.Insert(i, (x, y, w));
        var end = x + w;
        for (var next = i + 1; next < line.Count; )
        {
            var (nx, ny, nw) = line[next];
            if (nx >= end)
                break;
            var left = nx + nw - end;
            if (left > 0)
            {
                line[next] = (end, ny, left);
                break;
            }
            line.RemoveAt(next);
        }
    }
}
