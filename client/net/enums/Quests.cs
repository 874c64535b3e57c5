namespace KITRA.Network;

/// <summary>Reading state of a story chapter.</summary>
public enum ChapterStatus
{
    Unread,
    Reading,
    AlreadyRead,
    Skip,
}

/// <summary>A progress state.</summary>
public enum SaveStatus
{
    Begin = 1,
    InProgress,
    End,
}

/// <summary>Kinds of nodes of a chapter map.</summary>
public enum PartType
{
    None = -1,
    BattleNomal = 1,
    BattleBoss,
    Scenario,
    ChapterNext,
    ChapterBack,
}

/// <summary>The two map layers of a chapter.</summary>
public enum MapType
{
    Normal = 1,
    Secret,
}

/// <summary>Kinds of animated layers over a chapter map or a multi-layer background.</summary>
public enum QuestAnimationLayerType
{
    Cloud = 1,
    Star,
}

/// <summary>Movement direction of an animated layer.</summary>
public enum QuestAnimationDirectionType
{
    Right = 1,
    Left,
    Horizontal,
    Vertical,
}

/// <summary>Speed step of an animated layer.</summary>
public enum QuestAnimationSpeedType
{
    Slowly = 1,
    Normal,
    Fast,
}

/// <summary>Vertical placement of an animated layer.</summary>
public enum QuestAnimationPositionType
{
    Default,
    High,
    Low,
}

/// <summary>Kinds of quest campaigns.</summary>
public enum CampaignType
{
    Exp = 1,
    ItemDrop,
    Money,
    ZeroAp,
}

/// <summary>What a rewarded ad restores.</summary>
public enum AdType
{
    Ap = 1,
    BattleCount,
}

/// <summary>What pays for a reset of a quest part's battle count.</summary>
public enum ResetCostType
{
    Hc = 1,
    Ad,
    BattleRecovery,
}

/// <summary>Difficulty of a weekly quest.</summary>
public enum DifficultyType
{
    Easy = 1,
    Normal,
    Hard,
}

/// <summary>What a part-time job unlock refers to.</summary>
public enum JobTargetType
{
    Part = 1,
    Chat,
}

/// <summary>State of a part-time job.</summary>
public enum JopStatus
{
    None,
    OnGoing,
    End,
}
