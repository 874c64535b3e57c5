namespace KITRA.Gacha.Direction;

using KITRA.Common.Card;
using KITRA.Network.Response;

/// <summary>How one drawn lot is presented: the rarity light that it shows first, its real one, and the card's sin.</summary>
public sealed class DirectionData
{
    public enum RareEffectType
    {
        Item,
        N,
        R,
        SR,

        /// <summary>UR cards too.</summary>
        SSR,
    }

    public DirectionData(GachaResult.Lot lot)
    {
        if (lot.lot_type != (int)GachaLotType.Card)
            return;
        var card = CardFace.Find(lot.card_result.card_id, lot.card_result.card_type == (int)CardType.Character, false);
        if (!card.IsKnown)
            return;
        SinsType = (SinsType)card.Sin;
        RarityEffectType = GetRareEffectTypeFromRarity(card.Rarity);
        PrevRarityEffectType = RarityEffectType;
        IsPromotion = SetPromotionRarityEffectType(card.Rarity);
    }

    public RareEffectType RarityEffectType { get; }
    public RareEffectType PrevRarityEffectType { get; private set; }
    public SinsType SinsType { get; }
    public bool IsPromotion { get; }

    /// <summary>Sometimes lets an SSR or UR card show a lower rarity first; true if it does.</summary>
    bool SetPromotionRarityEffectType(int rarity)
    {
        if (rarity < (int)Rarity.SSR)
            return false;
        PrevRarityEffectType = PromotionController.GetResultChangePromotion() switch
        {
            PromotionController.ResultChangePromotion.SR => RareEffectType.SR,
            PromotionController.ResultChangePromotion.R => RareEffectType.R,
            _ => RarityEffectType,
        };
        return PrevRarityEffectType != RarityEffectType;
    }

    public static RareEffectType GetRareEffectTypeFromRarity(int rarity) =>
        (RareEffectType)Math.Clamp(rarity, (int)RareEffectType.N, (int)RareEffectType.SSR);

    /// <summary>The sprite of a kind of picture in this light.</summary>
    public static Engine.Sprite? SpriteOf(string kind, RareEffectType light, string part = "") =>
        Engine.Assets.Sprite($"Gacha/table/{kind}-{light.ToString().ToLowerInvariant()}{part}");
}
