namespace KITRA.Common;

using global::UI;
using VemraUtil;

/// <summary>A vertical list of equally high rows, of which only those in view exist.</summary>
public sealed class PooledList<T>(ScrollView scroll, T template, float spacing) : IDisposable
    where T : Component
{
    readonly LazyScrollController controller = new(scroll, 0, 0, true);
    readonly ObjectPool<T> pool = new(template.Node);

    float Step => template.Node.Height + spacing;

    /// <summary>Replaces the rows and scrolls so that one of them is as near the middle as it can be.</summary>
    /// <param name="fill">Sets all that differs between rows, also back: a row that leaves the view comes again as another one.</param>
    public void Show(int count, Action<T, int> fill, int centred = 0)
    {
        var content = scroll.Content!;
        var view = scroll.Viewport.Height;
        var height = Math.Max(view, count * Step - spacing);
        controller.SetItem([]);
        pool.Clear();
        scroll.StopMovement();
        content.Size = content.Size with { Y = height };
        content.AnchoredPosition = new(0, Math.Clamp((centred + .5f) * Step - view / 2, 0, height - view));
        controller.SetItem([.. Enumerable.Range(0, count).Select(index => ItemAt(index, fill))]);
        controller.OnScrollValueChanged(default);
        foreach (var (i, row) in pool.All.Index())
            ListEntrance.Show(row.Node, i);
    }

    public void Dispose() => controller.Dispose();

    LazyScrollItem ItemAt(int index, Action<T, int> fill) =>
        new()
        {
            pos = new(0, -index * Step, 0),
            size = new(0, Step),
            onEnter = place =>
            {
                var row = pool.Get(scroll.Content)!;
                row.Node.AnchoredPosition = new(0, place.Y);
                fill(row, index);
                return row;
            },
            onExit = row => pool.Return(row as T),
        };
}
