namespace KITRA.SceneContacts;

using KITRA.Common.Tab;
using KITRA.SceneHome.UI.MenuIcon;
using KITRA.SceneQuest.UI;
using KITRA.SceneQuest.UI.TeamEdit;
using static KITRA.Data.CardDataManager;

/// <summary>The collection: four tabs of cards and scraps, each with its own order and filter.</summary>
public sealed partial class CardListUI : UIBase
{
    public const int CharaTab = 0,
        MemoryTab = 1,
        CharaFragmentTab = 2,
        MemoryFragmentTab = 3;

    /// <summary>The order and the filter of one tab; an empty filter lets all pass.</summary>
    public readonly record struct SortFilterData(int[]? sins, int[]? rare, CardSortType sortId, bool isAsc);

    static readonly string[] tabKeys =
    [
        "CONTACTS_CHARA",
        "CONTACTS_MEMORY",
        "CONTACTS_CHARA_FTAGMENT",
        "CONTACTS_MEMORY_FTAGMENT",
    ];

    public required Button sortFilterButton,
        teamChangeButton;
    public required TabViewController tabVC;
    public required Text sortFilterText,
        tabTitleText,
        numText,
        noneText;
    public required Node sortIconTransform;
    public List<BadgeNumIcon> badges = [];
    public List<CollectionGrid> grids = [];
    readonly SortFilterData[] sortFilterDatas = new SortFilterData[tabKeys.Length];

    /// <summary>The ids of both tabs of cards, in the order in which the player saw them last.</summary>
    readonly int[][] shownCards =
    [
        [],
        [],
    ];
    ContactsUI? contactsUI;
    ContactsModalUI modalUI = null!;
    Action? goHome;

    public int viewType { get; private set; }
    public bool IsInitialized => contactsUI != null;

    public void Init(ContactsUI contacts, ContactsModalUI modal, Action? goHome, int setViewType, int scrapsItemId)
    {
        wantedScraps = GetCardFragmentByItemId(scrapsItemId) is { master_fragment: not null } scraps ? scraps : null;
        contactsUI = contacts;
        modalUI = modal;
        this.goHome = goHome;
        sortFilterButton.OnTap(SeId.ShowPopup, SortFilterSelect);
        teamChangeButton.OnTap(SeId.ShowPopup, GoToTeamChange);
        for (var tab = 0; tab < tabKeys.Length; tab++)
            tabVC.SetTabText(tab, LocalizeManager.Get(tabKeys[tab] + "_TAB"));
        var first = wantedScraps is { } fragment ? TabOf(fragment) : Math.Clamp(setViewType, CharaTab, MemoryFragmentTab);
        tabVC.SetSelect(first, bMuteSe: true);
        tabVC.OnSelect = ViewTab;
        ViewTab(first);
        SelectCardParts();
    }

    /// <summary>Draws the shown tab and all badges anew; the other tabs are built when they are chosen.</summary>
    public void ReloadList() => CreateList(isEntering: false);

    /// <summary>Scrolls to a card, if the shown tab lists it.</summary>
    public void ScrollTo(int cardId)
    {
        if (viewType is CharaTab or MemoryTab && Array.IndexOf(shownCards[viewType], cardId) is >= 0 and var index)
            grids[viewType].ScrollTo(index);
    }

    /// <summary>
    /// The card after or before this one in the list's order, wrapping around. A card that is raised on the way keeps its place
    /// until the list is shown again.
    /// </summary>
    public int ChnageCardId(int nowCardId, bool isChara, bool isNext)
    {
        var tab = isChara ? CharaTab : MemoryTab;
        if (!shownCards[tab].Contains(nowCardId))
            Cards(tab);
        var ids = shownCards[tab];
        if (ids.Length == 0)
            return nowCardId;
        var at = Array.IndexOf(ids, nowCardId);
        return isNext ? ids[(at + 1) % ids.Length] : ids[at > 0 ? at - 1 : ^1];
    }

    CardData[] Cards(int tab)
    {
        var (sins, rare, sortId, isAsc) = sortFilterDatas[tab];
        CardData[] cards =
            tab == CharaTab
                ? GetCharaCardList(sortId, isAsc, rare, sins, false)
                : GetMemoryCardList(sortId, isAsc, rare, sins, false);
        shownCards[tab] = [.. cards.Select(card => card.CardID())];
        return cards;
    }

    void ViewTab(int tab)
    {
        viewType = tab;
        for (var i = 0; i < grids.Count; i++)
            SetActive(grids[i], i == tab);
        CreateList(isEntering: true);
    }

    void CreateList(bool isEntering)
    {
        var data = sortFilterDatas[viewType];
        var count = viewType is CharaTab or MemoryTab
            ? CreateCardList(data.sortId, isEntering)
            : CreateFragmentList(data.sortId, isEntering);
        tabTitleText.Value = LocalizeManager.Get(tabKeys[viewType] + "_TAB");
        numText.Value = LocalizeManager.Format("CONTACTS_CARD_NUM", count);
        noneText.Value = LocalizeManager.Get(tabKeys[viewType] + "_NONE");
        noneText.Node.Active = count == 0;
        sortFilterText.Value = LocalizeManager.Get($"CONTACTS_SORT_TYPE{(int)data.sortId + 1}");
        sortIconTransform.Scale = new(1, data.isAsc ? -1 : 1);

        badges[CharaTab].SetBadgeNum = chara.Count(card => card.charaCard.new_flag == 1);
        badges[MemoryTab].SetBadgeNum = memory.Count(card => card.memoryCard.new_flag == 1);
        foreach (var tab in (int[])[CharaFragmentTab, MemoryFragmentTab])
            badges[tab].SetBadgeNum = Fragments(tab).Count(scraps => scraps.IsGain);
    }

    int CreateCardList(CardSortType sortId, bool isEntering)
    {
        var cards = Cards(viewType);
        grids[viewType]
            .Show<CardListCardIcon>(cards.Length, isEntering, (icon, index) =>
            {
                icon.Init(() => contactsUI!.CardInfoView(AnyCard.Owned(cards[index].CardID())!, noListAnim: false), cards[index]);
                icon.ViewType(sortId);
            });
        return cards.Length;
    }

    void SortFilterSelect()
    {
        var data = sortFilterDatas[viewType];
        modalUI.SortFilterModal((int)data.sortId, data.isAsc, data.rare, data.sins, ChangeSortFilterType, viewType);
    }

    void ChangeSortFilterType(int sortTypeID, bool isAscFlg, int[] rareList, int[] sinsList)
    {
        sortFilterDatas[viewType] = new(sinsList, rareList, (CardSortType)sortTypeID, isAscFlg);
        grids[viewType].ScrollTo(0);
        CreateList(isEntering: true);
    }

    void GoToTeamChange()
    {
        if (TeamEditControlUI.Instance is { } teams)
            teams.StartRoutine(
                teams.CreateTeamEditModal(
                    goHome,
                    null,
                    false,
                    1,
                    TeamEditCardUI.CardType.NONE,
                    -1,
                    0,
                    contactsUI!.EnhanceTreeViewByModal
                )
            );
    }
}
