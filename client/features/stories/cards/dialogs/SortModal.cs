namespace KITRA.SceneCardStory.Modal;

using KITRA.Modal;

/// <summary>Chooses the order and the filter of all lists in the app.</summary>
public sealed class SortModal : ReusableModal
{
    [Runtime]
    public Action? OnChange;

    /// <summary>In the order of <see cref="CardOrder.FilterType"/> and <see cref="CardOrder.SortType"/>.</summary>
    public required KITRA.Common.Tab.TabViewController filters,
        sorts;
    public required KITRA.Modal.Button buttonOk;

    CardOrder.FilterType filterType;
    CardOrder.SortType sortType;

    public override IEnumerator Open()
    {
        Node.Active = true;
        filterType = CardOrder.CurrentFilterType;
        sortType = CardOrder.CurrentSortType;
        filters.OnSelect = index => filterType = (CardOrder.FilterType)index;
        sorts.OnSelect = index => sortType = (CardOrder.SortType)index;
        filters.SetSelect((int)filterType, true);
        sorts.SetSelect((int)sortType, true);
        buttonOk.SetButtonListener(Apply);
        return Run();
    }

    void Apply()
    {
        closeAction();
        if (filterType == CardOrder.CurrentFilterType && sortType == CardOrder.CurrentSortType)
            return;
        CardOrder.CurrentFilterType = filterType;
        CardOrder.CurrentSortType = sortType;
        OnChange?.Invoke();
    }
}
