namespace KITRA.SceneZuderIrir;

using global::UI;
using KITRA.Modal;

/// <summary>A small window with a few lines, one of them ticked; choosing one closes it.</summary>
public sealed class ChoiceWindow : ReusableModal
{
    public required Text textTitle;
    public required ToggleFilter toggleFilterPrefab;

    readonly List<ToggleFilter> items = [];

    /// <summary>Ends when the window has closed. Run it on the screen, not on the window.</summary>
    public IEnumerator Open(string title, IEnumerable<(string Text, bool IsOn)> lines, Action<int> onSelect)
    {
        textTitle.Value = title;
        RemoveAllItems();
        foreach (var (index, line) in lines.Index())
        {
            var item = Instantiate(toggleFilterPrefab, toggleFilterPrefab.Node.Parent)!;
            item.Node.Name = $"Choice{index}";
            item.Node.Active = true;
            item.Init(line.Text, line.IsOn, () => Select(index, onSelect));
            items.Add(item);
        }
        return Run();
    }

    void Select(int chosen, Action<int> onSelect)
    {
        if (IsFinished)
            return;
        foreach (var (index, item) in items.Index())
            item.IsOn = index == chosen;
        closeAction();
        onSelect(chosen);
    }

    void RemoveAllItems()
    {
        items.ForEach(item => item.Node.Destroy());
        items.Clear();
    }
}

/// <summary>A line of a <see cref="ChoiceWindow"/>.</summary>
public sealed class ToggleFilter : TextButton
{
    public required Node goOn;

    public bool IsOn
    {
        set => goOn.Active = value;
    }

    public void Init(string title, bool bOn, Action onSelect)
    {
        Init(title, onSelect);
        IsOn = bOn;
    }
}
