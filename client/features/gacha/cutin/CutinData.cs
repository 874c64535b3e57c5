namespace KITRA.CardCutin;

using KITRA.Common.Card;
using KITRA.Network.Response;

/// <summary>One thing that the cut-in shows.</summary>
public abstract class CutinData
{
    public ItemDataManager.ItemData? ItemData { get; set; }
    public int PrevCount { get; set; }
    public int NextCount { get; set; }

    /// <summary>Its place among the lots that came together.</summary>
    public int LotIndex { get; set; }
}

/// <summary>Scraps of a card.</summary>
public sealed class CardPartsCutinData : CutinData;

/// <summary>Any other item.</summary>
public sealed class ItemCutinData : CutinData;

/// <summary>A card, and what a duplicate of it turned into.</summary>
public sealed class CardCutinData(CardResult result, bool noUser) : CutinData
{
    readonly CardFace face = (CardType)result.card_type is CardType.Character or CardType.Memory
        ? CardFace.Find(result.card_id, result.card_type == (int)CardType.Character, noUser)
        : CardFace.Blank;

    public CardDataManager.CharaCardData? CharaCardData => face.Data as CardDataManager.CharaCardData;
    public CardDataManager.MemoryCardData? MemoryCardData => face.Data as CardDataManager.MemoryCardData;
    public int Rarity => face.Rarity;
    public bool IsURPlus => face.IsURPlus;
    public int CharaId => face.CharaId;
    public int CardId => face.CardId;
    public string CardCode => face.Code;
    public int ImageId => face.ImageNo;
    public int Sin => face.Sin;
    public string CharaName => face.CharaName;
    public string CardName => face.Name;
    public int SkillLevel => CharaCardData?.charaCard.skill_level ?? MemoryCardData?.memoryCard.skill_level ?? 1;
    public bool IsNew { get; } = result.result_type == (int)GachaResultType.Gain;
    public bool IsSkillUP { get; set; }
    public int PrevSkillLV { get; set; } = 1;
    public int NextSkillLV => PrevSkillLV + 1;
    public bool IsItemChange => ItemData != null;
}
