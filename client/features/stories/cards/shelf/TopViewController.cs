/*
 * Runs the tab bar and the shelves under it, or the details while a card is open. Prepare labels
 * the tabs, binds the callbacks and makes the first selection; later taps, swipes and
 * SelectRecommend reach OnSelectTab through tabVC. There the new index is compared with
 * CurrentSelectTabIndex to scroll up, change the shelves or slide the details. swipeDir and
 * bSetRecommend carry the cause of a selection into that method, so they must be set before
 * SetSelect is called. The bar's widths follow the window frame by frame.
 */
namespace KITRA.SceneCardStory.Top;

using global::UI;
using KITRA.Common;
using KITRA.SceneCardStory.Data;
using VemraUtil.Animation;

/// <summary>The first screen of the app: the tab bar, and below it the tab's shelves or its cards' details.</summary>
public sealed partial class TopViewController : UIBase
{
    const int Keddo = 2;
    const float NarrowestTab = 120,
        NamesFadeSeconds = .08f,
        NamesComeAfter = .1f;

    [Runtime]
    public Action? OnSort,
        OnTop,
        OnChangeTab;
    public required AnimationInOut AnmInOut,
        anmInOutTab;
    public required KITRA.Common.Tab.TabViewController tabVC;
    public required TabWindow tabWindow;
    public required TextButton buttonSortFilter;
    public required ScrollView tabScroll;

    /// <summary>The positions in the bar that have a tab.</summary>
    int[] shownTabs = [];
    /// <summary>
    /// Set to 1 or -1 by a swipe until OnSelectTab has used it, else 0. Indexes alone would give
    /// the wrong way on a wrap: from tab 7 to tab 0 their sign is -1, though the swipe went
    /// forward.
    /// </summary>
    int swipeDir;
    float barWidth;
    bool isBarWhole = true,
        bSetRecommend;

    /// <summary>
    /// Begins at -1, so that the first call of OnSelectTab counts as a change and fills the
    /// shelves.
    /// </summary>
    public int CurrentSelectTabIndex { get; private set; } = -1;
    public float tabScrollPos => tabScroll.HorizontalPosition;

    public void Prepare(ResumeData.Data? resume, Camera? cameraShare, StillManager stillManager)
    {
        LabelTabs();
        PrepareDetails(cameraShare, stillManager);
        tabWindow.OnTabOn = OnTabOn;
        tabWindow.OnTabOff = OnTabOff;
        tabWindow.OnTop = SelectRecommend;
        tabWindow.OnSwipe = OnSwipe;
        buttonSortFilter.Init(CardOrder.GetSortText(CardOrder.CurrentSortType), () => OnSort?.Invoke());

        // The kept tab counts only if it still has a place in the bar; otherwise the
        // recommendations open.
        var start = resume != null && shownTabs.Contains(resume.selectedTab) ? resume.selectedTab : 0;
        tabVC.SetSelect(start, true);
        tabVC.SetOn(start, true, true);
        // Bound after the starting tab is set, so that the direct call below does the first fill.
        tabVC.OnSelect = OnSelectTab;
        OnSelectTab(start);
        SpreadTabs();
        tabScroll.HorizontalPosition = resume?.scrollPos ?? 0;
    }

    void LabelTabs()
    {
        var last = tabVC.TabCount - 1;
        // Position 0 is the recommendations and the last one the favourites. With 3 tabs of data
        // and a TabCount of 8 this gives 0, 1, 2, 3 and 7; the toggles between are hidden below.
        shownTabs = [.. Enumerable.Range(0, Math.Min(CardStoryData.Tabs.Count + 1, last)), last];
        tabVC.SetTabText(0, LocalizeManager.Get("CARDSTORY_RECOMMEND"));
        tabVC.SetTabText(last, LocalizeManager.Get("CARDSTORY_FAVORITE"));
        for (var index = 1; index < last; index++)
        {
            var toggle = (TabToggle)tabVC.Toggles[index]!;
            var tab = CardStoryData.Tabs.ElementAtOrDefault(index - 1)?.responseTab;
            SetActive(toggle, tab != null);
            if (tab?.card_type == (int)CardType.Memory)
                toggle.Init(null, LocalizeManager.Get("CARDSTORY_QZDTIMES"));
            else if (tab != null && ResponseCache.MetaGetData?.GetCharacterFromId(tab.character_id) is { } person)
                toggle.Init(person.SnsIconPath, person.title);
        }
    }

    protected override void OnFrame() => SpreadTabs();

    void SpreadTabs()
    {
        // Runs each frame, so it leaves at once unless the width has changed.
        if (barWidth == tabScroll.Node.Width || shownTabs.Length == 0)
            return;
        barWidth = tabScroll.Node.Width;
        // A bar of 1000 with 7 tabs gives each 142. With 12 tabs the share would be 83, so each
        // takes 120 and the bar becomes wider than its view.
        foreach (var index in shownTabs)
            tabVC.Toggles[index]!.Node.Width = Math.Max(NarrowestTab, MathF.Floor(barWidth / shownTabs.Length));
    }

