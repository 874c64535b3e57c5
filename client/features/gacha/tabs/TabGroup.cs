namespace KITRA.Gacha.UI;

using GachaData = KITRA.Data.GachaDataManager.GachaData;

/// <summary>What the menu and its folder share: a column of tabs of which at most one is on.</summary>
public abstract class TabGroup : UIBase
{
    protected readonly List<GachaTab> tabList = [];

    /// <summary>-1 if no tab shows that board.</summary>
    public int GetTabIndex(int gachaId) => tabList.FindIndex(tab => tab.GachaId == gachaId);

    public bool AnyToggleOn() => tabList.Exists(tab => tab.IsOn);

    public void Select(int index, bool isPageAnimation) =>
        tabList.ElementAtOrDefault(index)?.OnValueChange(true, isPageAnimation);

    public void AllOff() => tabList.ForEach(tab => tab.OnValueChange(false));

    protected void AddTab(GachaTab template, Node? parent, GachaData data)
    {
        var tab = Instantiate(template, parent)!;
        tab.Init(data, tabList.Count);
        tab.SelectTabEvent = SelectTab;
        tabList.Add(tab);
    }

    protected virtual void SelectTab(int tabIndex)
    {
        foreach (var tab in tabList.Where(tab => tab.TabIndex != tabIndex))
            tab.OnValueChange(false);
    }

    protected void Clear()
    {
        tabList.ForEach(tab => tab.Node.Destroy());
        tabList.Clear();
    }
}
