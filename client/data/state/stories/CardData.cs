namespace KITRA.SceneCardStory.Data;

using KITRA.Network.Response;

/// <summary>One card of the library: the player's state of its stories, joined with the master rows.</summary>
public sealed class CardData(CardStory.List responseCard, MasterCardStory.List masterCardStory)
{
    /// <summary>Shared with the cached answer, so flags set here outlast a rebuilt catalogue.</summary>
    public readonly CardStory.List responseCard = responseCard;
    public readonly MasterCardStory.List masterCardStory = masterCardStory;
    public CardDataManager.CharaCardData? charaCardData;
    public CardDataManager.MemoryCardData? memoryCardData;
    public MasterCharaCard.List? masterCharaCard;
    public MasterMemoryCard.List? masterMemoryCard;

    /// <summary>Counts up in the order in which cards were obtained; 0 for one that is not owned.</summary>
    public int GetNo => charaCardData?.charaCard.get_no ?? memoryCardData?.memoryCard.get_no ?? 0;
    public string CardName => masterCharaCard?.card_name ?? masterMemoryCard?.card_name ?? "";
    public string CardCode => masterCharaCard?.card_code ?? masterMemoryCard?.card_code ?? "";
    public bool IsMovieStill => (masterCharaCard?.is_movie_still ?? masterMemoryCard?.is_movie_still ?? 0) != 0;

    public bool IsHave() => charaCardData != null || memoryCardData != null;

    /// <summary>The player's stories and the master's pair by position, not by id.</summary>
    public CardStory.List.Story? Story(int index) => responseCard.story?.ElementAtOrDefault(index);

    public MasterCardStory.List.Story? MasterStory(int index) => masterCardStory.story.ElementAtOrDefault(index);

    /// <summary>The first story is still shut and all its terms are met.</summary>
    public bool IsOpenable1() =>
        Story(0) is { is_get: 0 } first
        && first.need_card.All(need => need.is_get != 0)
        && MasterStory(0) is { AreBondsReached: true };

    /// <summary>The first story that is still shut; -1 if all are open.</summary>
    public int NextStory => Array.FindIndex(responseCard.story ?? [], story => story.is_get == 0);

    /// <summary>A story was opened and not read to its end, perhaps because the game was closed.</summary>
    public bool IsHalfRead => responseCard.story?.Any(story => story is { is_get: not 0, is_read: 0 }) ?? false;

    public bool IsAffordable(int index, int keys) =>
        MasterStory(index) is { AreBondsReached: true } master && keys >= master.cost_item_count;

    /// <summary>A story can be read at no cost and has not been. The server was not asked again since the latest cards came.</summary>
    public bool IsNew => (responseCard.IsNew || IsOpenable1()) && !responseCard.IsComplete();
}