    /// <summary>
    /// Data for tab n is at n - 1, as position 0 is the recommendations. A position past the data,
    /// such as 7 with 3 tabs, finds nothing and gives the favourites.
    /// </summary>
    public static List<CardData> GetCards(int tab) =>
        tab <= 0
            ? CardStoryData.TabRecommend.cards
            : CardStoryData.Tabs.ElementAtOrDefault(tab - 1)?.cards ?? CardStoryData.GetFavorites();

    void OnSelectTab(int index)
    {
        var direction = swipeDir != 0 ? swipeDir : Math.Sign(index - CurrentSelectTabIndex);
        swipeDir = 0;
        if (index == CurrentSelectTabIndex)
        {
            StartRoutine(IsOpenDetail ? buffDetail.Current.ResetScrollPos() : tabWindow.ResetScrollPos());
            return;
        }
        if (!IsOpenDetail)
        {
            // New shelves begin with the whole bar, even if scrolling had reduced it.
            OnTabOn();
            tabWindow.ChangeWindow(CurrentSelectTabIndex, index, GetCards(index), direction);
        }
        else if (!bSetRecommend)
            SlideDetails(index, direction);
        // Changed only now, because ChangeWindow needs the old index too; OnChangeTab comes after
        // it, so that listeners read the new one.
        CurrentSelectTabIndex = index;
        OnChangeTab?.Invoke();
    }

    /// <summary>Goes to the neighbouring tab, from the last round to the first.</summary>
    void OnSwipe(SwipeScrollRect.SwipeDir direction)
    {
        swipeDir = direction == SwipeScrollRect.SwipeDir.Left ? 1 : -1;
        // Adding the length keeps the remainder from being negative: with 5 tabs, a step back from
        // place 0 gives (0 - 1 + 5) % 5 = 4.
        var place = (Array.IndexOf(shownTabs, CurrentSelectTabIndex) + swipeDir + shownTabs.Length) % shownTabs.Length;
        tabVC.SetSelect(shownTabs[place], false);
        tabScroll.HorizontalPosition = (float)place / (shownTabs.Length - 1);
    }

    /// <summary>Goes to the recommendations, or to their top when they are shown already.</summary>
    public void SelectRecommend()
    {
        if (CurrentSelectTabIndex == (int)TabWindow.TabKind.Recommend)
        {
            StartRoutine(tabWindow.ResetScrollPos());
            return;
        }
        // Keeps OnSelectTab from sliding the details to the new tab; the index still changes.
        bSetRecommend = true;
        tabVC.SetSelect((int)TabWindow.TabKind.Recommend, true);
        bSetRecommend = false;
        tabScroll.HorizontalPosition = 0;
    }

    public void ChangeSort()
    {
        buttonSortFilter.SetText(CardOrder.GetSortText(CardOrder.CurrentSortType));
        if (!IsOpenDetail)
        {
            RefillShelves();
            return;
        }
        // The card that led here obeys the new order and filter like all others.
        selectedCard = null;
        // Below the search the details stay still.
        var isInFront = buffDetail.Current.IsStillUpdatable;
        FillDetails(CurrentSelectTabIndex, 1);
        SetStillUpdatable(isInFront);
    }

    /// <summary>
    /// Equal indexes and direction 0 refill the same tab, without a move to either side.
    /// </summary>
    void RefillShelves() =>
        tabWindow.ChangeWindow(CurrentSelectTabIndex, CurrentSelectTabIndex, GetCards(CurrentSelectTabIndex), 0);

    void OnTabOn()
    {
        if (!isBarWhole)
        {
            anmInOutTab.In();
            FadeNames(1, NamesComeAfter);
        }
        isBarWhole = true;
    }

    /// <summary>Reduces the bar to its faces.</summary>
    void OnTabOff()
    {
        if (isBarWhole)
        {
            anmInOutTab.Out();
            FadeNames(0, 0);
        }
        isBarWhole = false;
    }

    /// <summary>The bar's edge moves over the names only while they cannot be seen.</summary>
    void FadeNames(float alpha, float delay)
    {
        foreach (var tab in tabVC.Toggles)
            if (tab?.textTabName is { } name)
                Tween.Fade(name.Node, alpha, NamesFadeSeconds, delay: delay);
    }

    public Node GetTitleUpRt() => anmInOutTab.Node;

    public Node GetScrollTopRt() => tabWindow.GetScrollTopRt();

    public Node? GetLeftUpRt() => tabWindow.GetLeftUpRt();

    public Node? GetKeddoTabRt()
    {
        // FindIndex gives -1 when no character tab matches, and then there is no node. A match at
        // 2 belongs to toggle 3, as the recommendations stand first.
        var index = CardStoryData.Tabs.FindIndex(tab =>
            tab.responseTab is { card_type: (int)CardType.Character } record
            && CharacterManager.GetById(record.character_id)?.CharaNo == Keddo
        );
        return index < 0 ? null : tabVC.Toggles.ElementAtOrDefault(index + 1)?.Node;
    }
}
