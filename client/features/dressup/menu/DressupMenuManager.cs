namespace KITRA.SceneZevevida.UI.DressupMenu;

using KITRA.Network.Response;
using KITRA.SceneZevevida.UI.DressupMenu.MenuIcon;
using Thing = KITRA.Network.Response.Collection.List.Thing;

/// <summary>The tabbed list of what the selected character can wear, stand before, hear and say.</summary>
public sealed partial class DressupMenuManager : UIBase
{
    /// <summary>The tabs, from the left.</summary>
    public enum ToggleMenuType
    {
        NONE = -1,
        DRESSUP,
        BACKGROUND,
        BGM,
        VOICE,
        MOVIESTILL,
    }

    static DressupMenuManager? instance;

    /// <summary>In the order of <see cref="ToggleMenuType"/>.</summary>
    public List<ToggleMenu> tabs = [];

    readonly List<BaseMenuIcon> menuIcons = [];
    ToggleMenuType selectToggleMenu = ToggleMenuType.NONE;

    /// <summary>The item that the next list scrolls to.</summary>
    MasterCollection.List? prevViewSelectCollection;

    /// <summary>How far down the next list is scrolled if no item is wanted; null: what is in use stands in the middle.</summary>
    float? prevPlace;

    ToggleMenu? currentToggle => tabs.ElementAtOrDefault((int)selectToggleMenu);

    protected override void OnCreate()
    {
        instance ??= this;
        foreach (var (index, tab) in tabs.Index())
        {
            tab.toggleType = (ToggleMenuType)index;
            tab.onToggleAction = OnToggleChanged;
        }
    }

    protected override void OnDestroy()
    {
        if (instance == this)
            instance = null;
        base.OnDestroy();
    }

    public void InitToggle() => tabs.ForEach(tab => tab.Init());

    public void Initialize() => _UpdateView();

    /// <summary>Builds the list anew: that of the item, scrolled to it, or without one the tab that was open.</summary>
    public static void UpdateLineupItems(MasterCollection.List? selectItem)
    {
        if (instance is not { } menu)
            return;
        menu.ClearIcons();
        menu.prevViewSelectCollection = selectItem;
        var lastTab = menu.selectToggleMenu == ToggleMenuType.NONE ? ToggleMenuType.DRESSUP : menu.selectToggleMenu;
        menu.SetMenuByToggleType(selectItem == null ? lastTab : TabOf((CollectionType)selectItem.collection_type));
        menu._UpdateView();
    }

    /// <summary>Builds the open list anew, scrolled to where it was.</summary>
    public static void RefreshLineupItems()
    {
        instance?.prevPlace = instance.ListOf(instance.selectToggleMenu)?.Content?.AnchoredPosition.Y ?? 0;
        UpdateLineupItems(null);
    }

    static ToggleMenuType TabOf(CollectionType type) =>
        type switch
        {
            CollectionType.Costume => ToggleMenuType.DRESSUP,
            CollectionType.Image => ToggleMenuType.BACKGROUND,
            CollectionType.Bgm => ToggleMenuType.BGM,
            CollectionType.Voice => ToggleMenuType.VOICE,
            CollectionType.MovieStill or CollectionType.Still => ToggleMenuType.MOVIESTILL,
            _ => ToggleMenuType.NONE,
        };

    static Thing[] ItemsOf(ToggleMenuType type)
    {
        var owned = DressupCollectionManager.GetDataFromCharaID(ZevevidaSystem.CharacterType);
        Thing[]? items = type switch
        {
            ToggleMenuType.DRESSUP => owned?.CostumeList,
            ToggleMenuType.BACKGROUND => owned?.ImageList,
            ToggleMenuType.BGM => owned?.BgmList,
            ToggleMenuType.VOICE => owned?.VoiceList,
            _ => owned?.MovieStillList,
        };
        return items ?? [];
    }

    void SetMenuByToggleType(ToggleMenuType type)
    {
        if (tabs.ElementAtOrDefault((int)type) is not { } tab)
            return;
        if (tab.IsOn)
            SetLineupIcons(type);
        else
            tab.IsOn = true;
    }

    void OnToggleChanged(bool isOn, ToggleMenuType type)
    {
        if (!isOn)
        {
            ClearIcons();
            return;
        }
        Sound.Manager.StopVoice();
        SetLineupIcons(type);
    }

    public static void SelectMenuIcon(BaseMenuIcon icon, bool buttonSetting) =>
        instance?.menuIcons.ForEach(other => other.IsSelect(other == icon, buttonSetting));

    public static void UpdateViewCurrentMenu() => instance?.currentToggle?.IsNew = instance.menuIcons.Exists(icon => icon.IsNew);

    void _UpdateView()
    {
        foreach (var tab in tabs)
            tab.IsNew = ItemsOf(tab.toggleType).Any(item => item is { is_get: 1, is_view: 0 });
    }
}
