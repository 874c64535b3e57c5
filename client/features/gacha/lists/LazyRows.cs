/*
 * Lays out rows by arithmetic and creates them only as they scroll into view. SetWarning comes
 * first, as it sets where the rows begin; Add then notes the place of each row and how to fill it,
 * and Show hands the notes to the scroll controller. Rows that leave go back to the pool of their
 * template and are filled anew when taken out again.
 */
namespace KITRA.Gacha;

using global::UI;
using KITRA.Common;
using VemraUtil;

/// <summary>A scrolling list of rows of several kinds, of which only those in view exist. Rows hang by their top.</summary>
public sealed class LazyRows : UIBase
{
    const float Spacing = 8,
        Margin = 80;

    public required ScrollView scrollRect;

    /// <summary>Words above the rows.</summary>
    public required Text warningText;

    /// <summary>
    /// One pool for each template. They are kept as object because each has its own row type; Add
    /// casts back, so a template must always be added with the same T.
    /// </summary>
    readonly Dictionary<Component, object> pools = [];
    readonly List<LazyScrollItem?> items = [];
    LazyScrollController? lazyScrollController;
    /// <summary>
    /// Where the next row's top goes, measured down from the top; after the last Add it is the
    /// height of the whole content.
    /// </summary>
    float height;

    public void SetWarning(string text)
    {
        warningText.Node.Active = true;
        warningText.Value = text;
        // Overwrites the height, so calling this after Add would put later rows over earlier ones.
        // A text 40 high makes the rows start at 56.
        height = warningText.Node.Height + 2 * Spacing;
    }

    public void Add<T>(T template, Action<T> fill)
        where T : Component
    {
        pools.TryAdd(template, new ObjectPool<T>(template.Node));
        var pool = (ObjectPool<T>)pools[template];
        items.Add(
            new LazyScrollItem
            {
                pos = new(0, -height, 0),
                size = template.Node.Size,
                onEnter = place =>
                {
                    var row = pool.Get(scrollRect.Content)!;
                    row.Node.AnchoredPosition = new(place.X, place.Y);
                    fill(row);
                    return row;
                },
                onExit = row => pool.Return((T?)row),
            }
        );
        height += template.Node.Height + Spacing;
    }

    /// <summary>Call it once, after the last row was added.</summary>
    public void Show()
    {
        scrollRect.Content!.Height = height;
        scrollRect.VerticalPosition = 1;
        lazyScrollController = new(scrollRect, Margin, Margin, true);
        lazyScrollController.SetItem(items);
        // Called by hand so that the first rows in view exist before the loop below animates them.
        lazyScrollController.OnScrollValueChanged(default);
        foreach (var (index, row) in scrollRect.Content.Children.Where(row => row.Active).Index())
            ListEntrance.Show(row, index);
    }

    protected override void OnDestroy()
    {
        // Still null if the dialog goes away before Show.
        lazyScrollController?.Dispose();
        base.OnDestroy();
    }
}
