namespace KITRA.Gacha;

using Engine;
using KITRA.Gacha.UI;
using KITRA.Network;
using GachaData = KITRA.Data.GachaDataManager.GachaData;

/// <summary>The column of boards: events first, then the standing ones, and last a folder of those that have come back.</summary>
public sealed class TabMenuViewController : UIBase
{
    // Less than this much of a tab beyond the edge needs no arrow.
    const float Overhang = 24;

    public ScrollView scrollView = null!;
    public GachaTab tabTemplate = null!;
    public GachaTabFolder tabFolderRevival = null!;
    public Node? arrowTop,
        arrowBottom;

    readonly List<GachaTab> tabList = [];
    Action<int>? onChosen;

    /// <summary>Returns the board that is selected: the wanted one, else the first. onTabChosen hears of taps only.</summary>
    public GachaData? Init(GachaData[] gachaData, int gachaId, Action<int> onTabChosen)
    {
        onChosen = onTabChosen;
        tabList.ForEach(tab => tab.Node.Destroy());
        tabList.Clear();
        GachaData[] boards =
        [
            .. gachaData
                .OrderBy(x => x.Data!.IsRevival)
                .ThenBy(x => !x.MasterData!.Is(GachaType.Event))
                .ThenBy(x => x.MasterData!.sort_no),
        ];
        foreach (var board in boards)
        {
            var tab = Instantiate(tabTemplate, board.Data!.IsRevival ? tabFolderRevival.tabRoot : scrollView.Content)!;
            tab.Node.Active = true;
            tab.Init(board, Choose);
            tabList.Add(tab);
        }
        var index = Math.Max(0, Array.FindIndex(boards, board => board.GachaId == gachaId));
        var selected = boards.ElementAtOrDefault(index);
        GachaData[] revivals = [.. boards.Where(board => board.Data!.IsRevival)];
        tabFolderRevival.Init(revivals, selected?.Data!.IsRevival == true, () => OpenRevivalTabEvent(revivals));
        tabFolderRevival.Node.SetLast();
        Select(selected?.GachaId ?? -1);
        scrollView.VerticalPosition = boards.Length < 2 ? 1 : 1 - index / (boards.Length - 1f);
        return selected;
    }

    void OpenRevivalTabEvent(GachaData[] revivals)
    {
        scrollView.VerticalPosition = 0;
        if (!tabList.Exists(tab => tab.IsOn && tab.Node.Parent == tabFolderRevival.tabRoot))
            Choose(revivals[0].GachaId);
    }

    void Choose(int gachaId)
    {
        Select(gachaId);
        onChosen?.Invoke(gachaId);
    }

    void Select(int gachaId) => tabList.ForEach(tab => tab.SetOn(tab.GachaId == gachaId));

    protected override void OnFrame()
    {
        var hidden = scrollView.Content!.Height - scrollView.Viewport.Height;
        SetActive(arrowTop, hidden > 0 && hidden * (1 - scrollView.VerticalPosition) > Overhang);
        SetActive(arrowBottom, hidden > 0 && hidden * scrollView.VerticalPosition > Overhang);
    }
}
