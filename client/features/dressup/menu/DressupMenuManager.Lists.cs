namespace KITRA.SceneZevevida.UI.DressupMenu;

using KITRA.App;
using KITRA.Common;
using KITRA.SceneZevevida.UI.DressupMenu.MenuIcon;
using Thing = KITRA.Network.Response.Collection.List.Thing;

public sealed partial class DressupMenuManager
{
    const int PanelMission = 1;

    public required Node costumeIcon,
        backGroundIcon,
        bgmIcon,
        voiceIcon,
        movieStillIcon,
        stillIcon;

    /// <summary>Stills share the list of the backgrounds, voices that of the music.</summary>
    public required ScrollView scrollCostume,
        scrollBG,
        scrollSound;
    public required Text noText;

    Routine? stillList;

    void ClearIcons()
    {
        stillList?.Stop();
        menuIcons.ForEach(icon => icon.Node.Destroy());
        menuIcons.Clear();
    }

    void SetLineupIcons(ToggleMenuType type)
    {
        selectToggleMenu = type;
        var scroll = ListOf(type);
        foreach (var list in new[] { scrollCostume, scrollBG, scrollSound })
            SetActive(list, list == scroll);
        noText.Node.Active = false;
        var items = ItemsOf(type).Where(item => IsLineupCollection(item.id, item.is_get)).ToArray();
        var wantedId = prevViewSelectCollection?.collection_id ?? 0;
        prevViewSelectCollection = null;
        if (type == ToggleMenuType.MOVIESTILL)
            // The menu may be hidden: the large view is up while the app comes back from the shop.
            stillList = ZevevidaSystem.StartCoroutineByInstance(CreateMovieStillIcons(items, wantedId));
        else
            CreateIcons(scroll, items, wantedId);
    }

    ScrollView? ListOf(ToggleMenuType type) =>
        type switch
        {
            ToggleMenuType.DRESSUP => scrollCostume,
            ToggleMenuType.BGM or ToggleMenuType.VOICE => scrollSound,
            _ => scrollBG,
        };

    /// <summary>What is owned or waits in a present is listed even outside its period.</summary>
    public static bool IsLineupCollection(int collection_id, int is_get) =>
        is_get == 1
        || PresentDataManager.IsHavePresent(collection_id)
        || ResponseCache.GetMasterCollection(collection_id)?.IsValid(GameTimer.Now) == true;

    IEnumerator CreateMovieStillIcons(Thing[] items, int wantedId)
    {
        // On ZevevidaSystem, which is never hidden, so that the overlay ends. After a failure every still is listed.
        if (items.Any(IsLockedStill))
            yield return ZevevidaSystem.StartCoroutineByInstance(TargetAccessManager.WaitRequest(SceneType.Zevevida, null));
        CreateIcons(scrollBG, items.Where(item => !IsLockedStill(item) || IsWithinReach(item.id)), wantedId);
        noText.Node.Active = menuIcons.Count == 0;
    }

    static bool IsPlainStill(Thing item) =>
        ResponseCache.GetMasterCollection(item.id)?.collection_type == (int)CollectionType.Still;

    static bool IsLockedStill(Thing item) => item.is_get == 0 && IsPlainStill(item);

    /// <summary>A still is kept secret while its first route is a present, login bonus or mission that is not on offer.</summary>
    static bool IsWithinReach(int stillId)
    {
        if (
            TargetAccessManager.Get(SceneType.Zevevida)?.GetTypeAndId(TaTargetType.Collection, stillId)?.access
            is not [var route, ..]
        )
            return true;
        return (TaAccessType)route.access_type switch
        {
            TaAccessType.Present => PresentDataManager.GetByID(route.id)?.SentTime <= GameTimer.Now,
            // The list holds only the bonuses that run now.
            TaAccessType.LoginBonus => (ResponseCache.InfoGetLoginBonusList?.login_bonus.list ?? []).Any(bonus =>
                bonus.login_bonus_id == route.id
            ),
            TaAccessType.Mission => ResponseCache.MetaGetData?.GetMission(route.id) is { } master
                && (
                    master.mission_type != PanelMission
                    || (ResponseCache.InfoGetMissionList?.mission.list ?? []).Any(mission => mission.mission_id == route.id)
                ),
            _ => true,
        };
    }

    void CreateIcons(ScrollView? scroll, IEnumerable<Thing> items, int wantedId)
    {
        if (scroll?.Content is not { } content)
            return;
        // Costume and room are out of use while a still is on show.
        var isCovered = ZevevidaSystem.IsMovieStill && selectToggleMenu is (ToggleMenuType.DRESSUP or ToggleMenuType.BACKGROUND);
        foreach (var item in items)
        {
            if (Instantiate(TemplateOf(item), content)?.Get<BaseMenuIcon>() is not { } icon)
                break;
            icon.Initialize(item);
            icon.IsSelect(item.is_set == 1 && !isCovered, selectToggleMenu == ToggleMenuType.BGM);
            icon.Node.Active = true;
            menuIcons.Add(icon);
        }
        var wanted = menuIcons.FindIndex(icon => icon.CollectionId == wantedId);
        var inUse = menuIcons.FindIndex(icon => icon.IsSelected);
        var middle = RowTop(content, inUse) - scroll.Viewport.Height / 2;
        ScrollTo(scroll, content, wanted < 0 ? prevPlace ?? middle : RowTop(content, wanted));
        prevPlace = null;
        var above = menuIcons.Index().Count(icon => RowTop(content, icon.Index) < content.AnchoredPosition.Y);
        foreach (var (i, icon) in menuIcons.Index())
            ListEntrance.Show(icon.Node, Math.Max(0, i - above));
    }

    Node? TemplateOf(Thing item) =>
        selectToggleMenu switch
        {
            ToggleMenuType.DRESSUP => costumeIcon,
            ToggleMenuType.BACKGROUND => backGroundIcon,
            ToggleMenuType.BGM => bgmIcon,
            ToggleMenuType.VOICE => voiceIcon,
            _ => IsPlainStill(item) ? stillIcon : movieStillIcon,
        };

    static float RowTop(Node content, int position)
    {
        var grid = content.Get<GridGroup>()!;
        return position / grid.Columns * (grid.CellSize.Y + grid.Spacing.Y);
    }

    static void ScrollTo(ScrollView scroll, Node content, float top)
    {
        scroll.StopMovement();
        content.AnchoredPosition = new(0, Math.Clamp(top, 0, Math.Max(0, content.Height - scroll.Viewport.Height)));
    }
}
