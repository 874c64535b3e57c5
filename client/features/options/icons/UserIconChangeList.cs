namespace KITRA.Option.User;

using KITRA.Common;
using KITRA.Network.Response;
using KITRA.Option.Modal;
using DialogButton = KITRA.Modal.Button;

/// <summary>The player's icons, newest first, with a filter by character.</summary>
public sealed class UserIconChangeList : CollectionGrid
{
    public required DialogButton buttonSortFilter;

    /// <summary>Also lists the icons that the player can still get.</summary>
    public bool listsMissing;
    IconFilterType currentFilterType = IconFilterType.All;

    public void Init()
    {
        currentFilterType = IconFilterType.All;
        SetSortButtonText();
    }

    protected override IEnumerable<Icon.List> Entries()
    {
        IEnumerable<Icon.List> icons = (ResponseCache.UserGetIconList?.icon?.list ?? [])
            .Where(icon => icon.is_get != 0)
            .OrderByDescending(icon => icon.GetDatetime);
        if (listsMissing)
            icons = icons.Concat(Missing().OrderByDescending(icon => icon.sort_no));
        return icons.Where(icon => !IsIgnore(icon.id));
    }

    /// <summary>Those that the player can still get.</summary>
    public static IEnumerable<Icon.List> Missing() =>
        ResponseCache.UserGetIconList is { icon.list: { } all } answer
            ? all.Where(icon => icon.is_get == 0 && (icon.is_set != 0 || answer.target_access?.Exist(icon.id) != false))
            : [];

    protected override void CancelDownload(int collectionId) => UserIconLoader.Cancel(collectionId);

    bool IsIgnore(int collectionId) =>
        !currentFilterType.Lists(ResponseCache.MetaGetData?.GetMasterIcon(collectionId)?.character_id);

    void SetSortButtonText()
    {
        var index = ModalIconChangeFilter.GetIconIndex(currentFilterType);
        var label = LocalizeManager.Get(index < 0 ? "OPTION_FILTER_PLURAL" : $"OPTION_FILTER_TYPE{index}");
        buttonSortFilter.Init(label, OnFilter, false);
    }

    void OnFilter() => ModalIconChangeFilter.Open(currentFilterType, filter =>
        {
            currentFilterType = filter;
            SetSortButtonText();
            AddItems();
        });
}
