namespace KITRA.Network;

/// <summary>The characters by number.</summary>
public enum CharacterNo
{
    Heroine,
    Tavrin,
    Keddo,
    Pirro,
    Wendel,
    Quorrin,
    Grum,
    Nemmet,
    Hesker,
    Cadmar,
    Fenn,
    Tuvrik,
    Jaspin,
    unknown,
    QZDNewspaperClub,
    Ulden,
}

/// <summary>Kind of character.</summary>
public enum CharacterType
{
    Main = 1,
    Sub,
    Enemy,
}

/// <summary>The card attributes (sins), and none.</summary>
public enum SinsType
{
    none,
    pride,
    greed,
    envy,
    wrath,
    lust,
    glutony,
    sloth,
}

/// <summary>Card rarity.</summary>
public enum Rarity
{
    N = 1,
    R,
    SR,
    SSR,
    UR,
}

/// <summary>The two kinds of cards.</summary>
public enum CardType
{
    Character = 1,
    Memory,
}

/// <summary>Kinds of nodes of a card's enhancement tree.</summary>
public enum NodeType
{
    start = 1,
    enhance,
    reward,
    rankup,
    blooming,
    hide,
    item,
}

/// <summary>Unlock state of an enhancement step.</summary>
public enum UnlockStatus
{
    releaseable = 1,
    released,
    unreleseable,
    notShow,
}

/// <summary>Kinds of rewards placed on a card's enhancement tree.</summary>
public enum TreeRewardType
{
    Item = 1,
    Icon,
    Bgm,
    Image,
    Costume,
    Voice,
    Chat,
    Phone,
    MovieStill,
    Still,
    Frame,
}

/// <summary>Variants of a card's animated still.</summary>
public enum MovieStillType
{
    None,
    BeforeN,
    BeforeNA,
    BeforeNB,
    BeforeNAB,
    AfterN,
    AfterNA,
    AfterNB,
    AfterNAB,
}

/// <summary>Named motions of the animated characters.</summary>
public enum MotionType
{
    Nomal = 1,
    Talk,
    Child,
    Complaint,
    Brag,
    TouchIn,
    TouchOut,
    Pleased,
    Surprise,
    Yes,
    No,
    Ok,
    Free,
    Shy,
    Disappoint,
    Anger,
    Sad,
    Right,
    Left,
    Hubgry,
}

/// <summary>Kinds of collection entries.</summary>
public enum CollectionType
{
    Phone = 1,
    Chat,
    Voice,
    Costume,
    Image,
    Bgm,
    Icon,
    Movie,
    MovieStill,
    Still,
    Frame,
}

/// <summary>What a passive skill does, by the number in its table.</summary>
public enum PassiveSkillType
{
    appealUp = 0,
    appealDown = 1,
    excellent = 2,
    bad = 3,
    miss = 4,
    criticalUp = 5,
    skillSpeedUp = 6,
    skillSpeedDown = 7,
    skillBlock = 8,
    great = 9,
    goodPerformance = 10,
    badPerformance = 11,
    protection = 12,
    counterBlock = 13,
    paralysis = 14,
    eventProbabilityUp = 15,
    refresh = 16,
    skillGaugeUp = 17,
    skillGaugeDown = 18,
    scoreUp = 19,
    scoreDown = 20,
    criticalBonusUp = 21,
    criticalBonusDown = 22,
    skillPowerUp = 23,
    skillPowerDown = 24,
    effectCancel = 25,
    effectExtendedTime = 26,
    statusBonusUp = 27,
    statusBonusDown = 28,
    frog = 29,
    berserker = 30,
    zombies = 31,
    sleep = 32,
    poison = 33,
    blackout = 34,
    scarecrow = 35,
    Confusion = 36,
    reflect = 37,
}
