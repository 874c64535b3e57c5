namespace KITRA.Option.User;

using global::System.Collections;
using global::System.Numerics;
using KITRA.Common;
using KITRA.Network.Api;
using KITRA.Network.Response;
using UI;
using VemraUtil;

/// <summary>A scrolling grid of icons or frames of which one is chosen. It reports the NEW marks the player has seen.</summary>
public abstract class CollectionGrid : UIBase
{
    const int Columns = 5;
    const float Spacing = 16,
        Margin = 14,
        PreloadBelow = 100;
    const double ReportDelaySeconds = 1;

    public required Node itemTemplate;
    public required ScrollView scrollRect;
    public required Text textNone;

    readonly List<CollectionItem> items = [];
    readonly List<int> removeNews = [];
    double selectTime;
    LazyScrollController lazyScrollController = null!;
    ObjectPool<CollectionItem> pool = null!;

    public int CurrentCollectionId { get; set; }
    public Action<int>? OnChange { get; set; }

    /// <summary>Called instead of choosing when the player does not own the tapped entry.</summary>
    public Action<int>? OnTapMissing { get; set; }

    Vector2 CellStep => itemTemplate.Size + new Vector2(Spacing);

    /// <summary>The entries in the order in which they are shown.</summary>
    protected abstract IEnumerable<Icon.List> Entries();

    protected abstract void CancelDownload(int collectionId);

    protected override void OnCreate()
    {
        lazyScrollController = new(scrollRect, 0, PreloadBelow, true);
        pool = new(itemTemplate);
    }

    protected override void OnEnable()
    {
        RemoveAll();
        StartRoutine(InitItems());
    }

    protected override void OnFrame()
    {
        if (removeNews.Count > 0 && Clock.UnscaledTime - selectTime > ReportDelaySeconds)
            SelectCollection();
    }

    protected override void OnDisable() => SelectCollection();

    protected override void OnDestroy()
    {
        lazyScrollController?.Dispose();
        base.OnDestroy();
    }

    // The viewport has its size only after the first layout.
    IEnumerator InitItems()
    {
        yield return null;
        AddItems();
    }

    void RemoveAll()
    {
        lazyScrollController.SetItem([]);
        items.ForEach(pool.Return);
        items.Clear();
    }

    public void AddItems()
    {
        RemoveAll();
        List<LazyScrollItem?> cells =
        [
            .. Entries()
                .Select(
                    (data, index) =>
                        new LazyScrollItem
                        {
                            pos = GetPos(index),
                            size = CellStep,
                            onEnter = position => AddItem(data, position),
                            onExit = RemoveItem,
                        }
                ),
        ];
        var rows = (cells.Count + Columns - 1) / Columns;
        var content = scrollRect.Content!;
        content.Size = content.Size with { Y = rows * CellStep.Y - Spacing + 2 * Margin };
        scrollRect.StopMovement();
        scrollRect.VerticalPosition = 1;
        lazyScrollController.SetItem(cells);
        lazyScrollController.OnScrollValueChanged(default);
        textNone.Node.Active = cells.Count == 0;
        foreach (var (index, item) in items.Index())
            ListEntrance.Show(item.Node, index / Columns);
    }

    Vector3 GetPos(int index) => new(Margin + CellStep.X * (index % Columns), -Margin - CellStep.Y * (index / Columns), 0);

    CollectionItem? AddItem(Icon.List data, Vector3 position)
    {
        if (data.is_set != 0)
            ConsumeNew(data);
        if (pool.Get(scrollRect.Content) is not { } item)
            return null;
        item.Init(data, CurrentCollectionId);
        item.Node.AnchoredPosition = new(position.X, position.Y);
        item.OnChange = tapped => Choose(item, tapped);
        items.Add(item);
        return item;
    }

    void RemoveItem(Component? cell)
    {
        if (cell is not CollectionItem item)
            return;
        // The preview waits for the same package as the chosen cell.
        if (item.CollectionId != CurrentCollectionId)
            CancelDownload(item.CollectionId);
        items.Remove(item);
        pool.Return(item);
    }

    void Choose(CollectionItem item, Icon.List data)
    {
        SePlayer.PlaySE(SeId.Select, false);
        if (data.is_get == 0)
            OnTapMissing?.Invoke(data.id);
        else
        {
            CurrentCollectionId = data.id;
            OnChange?.Invoke(data.id);
            ConsumeNew(data);
            item.SetNew(false);
        }
        foreach (var other in items)
            other.Set(other.CollectionId == CurrentCollectionId);
    }

    void ConsumeNew(Icon.List data)
    {
        if (data.is_new == 0)
            return;
        data.is_new = 0;
        removeNews.Add(data.id);
        selectTime = Clock.UnscaledTime;
    }

    /// <summary>Reports the seen NEW marks in one call, without waiting for it.</summary>
    public void SelectCollection()
    {
        if (removeNews.Count == 0)
            return;
        new CharacterSelectCollection
        {
            post_data =
            {
                collection = [.. removeNews.Select(id => new CharacterSelectCollectionRequest.Collection { id = id })],
            },
        }.Send(QueueType.Less);
        removeNews.Clear();
    }
}
