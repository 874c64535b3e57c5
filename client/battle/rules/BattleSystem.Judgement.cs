namespace KITRA.SceneBattle;

using KITRA.App;
using static PassiveSkillController;
using DanceType = Character.CharacterControl.DanceType;

// The grade and the three dances that each side draws at the start of a turn.
public sealed partial class BattleSystem
{
    /// <summary>A confused dancer stumbles on a roll above this.</summary>
    const int confusionRate = 50;

    /// <summary>The slots from left to right on the screen.</summary>
    static readonly int[] screenOrder = [1, 0, 2];

    // Weights of 0, 1, 2 and 3 criticals, and how they change with each turn and with lying behind.
    static readonly float[] criticalBase = [160, 150, 15, -14];
    static readonly float[] criticalTurnBonus = [-15, -10, 10, 15];
    static readonly float[] criticalScoreBonus = [0, 5, 20, 40];

    public ScoreGrade GradeJudgment(bool isPlayer) =>
        CharacterDataStorage.instance(isPlayer).IsAllParalysed() ? ScoreGrade.MISS : GradeOfRoll(isPlayer, Luck.Range(0, 100));

    internal static ScoreGrade GradeOfRoll(bool isPlayer, int roll)
    {
        var passives = PassiveSkillController.instance;
        var miss = passives.OfSide(SkillInfluence.miss, isPlayer);
        var bad = passives.OfSide(SkillInfluence.bad, isPlayer);
        var excellent = passives.OfSide(SkillInfluence.excellent, isPlayer);
        var great = passives.OfSide(SkillInfluence.great, isPlayer) + (100 - miss - bad - excellent) / 3;
        var total = miss + bad + excellent + great;
        if (total >= 100)
        {
            miss = miss * 100 / total;
            bad = bad * 100 / total;
            excellent = excellent * 100 / total;
            great = great * 100 / total;
        }

        if (roll < miss)
            return ScoreGrade.MISS;
        if (roll < miss + bad)
            return ScoreGrade.BAD;
        if (roll < miss + bad + excellent)
            return ScoreGrade.EXCELLENT;
        return roll >= 100 - great ? ScoreGrade.GREAT : ScoreGrade.NICE;
    }

    /// <summary>The dances of the left, the centre and the right dancer.</summary>
    public DanceType[] CriticalJudgment(bool isPlayer, ScoreGrade grade)
    {
        var passives = PassiveSkillController.instance;
        var dances = new DanceType[screenOrder.Length];
        for (var place = 0; place < dances.Length; place++)
        {
            var slot = screenOrder[place];
            if (passives.IsParalysed(isPlayer, slot))
                dances[place] = DanceType.Paralysis;
            var isConfused = passives.GetSkillInfluence(SkillInfluence.confusion, isPlayer, -1, slot, true) != 0;
            if (isConfused && Luck.Range(0, 100) > confusionRate)
                dances[place] = DanceType.Bad;
        }
        if (grade is ScoreGrade.MISS or ScoreGrade.BAD || HasBadGrades(isPlayer))
            return dances;

        var candidates = new List<int>();
        for (var place = 0; place < dances.Length; place++)
        {
            var performance = passives.OfSlot(SkillInfluence.performance, isPlayer, screenOrder[place]);
            if (dances[place] != DanceType.Normal || performance < 0)
                continue;
            if (performance > 0 || isFever)
                dances[place] = DanceType.Critical;
            else
                candidates.Add(place);
        }
        if (candidates.Count == 0)
            return dances;

        var chances = GetCriticalProbability(isPlayer);
        RemoveNegativeChances(chances);
        for (var left = CriticalsOfRoll(chances, Luck.Range(0f, 100f)); left > 0 && candidates.Count > 0; left--)
        {
            var pick = Luck.Range(0, candidates.Count);
            dances[candidates[pick]] = DanceType.Critical;
            candidates.RemoveAt(pick);
        }
        return dances;
    }

    static bool HasBadGrades(bool isPlayer) =>
        PassiveSkillController.instance.OfSide(SkillInfluence.bad, isPlayer) != 0
        || PassiveSkillController.instance.OfSide(SkillInfluence.miss, isPlayer) != 0;

    /// <summary>The chances in percent of 0, 1, 2 and 3 criticals. Late in a boss battle some are negative.</summary>
    public float[] GetCriticalProbability(bool isPlayer)
    {
        var deficit = ScoreController.Of(!isPlayer).totalScore - ScoreController.Of(isPlayer).totalScore;
        return CriticalChances(turnNum, deficit, CharacterDataStorage.instance(isPlayer).GetTeamStatus(null));
    }

    internal static float[] CriticalChances(int turn, int deficit, int teamStatus)
    {
        var weights = new float[criticalBase.Length];
        for (var count = 0; count < weights.Length; count++)
        {
            weights[count] = criticalBase[count] + criticalTurnBonus[count] * turn;
            if (deficit >= 1)
                weights[count] += (float)deficit / teamStatus * criticalScoreBonus[count];
        }
        var scale = 100 / (weights[1] + weights[0] + weights[2] + weights[3]);
        for (var count = 0; count < weights.Length; count++)
            weights[count] *= scale;
        return weights;
    }

    /// <summary>Raises negative chances to 0 and takes their amount from the others.</summary>
    internal static void RemoveNegativeChances(float[] chances)
    {
        for (var kept = 1; kept < chances.Length; kept++)
        {
            var carry = 0f;
            for (var other = 0; other < chances.Length; other++)
            {
                if (other == kept || !(chances[other] < 0))
                    continue;
                carry += chances[other];
                chances[other] = 0;
            }
            for (var other = 0; other < chances.Length; other++)
            {
                if (other == kept)
                    continue;
                chances[other] += carry;
                if (!(chances[other] < 0))
                    continue;
                carry = chances[other];
                chances[other] = 0;
            }
        }
    }

    internal static int CriticalsOfRoll(float[] chances, float roll)
    {
        var limit = 0f;
        for (var count = 1; count < chances.Length; count++)
        {
            limit += chances[count];
            if (roll <= limit)
                return count;
        }
        return 0;
    }
}
