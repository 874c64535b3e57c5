namespace KITRA.Network;

/// <summary>Kinds of gachas.</summary>
public enum GachaType
{
    Tutorial = 1,
    Event,
    NormalChara,
    NomalMemory,
    NomalFree,
    EventRepeat,
}

/// <summary>Draw modes of a gacha.</summary>
public enum GachaModeType
{
    Single = 1,
    TenCount,
}

/// <summary>The ticket rarity a draw mode is filtered by.</summary>
public enum GachaModeFilterType
{
    None,
    SSR,
    UR,
    URPlus,
}

/// <summary>What a gacha draw result gives.</summary>
public enum GachaLotType
{
    Item = 1,
    Card,
}

/// <summary>Kind of free draw of a gacha.</summary>
public enum GachaFreeType
{
    None,
    First,
    Continue,
    Count,
}

/// <summary>What a draw result did to the player's cards.</summary>
public enum GachaResultType
{
    Gain = 1,
    Overlaid,
    Release,
}

/// <summary>What a ten-draw contains at least. Specify: SSR, and a top card every so many ten-draws.</summary>
public enum MultipulFilterType
{
    SR = 1,
    SSR,
    UR,
    Specify,
}
