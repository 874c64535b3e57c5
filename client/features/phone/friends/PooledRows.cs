namespace KITRA.Friend;

using global::UI;
using KITRA.Network.Response;
using VemraUtil;

/// <summary>A list of players in rows of one height, of which only those in view exist.</summary>
public sealed class PooledRows<T>(ScrollView scroll, T template)
    where T : Component
{
    const float Spacing = 8,
        GapClosingSeconds = .24f;

    readonly ObjectPool<T> pool = new(template.Node);
    readonly LazyScrollController scroller = new(scroll, 0, template.Node.Height, true);
    readonly HashSet<T> shown = [];

    /// <summary>Who stands where, and where those stood who move now.</summary>
    List<int> players = [],
        former = [];

    float Step => template.Node.Height + Spacing;

    /// <summary>Replaces all rows; the list stays where it is scrolled to. When only some have left it, the others close the gap.</summary>
    public void Show(IReadOnlyList<Friend.List> rows, Action<T, Friend.List> fill)
    {
        if (!scroll.Content.Exists())
            return;
        foreach (var view in shown)
            pool.Return(view);
        shown.Clear();
        var before = players;
        players = [.. rows.Select(row => row.id)];
        former = players.TrueForAll(before.Contains) ? before : [];
        scroll.Content.Height = rows.Count * Step;
        scroller.SetItem([
            .. rows.Select(
                (row, index) =>
                    new LazyScrollItem
                    {
                        pos = new(0, -index * Step, 0),
                        size = template.Node.Size,
                        onEnter = _ => Enter(index, view => fill(view, row)),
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
        former = [];
    }

    T? Enter(int index, Action<T> fill)
    {
        if (pool.Get(scroll.Content) is not { } view)
            return null;
        shown.Add(view);
        view.Node.Name = $"{template.Node.Name}{index + 1}";
        var from = former.IndexOf(players[index]) is >= 0 and var place ? place : index;
        view.Node.AnchoredPosition = new(0, -from * Step);
        Tween.Move(view.Node, new(0, -index * Step), from == index ? 0 : GapClosingSeconds, Curve.Names["out"]);
        fill(view);
        return view;
    }
}
