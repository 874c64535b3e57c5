namespace KITRA.Gacha;

using KITRA.Gacha.UI;
using GachaData = KITRA.Data.GachaDataManager.GachaData;

/// <summary>The column of boards: events first, then the standing ones, and last a folder of those that have come back.</summary>
public sealed class TabMenuViewController : TabGroup
{
    // Less than this much of a tab beyond the edge needs no arrow.
    const float Overhang = 24;

    public required ScrollView scrollView;
    public required GachaTab tabTemplate;
    public required GachaTabFolder tabFolderRevival;
    public required Node arrowTop,
        arrowBottom;

    /// <summary>Selects the wanted board, else the first.</summary>
    public void Init(GachaData[] gachaData, int gachaId)
    {
        Clear();
        var byRevival = gachaData
            .OrderBy(x => !x.MasterData!.Is(GachaType.Event))
            .ThenBy(x => x.MasterData!.sort_no)
            .ToLookup(x => x.Data!.IsRevival);
        foreach (var board in byRevival[false])
            AddTab(tabTemplate, scrollView.Content, board);
        tabFolderRevival.Init([.. byRevival[true]], tabTemplate, OpenRevivalTabEvent, SelectRevivalTabEvent);
        tabFolderRevival.Node.SetLast();

        if (tabFolderRevival.TryGetTabIndex(gachaId, out var inFolder) || tabList.Count == 0)
        {
            tabFolderRevival.SelectWaitOpen(Math.Max(0, inFolder), false);
            SetDefaultScroll(tabList.Count + inFolder, gachaData.Length);
            return;
        }
        var index = Math.Max(0, GetTabIndex(gachaId));
        Select(index, false);
        SetDefaultScroll(index, tabList.Count);
    }

    protected override void SelectTab(int tabIndex)
    {
        base.SelectTab(tabIndex);
        tabFolderRevival.AllOff();
    }

    void OpenRevivalTabEvent()
    {
        ResetScrollView(0);
        if (!tabFolderRevival.AnyToggleOn())
            tabFolderRevival.Select(0, true);
    }

    void SelectRevivalTabEvent() => AllOff();

    void SetDefaultScroll(int index, int count) => ResetScrollView(count < 2 ? 1 : 1 - Math.Max(0, index) / (count - 1f));

    /// <summary>1 is the top, 0 the bottom. Where an end is almost in view, it shows that end whole.</summary>
    void ResetScrollView(float position) =>
        scrollView.VerticalPosition =
            !IsMoreAbove(position) ? 1
            : !IsMoreBelow(position) ? 0
            : position;

    bool IsMoreAbove(float position) => IsMoreBelow(1 - position);

    bool IsMoreBelow(float position) => (scrollView.Content!.Height - scrollView.Viewport.Height) * position > Overhang;

    protected override void OnFrame() => ScrollCheck();

    void ScrollCheck()
    {
        arrowTop.Active = IsMoreAbove(scrollView.VerticalPosition);
        arrowBottom.Active = IsMoreBelow(scrollView.VerticalPosition);
    }
}
