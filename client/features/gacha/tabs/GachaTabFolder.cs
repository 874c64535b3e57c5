namespace KITRA.Gacha.UI;

using KITRA.Common;
using VemraUtil.Animation;
using GachaData = KITRA.Data.GachaDataManager.GachaData;

/// <summary>The folder of boards that have come back; its tabs hang below it while it is open.</summary>
public sealed class GachaTabFolder : TabGroup
{
    public required KITRA.Modal.Button buttonFolder;
    public required AnimationInOut anmInOut;
    public required Node tabRoot,
        chevron;
    public required Node freeBadge;
    public List<RawPicture> iconList = [];

    Action? onOpen,
        onSelect;

    public bool IsOpen { get; private set; }

    /// <summary>onOpen hears of taps that open it, onSelect of each of its tabs that goes on.</summary>
    public void Init(GachaData[] gachaData, GachaTab tabTemplate, Action onOpen, Action onSelect)
    {
        this.onOpen = onOpen;
        this.onSelect = onSelect;
        Clear();
        Close(true);
        Node.Active = gachaData.Length > 0;
        foreach (var board in gachaData)
            AddTab(tabTemplate, tabRoot, board);
        SetFreeBadge(gachaData.Any(board => board.Data!.IsFreeContains()));
        foreach (var (i, icon) in iconList.Index())
        {
            SetActive(icon, false);
            if (gachaData.ElementAtOrDefault(i)?.MasterData is { event_id: > 0 } master)
                PictureRequest.Load(master.FacePath, icon);
        }
    }

    public bool TryGetTabIndex(int gachaId, out int index)
    {
        index = GetTabIndex(gachaId);
        return index >= 0;
    }

    /// <summary>Opens the folder, then selects a tab; without the page's animation both happen at once.</summary>
    public void SelectWaitOpen(int index, bool isPageAnimation) => Open(!isPageAnimation, () => Select(index, isPageAnimation));

    protected override void SelectTab(int tabIndex)
    {
        base.SelectTab(tabIndex);
        onSelect?.Invoke();
    }

    void SetFreeBadge(bool isContainFree) => freeBadge.Active = isContainFree;

    void OnClick_Open()
    {
        Open(false, null);
        onOpen?.Invoke();
    }

    void OnClick_Close() => Close(false);

    void Open(bool isImmediate, Action? onOpened)
    {
        SetOpen(true);
        tabRoot.Active = true;
        anmInOut.In(onOpened, isImmediate);
    }

    void Close(bool isImmediate)
    {
        SetOpen(false);
        anmInOut.Out(() => tabRoot.Active = IsOpen, isImmediate);
    }

    void SetOpen(bool isOpen)
    {
        IsOpen = isOpen;
        buttonFolder.SetButtonListener(isOpen ? OnClick_Close : OnClick_Open);
        Tween.Turn(chevron, isOpen ? 90 : -90, .2f);
    }
}
