namespace KITRA.SceneCardStory;

using KITRA.SceneCardStory.Data;
using KITRA.SceneCardStory.Top;

/// <summary>Filters and sorts cards, and cuts them into the groups that stand on one shelf each.</summary>
public sealed class CardOrder
{
    public enum SortType
    {
        Recommend,
        GetAsc,
        GetDesc,
    }

    public enum FilterType
    {
        All,
        Have,
        NoHave,
    }

    public enum GroupKind
    {
        RightBig,
        AllSmall,
        LeftBig,
    }

    public const int CardMaxInGroup = 7;

    /// <summary>Slot 0 is the big tile. A row of small ones uses slots 1 to 5.</summary>
    public sealed class Group(GroupKind kind)
    {
        public GroupKind groupKind = kind;
        public readonly CardData?[] cards = new CardData?[CardMaxInGroup];

        public bool IsIncludeBig => groupKind != GroupKind.AllSmall;
    }

    public readonly List<Group> groups = [];

    public static SortType CurrentSortType { get; set; }
    public static FilterType CurrentFilterType { get; set; }

    /// <summary>Decides the shapes of the groups. It is drawn when the player enters the app, so that each tab looks the same until they leave.</summary>
    public static int ShapeSeed { get; set; }

    /// <summary>
    /// The ids of cards that had a story to go on with or to open when the player entered the app, those without a price first.
    /// They lead the recommended ones until the player leaves.
    /// </summary>
    public static List<int> Leading { get; set; } = [];

    /// <summary>In the default order the shapes of the groups vary at random; else all are rows of five.</summary>
    public void SetOrder(List<CardData> cards, int tab, string tag)
    {
        var list = Sort(Filter(cards, tag, CurrentFilterType), CurrentSortType);
        var isMosaic =
            tab != (int)TabWindow.TabKind.Favorite
            && CurrentSortType == SortType.Recommend
            && CurrentFilterType == FilterType.All;
        var luck = new Random(ShapeSeed + tab);
        groups.Clear();
        foreach (var (index, card) in list.Index())
        {
            if (groups.Count > 0 && AddGroup(groups[^1], card))
                continue;
            groups.Add(new(isMosaic ? NextKind(luck, list.Count - index) : GroupKind.AllSmall));
            AddGroup(groups[^1], card);
        }
    }

    // A big tile on the right needs a full group, or a hole would gape on its left.
    GroupKind NextKind(Random luck, int cardsLeft)
    {
        if (groups.Count == 0)
            return GroupKind.LeftBig;
        var kinds = Enum.GetValues<GroupKind>()
            .Where(kind => kind != groups[^1].groupKind && (kind != GroupKind.RightBig || cardsLeft >= CardMaxInGroup))
            .ToArray();
        return kinds[luck.Next(kinds.Length)];
    }

    static bool AddGroup(Group group, CardData card)
    {
        var slot = GetEmptyIndex(group);
        if (slot >= 0)
            group.cards[slot] = card;
        return slot >= 0;
    }

    static int GetEmptyIndex(Group group) =>
        group.IsIncludeBig ? Array.IndexOf(group.cards, null) : Array.IndexOf(group.cards, null, 1, CardMaxInGroup - 2);

    /// <summary>The tag is any part of a hashtag, its "#" included; an empty one lets all cards pass.</summary>
    public static List<CardData> Filter(List<CardData> datas, string tag, FilterType filterType) =>
        datas.FindAll(card =>
            card.responseCard.story != null
            && (filterType == FilterType.All || card.IsHave() == (filterType == FilterType.Have))
            && (tag == "" || card.masterCardStory.tag.Any(one => one.TagString.Contains(tag, StringComparison.Ordinal)))
        );

    public static List<CardData> Sort(List<CardData> datas, SortType sortType) =>
        sortType switch
        {
            SortType.GetAsc => [.. datas.OrderBy(card => card.GetNo)],
            SortType.GetDesc => [.. datas.OrderByDescending(card => card.GetNo)],
            _ =>
            [
                .. datas.OrderBy(card =>
                    Leading.IndexOf(card.responseCard.card_id) is var place and >= 0 ? place : Leading.Count
                ),
            ],
        };

    public static string GetSortText(SortType sortType) =>
        LocalizeManager.Get(
            sortType switch
            {
                SortType.GetAsc => "CARDSTORY_SORT_GETASC",
                SortType.GetDesc => "CARDSTORY_SORT_GETDESC",
                _ => "CARDSTORY_SORT_RECOMMEND",
            }
        );
}
