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
    public CardFace Face { get; } =
        (CardType)result.card_type is CardType.Character or CardType.Memory
            ? CardFace.Find(result.card_id, result.card_type == (int)CardType.Character, noUser)
            : CardFace.Blank;
    public CardDataManager.CharaCardData? CharaCardData => Face.Data as CardDataManager.CharaCardData;
    public CardDataManager.MemoryCardData? MemoryCardData => Face.Data as CardDataManager.MemoryCardData;
    public int Rarity => Face.Rarity;
    public bool IsURPlus => Face.IsURPlus;
    public int CharaId => Face.CharaId;
    public int CardId => Face.CardId;
    public string CardCode => Face.Code;
    public int ImageId => Face.ImageNo;
    public int Sin => Face.Sin;
    public string CharaName => Face.CharaName;
    public string CardName => Face.Name;
    public int SkillLevel => CharaCardData?.charaCard.skill_level ?? MemoryCardData?.memoryCard.skill_level ?? 1;
    public bool IsNew { get; } = result.result_type == (int)GachaResultType.Gain;
    public bool IsSkillUP { get; set; }
    public int PrevSkillLV { get; set; } = 1;
    public int NextSkillLV => PrevSkillLV + 1;
    public bool IsItemChange => ItemData != null;
}
