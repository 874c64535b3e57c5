/*
 * Holds seven whole numbers, one for each sin, and works out the total, the strongest sin, the
 * battle appeal and the growth by level from them. Rows of owned cards and of master cards are
 * turned into this value by the extension methods, and SetParams writes it back to an owned row.
 * The value cannot be changed, so AtLevel returns a new one and a row keeps its numbers until
 * SetParams is called. The indexer, the loop in Appeal and byWeight share one numbering, from 1
 * for Pride to 7 for Sloth.
 */
namespace KITRA.Data;

using KITRA.Network.Response;

/// <summary>A number for each sin of a card.</summary>
public readonly record struct SinValues(int Pride, int Greed, int Envy, int Wrath, int Lust, int Glutony, int Sloth)
{
    /// <summary>
    /// Both ends belong to the range. A number between them without a case in the indexer would
    /// count as 0 and raise no error.
    /// </summary>
    public const int First = 1,
        Last = 7;

    // Of equal parameters the first in this order counts as the strongest.
    static readonly int[] byWeight = [6, 5, 2, 4, 7, 1, 3];

    /// <summary>By the number of the sin; 0 for a number that is none.</summary>
    public int this[int sin] =>
        sin switch
        {
            1 => Pride,
            2 => Greed,
            3 => Envy,
            4 => Wrath,
            5 => Lust,
            6 => Glutony,
            7 => Sloth,
            _ => 0,
        };

    public int Total => Pride + Greed + Envy + Wrath + Lust + Glutony + Sloth;

    public int Strongest
    {
        get
        {
            var best = byWeight[0];
            // The strict comparison keeps the earlier sin on a tie: with 50 in both Pride (1) and
            // Wrath (4) and less elsewhere, 4 stands earlier in byWeight and wins. Seven equal
            // values give 6.
            foreach (var sin in byWeight)
                if (this[sin] > this[best])
                    best = sin;
            return best;
        }
    }

    /// <summary>The appeal in the battle that is being prepared, by the card's ranks in the sins.</summary>
    public int Appeal(SinValues types)
    {
        // Each sin is cut to a whole number before it is added, so parts of 10.6 and 10.6 make 20,
        // not 21.
        var sum = 0;
        for (var sin = First; sin <= Last; sin++)
            sum += Appeal(sin, types);
        return sum;
    }

    /// <inheritdoc cref="Appeal(SinValues)"/>
    public int Appeal(int sin, SinValues types) => (int)(this[sin] * TeamDataManager.MagnificationAppealBySin(sin, types[sin]));

    /// <summary>Between these values of the first and those of the highest level.</summary>
    public SinValues AtLevel(int level, SinValues max, int rarity, int cap) =>
        new(
            CardCurve.LevelBaseParam(Pride, max.Pride, level, rarity, cap),
            CardCurve.LevelBaseParam(Greed, max.Greed, level, rarity, cap),
            CardCurve.LevelBaseParam(Envy, max.Envy, level, rarity, cap),
            CardCurve.LevelBaseParam(Wrath, max.Wrath, level, rarity, cap),
            CardCurve.LevelBaseParam(Lust, max.Lust, level, rarity, cap),
            CardCurve.LevelBaseParam(Glutony, max.Glutony, level, rarity, cap),
            CardCurve.LevelBaseParam(Sloth, max.Sloth, level, rarity, cap)
        );
}

/// <summary>The same numbers stand in the rows of four tables.</summary>
static class SinRows
{
    public static SinValues Params(this CharaCard.List x) =>
        new(x.param_pride, x.param_greed, x.param_envy, x.param_wrath, x.param_lust, x.param_glutony, x.param_sloth);

    public static SinValues Params(this MemoryCard.List x) =>
        new(x.param_pride, x.param_greed, x.param_envy, x.param_wrath, x.param_lust, x.param_glutony, x.param_sloth);

    /// <summary>
    /// The record hands out its values in the order of its constructor. They are all ints, so a
    /// swapped pair on the left would still compile and write to the wrong sins.
    /// </summary>
    public static void SetParams(this CharaCard.List x, SinValues to) =>
        (x.param_pride, x.param_greed, x.param_envy, x.param_wrath, x.param_lust, x.param_glutony, x.param_sloth) = to;

    public static void SetParams(this MemoryCard.List x, SinValues to) =>
        (x.param_pride, x.param_greed, x.param_envy, x.param_wrath, x.param_lust, x.param_glutony, x.param_sloth) = to;

    public static SinValues Params(this MasterCharaCard.List x) =>
        new(x.param_pride, x.param_greed, x.param_envy, x.param_wrath, x.param_lust, x.param_glutony, x.param_sloth);

    public static SinValues Params(this MasterMemoryCard.List x) =>
        new(x.param_pride, x.param_greed, x.param_envy, x.param_wrath, x.param_lust, x.param_glutony, x.param_sloth);

    public static SinValues MaxParams(this MasterCharaCard.List x) =>
        new(
            x.max_param_pride,
            x.max_param_greed,
            x.max_param_envy,
            x.max_param_wrath,
            x.max_param_lust,
            x.max_param_glutony,
            x.max_param_sloth
        );

    public static SinValues MaxParams(this MasterMemoryCard.List x) =>
        new(
            x.max_param_pride,
            x.max_param_greed,
            x.max_param_envy,
            x.max_param_wrath,
            x.max_param_lust,
            x.max_param_glutony,
            x.max_param_sloth
        );

    /// <summary>
    /// These are the ranks that Appeal takes as types, not amounts to add to the parameters.
    /// </summary>
    public static SinValues Types(this MasterCharaCard.List x) =>
        new(x.type_pride, x.type_greed, x.type_envy, x.type_wrath, x.type_lust, x.type_glutony, x.type_sloth);

    public static SinValues Types(this MasterMemoryCard.List x) =>
        new(x.type_pride, x.type_greed, x.type_envy, x.type_wrath, x.type_lust, x.type_glutony, x.type_sloth);
}
