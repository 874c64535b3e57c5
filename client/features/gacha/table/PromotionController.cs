namespace KITRA.Gacha;

using KITRA.Gacha.Direction;
using VemraUtil;
using Light = KITRA.Gacha.Direction.DirectionData.RareEffectType;

/// <summary>Decides how much the presentation gives away. It never promises more than was drawn.</summary>
public static class PromotionController
{
    /// <summary>The omen: the cat wakes under a bright lamp, and the glass may shine as well.</summary>
    public enum VillaBoardPromotion
    {
        PlanchetteAndSkull,
        Skull,
        None,
    }

    /// <summary>What an SSR or UR card pretends to be at first.</summary>
    public enum ResultChangePromotion
    {
        None,
        SR,
        R,
    }

    public static ResultChangePromotion GetResultChangePromotion() =>
        ProbabilityCalc.DetermineFromDict(
            new Dictionary<ResultChangePromotion, int>
            {
                [ResultChangePromotion.None] = 85,
                [ResultChangePromotion.SR] = 10,
                [ResultChangePromotion.R] = 5,
            }
        );

    public static VillaBoardPromotion ChooseOmen(IEnumerable<DirectionData> letters) =>
        letters.Select(letter => letter.PrevRarityEffectType).DefaultIfEmpty().Max() switch
        {
            Light.SSR => GetVillaBoardPromotionContainSSR(),
            Light.SR => GetVillaBoardPromotionContainSR(),
            _ => VillaBoardPromotion.None,
        };

    static VillaBoardPromotion GetVillaBoardPromotionContainSSR() => Choose(both: 25, cat: 50, none: 25);

    static VillaBoardPromotion GetVillaBoardPromotionContainSR() => Choose(both: 15, cat: 55, none: 30);

    static VillaBoardPromotion Choose(int both, int cat, int none) =>
        ProbabilityCalc.DetermineFromDict(
            new Dictionary<VillaBoardPromotion, int>
            {
                [VillaBoardPromotion.PlanchetteAndSkull] = both,
                [VillaBoardPromotion.Skull] = cat,
                [VillaBoardPromotion.None] = none,
            }
        );
}
