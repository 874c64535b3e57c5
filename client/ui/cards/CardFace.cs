namespace KITRA.Common.Card;

using KITRA.Common;
using static KITRA.Data.CardDataManager;

/// <summary>What a card shows, whether it is a character card, a memory card or a scrap of one.</summary>
public sealed record CardFace
{
    /// <summary>The face of an unknown card.</summary>
    public static readonly CardFace Blank = new();

    public int CardId { get; init; }
    public string Code { get; init; } = "";
    public string Name { get; init; } = "";
    public bool IsChara { get; init; }
    public int CharaId { get; init; }
    public int Rarity { get; init; }
    public int Sin { get; init; }
    public bool IsURPlus { get; init; }
    public bool IsMovieStill { get; init; }
    public int Rank { get; init; }
    public int Level { get; init; }
    public int ImageNo { get; init; }
    public int Progress { get; init; }
    public bool IsNew { get; init; }

    /// <summary>Null for a scrap or an unknown card.</summary>
    public CardData? Data { get; init; }

    public bool IsKnown => Code != "";

    /// <summary>Empty for a memory card.</summary>
    public string CharaName => IsChara ? LocalizeManager.Get($"CONTACTS_CHARA{CharaId}") : "";

    /// <summary>The player's card, or the catalogue's at level 1.</summary>
    public static CardFace Find(int cardId, bool isChara, bool isNoUser) =>
        isChara
            ? Of(isNoUser ? GetCharaCardByCardID_NoUser(cardId, 1) : GetCharaCardByCardID(cardId))
            : Of(isNoUser ? GetMemoryCardByCardID_NoUser(cardId, 1) : GetMemoryCardByCardID(cardId));

    /// <summary>The catalogue's card of either kind.</summary>
    public static CardFace Find(int cardId) =>
        Find(cardId, true, true) is { IsKnown: true } face ? face : Find(cardId, false, true);

    public static CardFace Of(CharaCardData? data) =>
        data is not { master_charaCard: { } master, charaCard: var card }
            ? Blank
            : new()
            {
                Data = data,
                CardId = master.card_id,
                Code = master.card_code,
                Name = master.card_name,
                IsChara = true,
                CharaId = master.chara_id,
                Rarity = master.rarity,
                Sin = data.GoodSin(),
                IsURPlus = master.IsURPlus,
                IsMovieStill = master.is_movie_still == 1,
                Rank = card.rank,
                Level = card.level,
                ImageNo = card.image_no,
                Progress = card.unlock_progress,
                IsNew = card.new_flag == 1,
            };

    public static CardFace Of(MemoryCardData? data) =>
        data is not { master_memoryCard: { } master, memoryCard: var card }
            ? Blank
            : new()
            {
                Data = data,
                CardId = master.card_id,
                Code = master.card_code,
                Name = master.card_name,
                CharaId = master.chara_id,
                Rarity = master.rarity,
                Sin = data.GoodSin(),
                IsMovieStill = master.is_movie_still == 1,
                Rank = card.rank,
                Level = card.level,
                ImageNo = card.image_no,
                Progress = card.unlock_progress,
                IsNew = card.new_flag == 1,
            };

    public static CardFace Of(CardFragmentData? data)
    {
        if (data?.master_fragment is not { } master)
            return Blank;
        var card = Find(master.card_id, data.master_charaCard != null, true);
        return card with { Data = null, Sin = data.GoodSin(), IsNew = false };
    }

    /// <summary>The day the player got the card, as lists write it.</summary>
    public string DateText =>
        Data switch
        {
            CharaCardData chara => TimeText.Day(chara.charaCard.GetDatetime),
            MemoryCardData memory => TimeText.Day(memory.memoryCard.GetDatetime),
            _ => "",
        };
}
