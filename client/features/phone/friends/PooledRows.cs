namespace KITRA.Friend;

using global::UI;
using VemraUtil;

/// <summary>A list of rows of one height, of which only those in view exist.</summary>
public sealed class PooledRows<T>(ScrollView scroll, T template)
    where T : Component
{
    const float Spacing = 8;

    readonly ObjectPool<T> pool = new(template.Node);
    readonly LazyScrollController scroller = new(scroll, 0, template.Node.Height, true);
    readonly HashSet<T> shown = [];

    /// <summary>Replaces all rows; the list stays where it is scrolled to.</summary>
    public void Show<TData>(IReadOnlyList<TData> rows, Action<T, TData> fill)
    {
        if (!scroll.Content.Exists())
            return;
        foreach (var view in shown)
            pool.Return(view);
        shown.Clear();
        var step = template.Node.Height + Spacing;
        scroll.Content.Height = rows.Count * step;
        scroller.SetItem([
            .. rows.Select(
                (row, index) =>
                    new LazyScrollItem
                    {
                        pos = new(0, -index * step, 0),
                        size = template.Node.Size,
                        onEnter = place => Enter(index, place.Y, view => fill(view, row)),
                        onExit = view =>
                        {
                            if (view is T row && shown.Remove(row))
                                pool.Return(row);
                        },
                    }
            ),
        ]);
        scroll.VerticalPosition = Math.Clamp(scroll.VerticalPosition, 0, 1);
        scroller.OnScrollValueChanged(scroll.NormalizedPosition);
    }

    T? Enter(int index, float y, Action<T> fill)
    {
        if (pool.Get(scroll.Content) is not { } view)
            return null;
        shown.Add(view);
        view.Node.Name = $"{template.Node.Name}{index + 1}";
        view.Node.AnchoredPosition = new(0, y);
        fill(view);
        return view;
    }
}
