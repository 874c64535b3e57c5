namespace KITRA.Data;

// What the numbers in the skill tables mean to a battle.
public static partial class CardDataManager
{
    public enum ActiveSkillType
    {
        score,
        counter,
    }

    public enum ActiveSkillWordType
    {
        firstWord,
        counterWord,
        secondWord,
        thirdWord,
    }

    public enum PassiveSkillType
    {
        appealUp,
        appealDown,
        excellent,
        bad,
        miss,
        criticalUp,
        skillSpeedUp,
        skillSpeedDown,
        skillBlock,
        great,
        goodPerformance,
        badPerformance,
        protection,
        counterBlock,
        paralysis,
        eventProbabilityUp,
        refresh,
        skillGaugeUp,
        skillGaugeDown,
        scoreUp,
        scoreDown,
        criticalBonusUp,
        criticalBonusDown,
        skillPowerUp,
        skillPowerDown,
        effectCancel,
        effectExtendedTime,
        statusBonusUp,
        statusBonusDown,
        frog,
        berserker,
        zombies,
        sleep,
        poison,
        blackout,
        scarecrow,
        Confusion,
        reflect,
    }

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

    public enum PassiveSkillRestartType
    {
        none = 1,
        runTime,
        always,
        runTurn,
    }

    public enum PassiveSkillEndType
    {
        Time,
        turn,
        turnRoundUp,
        ScoreChangeNum,
        always,
        activeSkillEnd,
        scoreChangeTiming,
        scoreChangeTimingByTurn,
    }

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

    public enum Rarity
    {
        N = 1,
        R,
        SR,
        SSR,
        UR,
    }

    public enum PassiveSkillTrigger
    {
        start,
        myScore,
        anotherScore,
        myScoreRatio,
        anotherScoreRatio,
        turn,
        everyTurn,
        remainingTurn,
        scoreDifference,
        scoreDifferenceRaito,
        scoreDifferenceLose,
        scoreDifferenceRaitoLose,
        scoreDifferenceByTurn,
        scoreDifferenceRaitoByTurn,
        scoreDifferenceLoseByTurn,
        scoreDifferenceRaitoLoseByTurn,
        scoreDifferenceByMySkill,
        scoreDifferenceRaitoByMySkill,
        scoreDifferenceLoseByMySkill,
        scoreDifferenceRaitoLoseByMySkill,
        time,
        remainingTime,
        myCritical,
        myTeamCritical,
        anotherTeamCritical,
        everyTeamCritical,
        myStatus,
        anotherStatus,
        eitherStatus,
        mySkill,
        mySkillFirst,
        mySkillChain,
        mySkillCounter,
        myTeamSkill,
        myTeamSkillFirst,
        myTeamSkillChain,
        myTeamSkillCounter,
        anotherSkill,
        anotherSkillFirst,
        anotherSkillChain,
        anotherSkillCounter,
        mySkillWin,
        mySkillFirstWin,
        mySkillChainWin,
        mySkillCounterWin,
        myTeamSkillWin,
        myTeamSkillFirstWin,
        myTeamSkillChainWin,
        myTeamSkillCounterWin,
        anotherSkillWin,
        anotherSkillFirstWin,
        anotherSkillChainWin,
        anotherSkillCounterWin,
        eitherSkill,
        eitherSkillChain,
        eitherSkillCounter,
        myTargetSkill,
        myTeamTargetSkill,
        anotherTargetSkill,
        eitherTargetSkill,
    }
}
