/*
 * Sorts the stores of character cards, memory cards and fragments in place by a tuple of keys,
 * then copies the entries that pass the filters into a new array. Descending order comes from
 * negating the keys, not from a second sort. Sorting by character also needs charaNameSort, which
 * FindNamePlaces fills before the sort and NamePlace reads during it.
 */
namespace KITRA.Data;

// All sorted card lists come from here. Each call also leaves the store itself in that order.
public static partial class CardDataManager
{
    /// <summary>
    /// A list without a key for the chosen value uses 0 for all its entries, so the later keys of
    /// the tuple decide, as they do for none.
    /// </summary>
    public enum CardSortType
    {
        rare,
        level,
        chara,
        get,
        param,
        unlockProgress,
        none,
    }

    /// <summary>
    /// Character ids up to this one get a name place whatever their type.
    /// </summary>
    const int LastMainCharacter = 7;

    /// <summary>Each character's place among the names in the player's language.</summary>
    static Dictionary<int, int>? charaNameSort;

    /// <summary>Empty filters let every card pass.</summary>
    public static CharaCardData[] GetCharaCardList(
        CardSortType sortID,
        bool isAsc,
        int[]? filterRare,
        int[]? filterAttr,
        bool useTeamDataSin
    )
    {
        var way = isAsc ? 1 : -1;
        // Must run before the sort: without the places NamePlace gives 0 for every card, and rank
        // would decide instead.
        if (sortID == CardSortType.chara)
            FindNamePlaces();
        // Tuples compare from left to right, so a later key matters only where all earlier ones
        // are equal.
        chara.SortBy(x =>
        {
            var row = x.charaCard;
            var master = x.master_charaCard;
            var rank = (master?.rarity ?? 0) + (master?.RarityPlusValue ?? 0);
            var key = sortID switch
            {
                CardSortType.rare => rank,
                CardSortType.level => row.level,
                CardSortType.get => row.get_no,
                CardSortType.param => useTeamDataSin ? x.totalParam_useTeamDataSin : x.totalParam,
                CardSortType.unlockProgress => row.unlock_progress,
                _ => 0,
            };
            // Descending, ranks 5 and 4 become -5 and -4, so 5 comes first. NamePlace applies way
            // itself and must not be multiplied again, or nameless cards would change ends.
            return (
                sortID == CardSortType.chara ? NamePlace(master?.chara_id, way) : way * key,
                way * rank,
                way * row.level,
                way * (master?.sort_no ?? 0)
            );
        });
        // The array is a new one, so a later sort does not reorder it, but its entries are the
        // store's own objects. A card without a master row has rarity 0 and passes a rarity filter
        // only if that contains 0.
        return [.. chara.Where(x => Passes(filterRare, x.master_charaCard?.rarity ?? 0) && Passes(filterAttr, x.GoodSin()))];
    }

    /// <inheritdoc cref="GetCharaCardList"/>
    public static MemoryCardData[] GetMemoryCardList(
        CardSortType sortID,
        bool isAsc,
        int[]? filterRare,
        int[]? filterAttr,
        bool useTeamDataSin
    )
    {
        var way = isAsc ? 1 : -1;
        memory.SortBy(x =>
        {
            var row = x.memoryCard;
            var master = x.master_memoryCard;
            // There is no case for chara here: memory cards then go by rarity, level and sort_no.
            var key = sortID switch
            {
                CardSortType.rare => master?.rarity ?? 0,
                CardSortType.level => row.level,
                CardSortType.get => row.get_no,
                CardSortType.param => useTeamDataSin ? x.totalParam_useTeamDataSin : x.totalParam,
                CardSortType.unlockProgress => row.unlock_progress,
                _ => 0,
            };
            return (way * key, way * (master?.rarity ?? 0), way * row.level, way * (master?.sort_no ?? 0));
        });
        return [.. memory.Where(x => Passes(filterRare, x.master_memoryCard?.rarity ?? 0) && Passes(filterAttr, x.GoodSin()))];
    }

    /// <summary>Of one card type or, with 0, of all; those that are enough for their card may come first.</summary>
    public static CardFragmentData[] GetCardFragmentList(
        CardSortType sortID,
        bool isAsc,
        int[]? filterRare,
        int[]? filterAttr,
        int cardType,
        bool isFullTop
    )
    {
        var way = isAsc ? 1 : -1;
        if (sortID == CardSortType.chara)
            FindNamePlaces();
        fragment.SortBy(x =>
        {
            var master = x.master_fragment;
            var card = x.master_charaCard;
            var rank = x.rarity + (card?.RarityPlusValue ?? 0);
            // Fragments have no level, so that choice falls to 0 and rank decides. The check on
            // need_num also keeps the division from meeting a zero.
            var key = sortID switch
            {
                CardSortType.rare => rank,
                CardSortType.get => x.fragment.get_no,
                CardSortType.param => x.totalParam,
                CardSortType.unlockProgress => master is { need_num: > 0 } ? x.fragment.have_num / master.need_num : 0,
                _ => 0,
            };
            // Memory cards have no place of their own: they stand before or behind all characters.
            var place =
                sortID != CardSortType.chara ? way * key
                : master?.card_type == (int)CardType.Character ? NamePlace(card?.chara_id, way)
                : isAsc ? int.MinValue
                : int.MaxValue;
            // False sorts before true, so with isFullTop the entries with IsGain lead in both
            // directions, as way is not applied to this key. A complete set whose card already has
            // its top skill level is not among them.
            return (isFullTop && !x.IsGain, place, way * rank, way * (master?.sort_no ?? 0));
        });
        return
        [
            .. fragment.Where(x =>
                Passes(filterRare, x.rarity)
                && Passes(filterAttr, x.GoodSin())
                && (cardType == 0 || x.master_fragment?.card_type == cardType)
            ),
        ];
    }

    /// <summary>
    /// A null filter lets everything pass, just like an empty one.
    /// </summary>
    static bool Passes(int[]? filter, int value) => filter is not { Length: > 0 } || filter.Contains(value);

    /// <summary>Those without a name come first either way.</summary>
    static int NamePlace(int? charaId, int way) =>
        charaNameSort == null ? 0
        : charaId is > 0 and var id && charaNameSort.TryGetValue(id, out var place) ? way * place
        : int.MinValue + 1;

    /// <summary>
    /// Places start at 0 in name order: three names get 0, 1 and 2, which NamePlace turns into 0,
    /// -1 and -2 for descending. Nameless characters get int.MinValue + 1, which is below all of
    /// these yet still behind the int.MinValue of memory cards in an ascending fragment list.
    /// </summary>
    static void FindNamePlaces()
    {
        // Places are worked out once and kept until AllReset clears them. An empty result does not
        // count as done, so the next call tries again.
        if (charaNameSort is { Count: > 0 } || Master?.master_character.list is not { } characters)
            return;
        // A text that is empty or equal to its key counts as no name, and such a character gets no
        // place. DistinctBy keeps the first row of an id, without which ToDictionary would throw
        // on a repeated one.
        charaNameSort = characters
            .Where(x => x.character_id <= LastMainCharacter || x.type is (int)CharacterType.Main or (int)CharacterType.Sub)
            .Select(x => (Id: x.character_id, Key: $"CONTACTS_CHARA{x.character_id}"))
            .Select(x => (x.Id, Name: LocalizeManager.Get(x.Key), x.Key))
            .Where(x => x.Name != "" && x.Name != x.Key)
            .DistinctBy(x => x.Id)
            .OrderBy(x => x.Name, StringComparer.CurrentCulture)
            .Select((x, place) => (x.Id, place))
            .ToDictionary();
    }
}
