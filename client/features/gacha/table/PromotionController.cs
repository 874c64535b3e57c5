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

    /// <summary>The light that an SSR or UR card shows first.</summary>
    public static Light GetResultChangePromotion() =>
        ProbabilityCalc.DetermineFromDict(
            new Dictionary<Light, int>
            {
                [Light.SSR] = 85,
                [Light.SR] = 10,
                [Light.R] = 5,
            }
        );

    public static VillaBoardPromotion ChooseOmen(IEnumerable<DirectionData> letters) =>
        letters.Select(letter => letter.PrevRarityEffectType).DefaultIfEmpty().Max() switch
        {
            Light.SSR => Choose(25, 50, 25),
            Light.SR => Choose(15, 55, 30),
            _ => VillaBoardPromotion.None,
        };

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
