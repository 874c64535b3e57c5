namespace KITRA.SceneHome.UI;

using KITRA.SceneHome.UI.MenuIcon;
using CharacterManager = KITRA.SceneHome.Character.CharacterManager;

/// <summary>One grid of icon slots: the dock or a page.</summary>
public sealed class AppGridUI : UIBase
{
    public List<Node> appRoots = [];

    readonly List<MenuIconBase> icons = [];
    Hold? carrying;

    public IReadOnlyList<MenuIconBase> Icons => icons;
    public AppMenuManager.AppCreatePosType PosType { get; private set; }

    /// <summary>0 for the dock.</summary>
    public int PageNo { get; private set; }
    public Node Rect => Node;

    /// <summary>Records beyond the slots get no icon.</summary>
    public void Init(
        AppMenuManager.AppCreatePosType posType,
        int pageNo,
        List<HomeAppLayoutManager.LayoutData> layouts,
        List<EventIconManager.EventIconData>? revivalEvents
    )
    {
        PosType = posType;
        PageNo = pageNo;
        Clear();
        foreach (var (layout, slot) in layouts.OrderBy(layout => layout.layoutNumber).Zip(appRoots))
            CreateIcon(layout, slot, revivalEvents);
    }

    void CreateIcon(HomeAppLayoutManager.LayoutData layout, Node slot, List<EventIconManager.EventIconData>? revivalEvents)
    {
        var eventId = layout.appType switch
        {
            HomeIcon.Revazizivaz => EventIconManager.RevaziZivazEventId,
            HomeIcon.Revivalgacha => EventIconManager.RivivalGachaEventId,
            HomeIcon.Event => layout.eventId,
            _ => 0,
        };
        var isFolder = layout.appType == HomeIcon.Revazizivaz && revivalEvents is { Count: > 1 };
        var icon = isFolder
            ? AppIconCreator.CreateAppIcon(slot, AppIconCreator.IconType.ICON_FOLDER, HomeIcon.Eventlist, "", 0)
            : AppIconCreator.CreateAppIcon(
                slot,
                AppIconCreator.IconType.ICON_SIZE_S,
                layout.appType,
                AppIconCreator.HomeIconToTexType(layout.appType),
                eventId,
                false
            );
        if (icon == null)
            return;
        icon.Node.Tag = $"{PosType}{PageNo}";
        icon.layoutData = layout;
        icon.Grid = this;
        void Launched()
        {
            AppMenuManager.ExeAppType = icon.AppType;
            CharacterManager.PlayExecuteAppReaction(false);
        }
        icon.RegistPressAction(Launched, false, false, true);
        icon.OnLongPressStart = _ => SetCarrying(true);
        icon.OnLongPressEnd = _ => SetCarrying(false);
        if (icon is EventFolderMenuUI folder)
            folder.CreateInFolderIcon(revivalEvents!, HomeIcon.Revazizivaz);
        icons.Add(icon);
    }

    protected override void OnDisable() => carrying?.Dispose();

    /// <summary>While an icon is carried, nothing else takes input and the places it can go to are marked.</summary>
    void SetCarrying(bool isCarrying)
    {
        carrying?.Dispose();
        carrying = isCarrying ? new Hold(Off.Taps) : null;
        foreach (var slot in appRoots.Take(icons.Count))
            SetEnable(slot.Get<Picture>(), isCarrying);
    }

    public void Clear()
    {
        foreach (var icon in icons)
            icon.Node.Destroy();
        icons.Clear();
    }

    public MenuIconBase? GetIcon(HomeIcon type) => icons.Find(icon => icon.AppType == type);

    /// <summary>The last icon, if the given one is in this grid.</summary>
    public MenuIconBase? GetLasticon(MenuIconBase icon) => icons.Contains(icon) ? icons[^1] : null;

    /// <summary>Refreshes one app's icon and the event icons, or all with 0.</summary>
    public void UpdateView(HomeIcon homeIcon)
    {
        foreach (var icon in icons)
        {
            if (homeIcon != 0 && icon.AppType != homeIcon && icon.AppType is not (HomeIcon.Event or HomeIcon.Eventlist))
                continue;
            icon.UpdatePlayableInfo();
            icon.UpdateLimitTimeText();
        }
    }

    public void ResetBadge() => icons.ForEach(icon => icon.ResetBadgeNum());

    public void SetEnableLongPress(bool enable) => icons.ForEach(icon => icon.EnableLongPress = enable);

    public void SetEnableButton(bool enable) => icons.ForEach(icon => icon.EnableButton = enable);

    /// <summary>Gives the selected icon the other's slot; those between them glide one slot along. False if they are not both here.</summary>
    public bool ReorderAppIcon(MenuIconBase? select, MenuIconBase? changed)
    {
        if (select == null || changed == null || !icons.Contains(select) || !icons.Contains(changed))
            return false;
        var target = icons.IndexOf(changed);
        icons.Remove(select);
        icons.Insert(target, select);
        foreach (var (index, icon) in icons.Index())
        {
            icon.layoutData?.layoutNumber = index + 1;
            if (icon.Node.Parent == appRoots[index])
                continue;
            icon.Node.SetParent(appRoots[index], keepWorld: true);
            // The selected one is under the finger and goes to its slot when released.
            if (icon != select)
                icon.Glide();
        }
        // Its sign does not fit everywhere.
        GetIcon(HomeIcon.Quest)?.UpdatePlayableInfo();
        return true;
    }
}
