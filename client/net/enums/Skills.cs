namespace KITRA.Network;

/// <summary>Kinds of active skills.</summary>
public enum ActiveSkillType
{
    score = 1,
    counter,
}

/// <summary>The kinds of texts of an active skill.</summary>
public enum ActiveSkillWordType
{
    firstWord = 1,
    counterWord,
    secondWord,
    thirdWord,
}

/// <summary>The effects of passive skills.</summary>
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
    refresh,
    eventProbabilityUp,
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
}

/// <summary>When a passive skill fires.</summary>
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

/// <summary>How a passive skill picks its targets.</summary>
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

/// <summary>Which team a passive skill acts on.</summary>
public enum PassiveSkillTargetTeam
{
    my,
    another,
    all,
}

/// <summary>Whether and when a passive skill can fire again.</summary>
public enum PassiveSkillRestartType
{
    none = 1,
    runTime,
    always,
    runTurn,
}

/// <summary>When a passive skill's effect ends.</summary>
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

/// <summary>The premise that strengthens a passive skill.</summary>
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

/// <summary>What a fulfilled premise raises.</summary>
public enum PassiveSkillPremiseTargetType
{
    value,
    probability,
}
