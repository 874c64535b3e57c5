namespace KITRA.Data;

using KITRA.Network.Api;
using KITRA.Network.Response;
using KITRA.Notice;

/// <summary>The cards that the player owns, and the fragments from which more can be made.</summary>
public static partial class CardDataManager
{
    public static readonly EntryList<CharaCardData> chara = new(x => x.charaCard.card_id);
    public static readonly EntryList<MemoryCardData> memory = new(x => x.memoryCard.card_id);
    public static readonly EntryList<CardFragmentData> fragment = new(x => x.fragment.item_id);

    // A card that the master data does not know could not be shown: it is left out. A new row gets a new entry, so
    // that screens showing the old one can tell what has changed.

    public static void SetCard(CharaCard? card)
    {
        foreach (var row in card?.list ?? [])
            if (row != null && Master?.GetCharaCard(row.card_id) != null)
                chara.Put(new(row));
    }

    public static void SetMemory(MemoryCard? card)
    {
        foreach (var row in card?.list ?? [])
            if (row != null && Master?.GetMemoryCard(row.card_id) != null)
                memory.Put(new(row));
    }

    public static void SetFragment(Fragment? fragments)
    {
        foreach (var row in fragments?.list ?? [])
            if (row != null && Master?.GetFragment(row.item_id) != null)
                fragment.Put(new(row));
        CardNoticeManager.Set(fragment);
    }

    /// <summary>All cards look up their skills again.</summary>
    public static void Reset()
    {
        foreach (var card in chara)
            card.Reset();
        foreach (var card in memory)
            card.Reset();
    }

    public static void AllReset()
    {
        chara.Clear();
        memory.Clear();
        fragment.Clear();
        charaNameSort = null;
    }

    // ---- owned cards

    public static CharaCardData? GetCharaCardByCardID(int cardID) => chara.Get(cardID);

    public static MemoryCardData? GetMemoryCardByCardID(int cardID) => memory.Get(cardID);

    public static CharaCardData? GetCharaCardByID(int ID) => chara.Find(x => x.charaCard.id == ID);

    public static MemoryCardData? GetMemoryCardByID(int ID) => memory.Find(x => x.memoryCard.id == ID);

    public static bool IsHave(int cardId, int cardType) =>
        (CardType)cardType switch
        {
            CardType.Character => chara.Get(cardId) != null,
            CardType.Memory => memory.Get(cardId) != null,
            _ => false,
        };

    public static bool IsHave(int cardId) => chara.Get(cardId) != null || memory.Get(cardId) != null;

    /// <summary>If the player has none of these fragments, the result has count 0 and is not stored.</summary>
    public static CardFragmentData GetCardFragmentByItemId(int itemId) => fragment.Get(itemId) ?? new(new() { item_id = itemId });

    public static CardFragmentData? GetCardFragmentByCardId(int cardId) =>
        MasterFragmentOfCard(cardId) is { } master ? fragment.Get(master.item_id) : null;

    public static CardFragmentData? GetCardFragmentByCardIdIncludeNoHave(int cardId) =>
        MasterFragmentOfCard(cardId) is { } master ? GetCardFragmentByItemId(master.item_id) : null;

    /// <summary>What the player is told of, a new card before a better skill; null if there is neither.</summary>
    public static CardFragmentData? GainFragment => fragment.Where(x => x.IsGain).MinBy(x => x.SkillLevel > 0);

    // ---- any card, as it would be at a level

    public static CharaCardData GetCharaCardByCardID_NoUser(int cardID, int cardLv)
    {
        var card = new CharaCardData(
            new()
            {
                card_id = cardID,
                skill_level = 1,
                level = cardLv,
            }
        );
        card.charaCard.SetParams(card.LevelParams(cardLv));
        return card;
    }

    public static MemoryCardData GetMemoryCardByCardID_NoUser(int cardID, int cardLv)
    {
        var card = new MemoryCardData(
            new()
            {
                card_id = cardID,
                skill_level = 1,
                level = cardLv,
            }
        );
        card.memoryCard.SetParams(card.LevelParams(cardLv));
        return card;
    }

    /// <summary>Fetches all pages.</summary>
    public static IEnumerator CallCardGet(QueueType queueType)
    {
        for (int page = 1, last = 1; page <= last; page++)
        {
            var api = new CardGet { post_data = { page_no = page } };
            yield return api.SendUntilGranted(queueType);
            if (api.response_data.card_page.max_page_no is > 0 and var count)
                last = count;
        }
    }
}
