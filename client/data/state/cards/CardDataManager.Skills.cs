/*
 * Names for numeric codes, grouped in nested enums without any logic. The number is what must stay
 * fixed: where none is written, members count up from the one before, starting at 0, so inserting
 * or moving one renumbers those after it.
 */
namespace KITRA.Data;

// What the numbers in the skill tables mean to a battle. content/tables/design/skills.json gives them its own words.
public static partial class CardDataManager
{
    public enum ActiveSkillType
    {
        score,
        counter,
    }

    /// <summary>
    /// The counter word sits between the first and second: firstWord is 0, counterWord 1,
    /// secondWord 2 and thirdWord 3.
    /// </summary>
    public enum ActiveSkillWordType
    {
        firstWord,
        counterWord,
        secondWord,
        thirdWord,
    }

    /// <summary>
    /// Runs from my at 0 to skillTargetAll at 10.
    /// </summary>
    public enum PassiveSkillTargetSelect
    {
        my,
        rand,
        boss,
        strong,
        weak,
        critical,
        criticalAll,
        activeSkill,
        activeSkillAll,
        skillTarget,
        skillTargetAll,
    }

    public enum PassiveSkillTargetTeam
    {
        my,
        another,
        all,
    }

    /// <summary>
    /// Counts from 1, so runTurn is 4 and a field left at its default 0 matches no member.
    /// </summary>
    public enum PassiveSkillRestartType
    {
        none = 1,
        runTime,
        always,
        runTurn,
    }

    /// <summary>
    /// The same word can have another number elsewhere: always is 4 here but 3 in
    /// PassiveSkillRestartType, so a value must be cast to the right enum.
    /// </summary>
    public enum PassiveSkillEndType
    {
        Time = 0,
        turn = 1,
        turnRoundUp = 2,
        ScoreChangeNum = 3,
        always = 4,
        activeSkillEnd = 5,
        scoreChangeTiming = 6,
        scoreChangeTimingByTurn = 7,
    }

    /// <summary>
    /// Runs from none at 0 to charaAttrNum at 10.
    /// </summary>
    public enum PassiveSkillPremiseType
    {
        none,
        stageAttr,
        boss,
        stageID,
        chara,
        charaAll,
        charaSeries,
        charaAttr,
        OnlyCharaAttr,
        charaAttrAll,
        charaAttrNum,
    }

    public enum PassiveSkillPremiseTargetType
    {
        value,
        probability,
    }

    /// <summary>
    /// Starts at 1 and ends with UR at 5. The 0 that the card lists use for a missing master row is
    /// therefore no rarity.
    /// </summary>
    public enum Rarity
    {
        N = 1,
        R,
        SR,
        SSR,
        UR,
    }

    /// <summary>
    /// Related triggers lie at fixed distances. The four score differences from 8 repeat 4 higher
    /// by turn and 8 higher by own skill: scoreDifferenceLose is 10, then 14 and 18. The skill
    /// triggers from 29 to 40 have their Win forms 12 higher, so mySkillCounter at 32 pairs with
    /// mySkillCounterWin at 44. The either group from 53 has neither First nor Win forms.
    /// </summary>
    public enum PassiveSkillTrigger
    {
        start = 0,
        myScore = 1,
        anotherScore = 2,
        myScoreRatio = 3,
        anotherScoreRatio = 4,
        turn = 5,
        everyTurn = 6,
        remainingTurn = 7,
        scoreDifference = 8,
        scoreDifferenceRaito = 9,
        scoreDifferenceLose = 10,
        scoreDifferenceRaitoLose = 11,
        scoreDifferenceByTurn = 12,
        scoreDifferenceRaitoByTurn = 13,
        scoreDifferenceLoseByTurn = 14,
        scoreDifferenceRaitoLoseByTurn = 15,
        scoreDifferenceByMySkill = 16,
        scoreDifferenceRaitoByMySkill = 17,
        scoreDifferenceLoseByMySkill = 18,
        scoreDifferenceRaitoLoseByMySkill = 19,
        time = 20,
        remainingTime = 21,
        myCritical = 22,
        myTeamCritical = 23,
        anotherTeamCritical = 24,
        everyTeamCritical = 25,
        myStatus = 26,
        anotherStatus = 27,
        eitherStatus = 28,
        mySkill = 29,
        mySkillFirst = 30,
        mySkillChain = 31,
        mySkillCounter = 32,
        myTeamSkill = 33,
        myTeamSkillFirst = 34,
        myTeamSkillChain = 35,
        myTeamSkillCounter = 36,
        anotherSkill = 37,
        anotherSkillFirst = 38,
        anotherSkillChain = 39,
        anotherSkillCounter = 40,
        mySkillWin = 41,
        mySkillFirstWin = 42,
        mySkillChainWin = 43,
        mySkillCounterWin = 44,
        myTeamSkillWin = 45,
        myTeamSkillFirstWin = 46,
        myTeamSkillChainWin = 47,
        myTeamSkillCounterWin = 48,
        anotherSkillWin = 49,
        anotherSkillFirstWin = 50,
        anotherSkillChainWin = 51,
        anotherSkillCounterWin = 52,
        eitherSkill = 53,
        eitherSkillChain = 54,
        eitherSkillCounter = 55,
        myTargetSkill = 56,
        myTeamTargetSkill = 57,
        anotherTargetSkill = 58,
        eitherTargetSkill = 59,
    }
}
