namespace KITRA.Option.Modal;

using DialogButton = KITRA.Modal.Button;

/// <summary>Lets the player pick the characters whose icons are listed.</summary>
public sealed class ModalIconChangeFilter : InformationModal
{
    const string Template = "Option/Modal_IconFilter";

    /// <summary>In the order of the bars: "All", then each flag.</summary>
    static readonly IconFilterType[] types =
    [
        IconFilterType.All,
        .. Enum.GetValues<IconFilterType>().Where(type => type != IconFilterType.All),
    ];

    public required Node barTemplate;
    public required DialogButton buttonReset,
        buttonOk;
    readonly List<FilterBar> filters = [];
    IconFilterType chosen;

    public Action<IconFilterType>? OnFilterChange { get; set; }

    /// <summary>The bar of a single filter; -1 for a combination.</summary>
    public static int GetIconIndex(IconFilterType type) => Array.IndexOf(types, type);

    public static void Open(IconFilterType type, Action<IconFilterType> onFilterChange)
    {
        if (Templates.Load<ModalIconChangeFilter>(Template) is not { } dialog)
            return;
        dialog.OnFilterChange = onFilterChange;
        dialog.SetToggles(type);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var (index, type) in types.Index().OrderBy(bar => bar.Item == IconFilterType.Other))
            if (type < IconFilterType.Chara8 || CharacterManager.GetById(index - 1) != null)
                AddBar(index, type);
        buttonReset.SetButtonListener(OnReset, false);
        buttonOk.SetButtonListener(OnOk, true);
    }

    void AddBar(int index, IconFilterType type)
    {
        var bar = Instantiate(barTemplate, barTemplate.Parent)!.Get<FilterBar>()!;
        bar.Node.Name = $"Filter{type}";
        bar.Node.Active = true;
        bar.FilterType = type;
        bar.OnChangeToggle = OnChangeToggle;
        bar.textFilter.Value = LocalizeManager.Get($"OPTION_FILTER_TYPE{index}");
        filters.Add(bar);
    }

    void SetToggles(IconFilterType type)
    {
        chosen = type;
        var isAll = type == IconFilterType.All;
        foreach (var bar in filters.Skip(1))
            bar.IsOn = !isAll && type.HasFlag(bar.FilterType);
        SetAll(isAll);
    }

    void SetAll(bool isOn)
    {
        filters[0].IsOn = isOn;
        filters[0].IsInteractable = !isOn;
    }

    void OnChangeToggle(IconFilterType type, bool flag)
    {
        SePlayer.PlaySE(SeId.Select, false);
        var flags = filters.Skip(1).Where(bar => bar.IsOn).Aggregate(default(IconFilterType), (sum, bar) => sum | bar.FilterType);
        if (type == IconFilterType.All || flags == 0)
        {
            OnReset();
            return;
        }
        chosen = flags;
        SetAll(false);
    }

    void OnReset() => SetToggles(IconFilterType.All);

    void OnOk()
    {
        OnFilterChange?.Invoke(chosen);
        closeAction();
    }
}
