namespace Engine;

using SkiaSharp;

sealed partial class DrawList
{
    /// <summary>Processor time that each graphic of this frame takes, in milliseconds, all cores together.</summary>
    public List<(string Name, double Milliseconds)> Costs(SKSurface surface, Action finish)
    {
        const int Times = 40;
        var costs = new List<(string Name, double Time)>();
        var target = DrawTarget.Of(surface.Canvas);
        for (var i = 0; i < count; i++)
        {
            finish();
            var start = Environment.CpuUsage.TotalTime;
            for (var n = 0; n < Times; n++)
            {
                Play(target, new() { Start = i, End = i + 1 });
                // Else drivers leave out what the next time covers.
                finish();
            }
            var node = commands[i].Graphic.Node;
            costs.Add(($"{node.Parent?.Name}/{node.Name}", (Environment.CpuUsage.TotalTime - start).TotalMilliseconds / Times));
        }
        // Waiting for each alone costs the same for all.
        var least = costs.Count == 0 ? 0 : costs.Min(cost => cost.Time);
        return costs.ConvertAll(cost => (cost.Name, cost.Time - least));
    }
}
