namespace KITRA.SceneHome.UI;

using KITRA.SceneHome.UI.MenuIcon;

/// <summary>The phone's icons: the fixed dock and the paged grid, built from the saved layout.</summary>
public sealed partial class AppMenuManager : UIBase
{
    public enum AppCreatePosType
    {
        Left,
        Right,
        Invalid,
    }

    /// <summary>Seconds between two icons that pop up.</summary>
    const float PopInterval = .04f;

    static AppMenuManager? instance;

    /// <summary>The dock.</summary>
    public required AppGridUI gridLeftUI;

    /// <summary>Template of a page.</summary>
    public required AppGridUI gridRightUI;
    public required AppUninstallZone uninstallZone;
    public required AppScrollRect appScroll;

    readonly List<AppGridUI> gridRightObjs = [];
    MenuIconBase? uninstalledIconInfo;
    List<EventIconManager.EventIconData> eventIcons = [];
    bool isEnableLongPressIcon = true;

    /// <summary>The app that was launched last from the grid.</summary>
    public static HomeIcon ExeAppType { get; set; }

    /// <summary>Those from which the grid was built.</summary>
    public static List<EventIconManager.EventIconData> EventIcons => instance?.eventIcons ?? [];

    public static int CurrentPageIndex => instance?.appScroll.CurrentPageIndex ?? 0;
    public static bool IsPageMoveFinished => instance?.appScroll.IsPageMoveFinished ?? false;
    public static AppUninstallZone? UninstallZone => instance?.uninstallZone;

    public static bool IsEnableLongPressIcon
    {
        set
        {
            instance?.isEnableLongPressIcon = value;
            foreach (var grid in Grids)
                grid.SetEnableLongPress(value);
        }
    }

    public static bool IsEnablePressIcon
    {
        set => IsEnableAppButton = value;
    }

    public static bool IsEnableAppButton
    {
        set
        {
            foreach (var grid in Grids)
                grid.SetEnableButton(value);
        }
    }

    public static bool EnableUnInstallZone
    {
        set => UninstallZone?.SetShown(value);
    }

    /// <summary>The dock, then the pages.</summary>
    static IEnumerable<AppGridUI> Grids => instance?.gridLeftUI is { } dock ? instance.gridRightObjs.Prepend(dock) : [];

    static HomeAppLayoutManager Layout => SaveData.Instance.layoutMng;

    protected override void OnCreate() => instance ??= this;

    protected override void OnDestroy()
    {
        if (instance == this)
            instance = null;
        base.OnDestroy();
    }

    public static IEnumerator CreateAppMenus()
    {
        if (instance != null)
            yield return instance.Build();
    }

    IEnumerator Build()
    {
        gridLeftUI.Clear();
        foreach (var page in gridRightObjs)
            page.Node.Destroy();
        gridRightObjs.Clear();
        if (ResponseCache.MetaGetData?.master_home_icon is not { list: not null } master)
            yield break;

        var icons = GetActiveEventIcons(false);
        eventIcons = [.. icons];
        var revivalGachas = PopRevivalGachas(icons);
        var revivalEvents = PopRevivalEvents(icons);
        Layout.RepairIcons();
        Layout.CheckVersion();
        Layout.ResetEventIfChangeSortNo(icons);
        Layout.RemoveDefaultIcon(master);
        Layout.RemoveEndedRivivalGacha(revivalGachas);
        Layout.AddIcons(master);
        Layout.RemoveWeekQuest();
        Layout.FixIcons(icons, revivalGachas);
        SaveData.Instance.SaveSoon();

        gridLeftUI.Init(AppCreatePosType.Left, 0, Layout.LayoutLefts, null);
        for (var pageNo = 1; pageNo <= Layout.MaxRightPageNo(); pageNo++)
        {
            if (Instantiate(gridRightUI, gridRightUI.Node.Parent) is not { } page)
                break;
            page.Node.Name = pageNo == 1 ? "Grid_U" : $"Grid_U_{pageNo}";
            SetActive(page, true);
            page.Init(AppCreatePosType.Right, pageNo, Layout.GetPageData(pageNo), revivalEvents);
            gridRightObjs.Add(page);
        }
        IsEnableLongPressIcon = isEnableLongPressIcon;
        if (appScroll.Exists())
            yield return appScroll.Init(gridRightObjs);
    }

    public static void UpdateView(HomeIcon homeIcon)
    {
        foreach (var grid in Grids)
            grid.UpdateView(homeIcon);
    }

    public static void ResetBadge()
    {
        foreach (var grid in Grids)
            grid.ResetBadge();
    }

    public static MenuIconBase? GetIcon(HomeIcon type) =>
        Grids.Select(grid => grid.GetIcon(type)).FirstOrDefault(icon => icon != null);

    public static void MovePage(int index, bool pageNoSave) => instance?.appScroll.Move(index, pageNoSave);

    /// <summary>Jumps to the page on which an icon stands.</summary>
    public static void ShowPageOf(MenuIconBase icon)
    {
        if (icon.layoutData is { pageNo: > 0 } layout)
            instance?.appScroll.Jump(layout.pageNo - 1);
    }

    /// <summary>Lets the icons in view pop up one after another.</summary>
    public static void PopIcons()
    {
        foreach (var grid in Grids.Where(grid => grid.Node.Active))
        foreach (var (index, icon) in grid.Icons.Index())
            icon.Pop(index * PopInterval);
    }

    public static void ReOrderAppIcon(MenuIconBase? selectIcon, MenuIconBase? changedIcon)
    {
        var grid = Grids.FirstOrDefault(grid => grid.ReorderAppIcon(selectIcon, changedIcon));
        if (grid?.PosType == AppCreatePosType.Left)
            Layout.ResetLeftLayoutNumber();
        else if (grid != null)
            Layout.ResetRightLayoutNumber();
        SaveData.Instance.Save();
    }

    /// <summary>Hides the icon at the end of its grid until the character has had a say.</summary>
    public static void UnInstallAppIcon(MenuIconBase? icon)
    {
        if (instance == null || !icon.Exists())
            return;
        if (Grids.Select(grid => grid.GetLasticon(icon)).FirstOrDefault(last => last != null) is { } lastIcon)
            ReOrderAppIcon(icon, lastIcon);
        instance.uninstalledIconInfo = icon;
        icon.InitializeStatus();
        icon.HideIcon();
        HomeSystem.UnInstallAppProc();
    }

    public static IEnumerator ReinstallApp(bool skipAnim)
    {
        var icon = instance?.uninstalledIconInfo;
        if (!icon.Exists())
            yield break;
        icon.ShowIcon();
        icon.EnableButton = false;
        if (!skipAnim)
            yield return icon.PlayInstallAnim();
        icon.EnableButton = true;
    }
}
