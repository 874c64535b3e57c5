namespace KITRA.SceneContacts;

using System.Numerics;
using global::UI;
using VemraUtil;

/// <summary>A scrolling grid that has icons only for the cells in view, and reuses them.</summary>
public sealed class CollectionGrid : UIBase
{
    const float CellWidth = 152,
        CellHeight = 246,
        Top = 10;

    public required ScrollView scroll;
    public required Node iconTemplate;

    /// <summary>0: as many as fit.</summary>
    public int fixedColumns;
    readonly List<ListIcon> lent = [];
    ObjectPool<ListIcon>? pool;
    LazyScrollController? lazyScrollController;
    Action<ListIcon, int>? fill;
    int count;
    float builtWidth;
    bool isEntering;

    int Columns => fixedColumns > 0 ? fixedColumns : Math.Max(1, (int)(Node.Width / CellWidth));

    /// <summary>Keeps the scroll position. With <paramref name="isEntering"/> the icons in view rise in one after another.</summary>
    public void Show<TIcon>(int count, bool isEntering, Action<TIcon, int> fill)
        where TIcon : ListIcon
    {
        this.count = count;
        this.fill = (icon, index) => fill((TIcon)icon, index);
        this.isEntering = isEntering;
        Build();
        this.isEntering = false;
    }

    /// <summary>Scrolls no further than it takes to show an entry.</summary>
    public void ScrollTo(int index)
    {
        scroll.StopMovement();
        var above = index / Columns * CellHeight;
        var below = Top + above + CellHeight - Node.Height;
        SetOffset(Math.Min(above, Math.Max(below, scroll.Content!.AnchoredPosition.Y)));
        lazyScrollController?.OnScrollValueChanged(default);
    }

    protected override void OnFrame()
    {
        if (fill != null && Node.Width != builtWidth)
            Build();
    }

    protected override void OnDestroy()
    {
        lazyScrollController?.Dispose();
        base.OnDestroy();
    }

    void Build()
    {
        pool ??= new(iconTemplate);
        lazyScrollController ??= new(scroll, Top, CellHeight, bReuseItem: true);
        // In reverse, so that an unchanged entry gets its icon back and keeps its picture.
        foreach (var icon in lent.OrderByDescending(icon => icon.Index))
            pool.Return(icon);
        lent.Clear();

        builtWidth = Node.Width;
        SetSclollSize();
        lazyScrollController.SetItem([.. Enumerable.Range(0, count).Select(Cell)]);
        lazyScrollController.OnScrollValueChanged(default);
    }

    void SetSclollSize()
    {
        var content = scroll.Content!;
        content.SizeDelta = new(0, Top + Math.Max(1, (count + Columns - 1) / Columns) * CellHeight);
        SetOffset(content.AnchoredPosition.Y);
    }

    void SetOffset(float offset) =>
        scroll.Content!.AnchoredPosition = new(0, Math.Clamp(offset, 0, Math.Max(0, scroll.Content.Height - Node.Height)));

    LazyScrollItem Cell(int index) =>
        new()
        {
            pos = GetItemPos(index),
            size = new(CellWidth, CellHeight),
            onEnter = place => Lend(index, place),
            onExit = icon => TakeBack((ListIcon)icon!),
        };

    Vector3 GetItemPos(int index) => new((index % Columns + .5f) * builtWidth / Columns, -Top - index / Columns * CellHeight, 0);

    ListIcon Lend(int index, Vector3 place)
    {
        var icon = pool!.Get(scroll.Content)!;
        icon.Index = index;
        icon.Node.AnchoredPosition = new(place.X, place.Y);
        fill!(icon, index);
        icon.Appear(isEntering ? lent.Count : null);
        lent.Add(icon);
        return icon;
    }

    void TakeBack(ListIcon icon)
    {
        icon.ResetData();
        lent.Remove(icon);
        pool!.Return(icon);
    }
}
