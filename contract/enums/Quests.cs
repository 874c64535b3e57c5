namespace KITRA.Network;

/// <summary>Reading state of a story chapter.</summary>
public enum ChapterStatus
{
    Unread,
    Reading,
    AlreadyRead,
    Skip,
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

/// <summary>Kinds of quest campaigns.</summary>
public enum CampaignType
{
    Exp = 1,
    ItemDrop,
    Money,
    ZeroAp,
}

/// <summary>Difficulty of a weekly quest.</summary>
public enum DifficultyType
{
    Easy = 1,
    Normal,
    Hard,
}

/// <summary>Where a tip leads.</summary>
public enum TipTarget
{
    Cards = 1,
    Gacha,

    /// <summary>After a lost duel to dancing it again, on the map to glow sticks for the next one.</summary>
    Duel,
}
