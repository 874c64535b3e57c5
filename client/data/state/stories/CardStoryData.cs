namespace KITRA.SceneCardStory.Data;

using KITRA.App;
using KITRA.Network.Api;
using KITRA.Network.Response;

/// <summary>The cards of one tab; the recommendations have no server record.</summary>
public sealed record TabData(CardStory.Tab? responseTab, List<CardData> cards);

/// <summary>The catalogue of card stories, built from the server's answer.</summary>
public static class CardStoryData
{
    static List<CardData> allCards = [];

    /// <summary>The newest release that the cached answer is known to hold.</summary>
    static DateTime releaseTime = DateTime.MinValue;

    public static List<TabData> Tabs { get; private set; } = [];
    public static TabData TabRecommend { get; private set; } = new(null, []);

    /// <summary>How many keys the player has to pay for stories with.</summary>
    public static int Keys => ItemDataManager.TotalCountByItemType(ItemType.CardStory);

    public static void Init(CardStory? reply)
    {
        allCards = [];
        Tabs = [];
        foreach (var entry in (reply?.list ?? []).OrderBy(entry => entry.sort_no))
            AddCard(entry);
        foreach (var tab in (reply?.tab ?? []).OrderBy(tab => tab.sort_no))
            AddCharaCard(tab);
        SetRecommend();
        CardStoryNotice.SetCard(allCards);
    }

    public static void Reset()
    {
        Init(null);
        releaseTime = DateTime.MinValue;
    }

    public static List<CardData> All() => allCards;

    public static CardData? GetCardData(int cardId) => allCards.Find(card => card.responseCard.card_id == cardId);

    public static List<CardData> GetFavorites() => allCards.FindAll(card => card.responseCard.IsLike);

    public static bool IsBadge() => allCards.Exists(card => card.IsOpenable1());

    public static bool Owns(int cardId) =>
        CardDataManager.GetCharaCardByCardID(cardId) != null || CardDataManager.GetMemoryCardByCardID(cardId) != null;

    /// <summary>Marks the cards that first stories wait for as met, once the player owns them.</summary>
    public static void UpdateCardIsGet()
    {
        foreach (var need in allCards.SelectMany(card => card.Story(0)?.need_card ?? []))
            if (Owns(need.id))
                need.is_get = 1;
    }

    /// <summary>Fetches the answer if there is none, or a story has been released since.</summary>
    public static IEnumerator RequestCharacterGetCardStory(QueueType queueType)
    {
        var now = GameTimer.Now;
        if (ResponseCache.CharacterGetCardStory != null && ResponseCache.MetaGetData?.master_card_story.list is { } rows)
        {
            var latest = rows.SelectMany(row => row.story)
                .Select(story => story.ReleaseDatetime)
                .Where(release => release < now)
                .DefaultIfEmpty()
                .Max();
            if (latest <= releaseTime)
                yield break;
            releaseTime = latest;
        }
        else
            releaseTime = now;
        yield return new CharacterGetCardStory().Send(queueType);
    }

    static void AddCard(CardStory.List entry)
    {
        if (ResponseCache.MetaGetData is not { } master || master.GetCardStory(entry.card_id) is not { } row)
            return;
        entry.story?.Sort((a, b) => a.no.CompareTo(b.no));
        var card = new CardData(entry, row);
        if (entry.card_type == (int)CardType.Memory)
        {
            card.memoryCardData = CardDataManager.GetMemoryCardByCardID(entry.card_id);
            card.masterMemoryCard = master.GetMemoryCard(entry.card_id);
        }
        else if (entry.card_type == (int)CardType.Character)
        {
            card.charaCardData = CardDataManager.GetCharaCardByCardID(entry.card_id);
            card.masterCharaCard = master.GetCharaCard(entry.card_id);
        }
        allCards.Add(card);
    }

    // The tab of memory cards ignores the character.
    static void AddCharaCard(CardStory.Tab tab) =>
        Tabs.Add(
            new(
                tab,
                allCards.FindAll(card =>
                    card.responseCard.card_type == tab.card_type
                    && (tab.card_type != (int)CardType.Character || card.responseCard.character_id == tab.character_id)
                )
            )
        );

    static void SetRecommend() => TabRecommend = new(null, [.. allCards]);
}
