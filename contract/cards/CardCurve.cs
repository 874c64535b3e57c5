namespace KITRA.Network.Response;

/// <summary>How a card grows with its level. The client works it out for cards that the player does not own.</summary>
public static class CardCurve
{
    /// <summary>A second copy of a card raises its skill; from here on copies turn into golden scraps instead.</summary>
    public const int TopSkillLevel = 10;

    /// <summary>How many scraps a card can still use: they make it, then raise its skill to the top.</summary>
    /// <param name="skillLevel">0 for a card that the player does not have.</param>
    /// <param name="scrapsPerCopy">So many make the card, or raise its skill by a level.</param>
    public static int UsableScraps(int skillLevel, int scrapsPerCopy) => (TopSkillLevel - skillLevel) * scrapsPerCopy;

    public static int GoldenScrapsFor(int rarity) => rarity;

    /// <summary>
    /// Up to level 10 × rarity a card gains <paramref name="cap"/> percent of its growth, in equal steps. The same number of
    /// levels above that brings the rest. Steps are rounded down.
    /// </summary>
    public static int LevelBaseParam(int minParam, int maxParam, int level, int rarity, int cap)
    {
        const int LevelsPerRarity = 10;
        var normal = LevelsPerRarity * Math.Max(1, rarity);
        var growth = maxParam - minParam;
        if (level <= normal)
            return minParam + (level - 1) * (int)MathF.Floor(cap / 100f * growth / (normal - 1));
        var step = (int)MathF.Floor((100 - cap) / 100f * growth / normal);
        return minParam + (int)MathF.Floor(cap / 100f * growth) + (level - normal) * step;
    }
}
