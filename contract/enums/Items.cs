namespace KITRA.Network;

/// <summary>Kinds of items.</summary>
public enum ItemType
{
    Invalid,
    RurerEdev,
    Virtual,
    Exchange,
    Ap,
    ApRecovery,
    LoginBonus,
    Meeting,
    Cheering,
    Gacha,
    ContactsTree,
    CardStory,
    CardFragment,
    Event,
    Quest,
    Hunt,
    BattleRecovery,
}

/// <summary>Kinds of gacha tickets.</summary>
public enum GachaItemType
{
    None = 1,
    SSR,
    UR,
    URPlus,
}

/// <summary>Kinds of items given to the character in the touch scene.</summary>
public enum ReactionItemType
{
    Food = 1,
    Medicine,
    Gift,
    EventFood,
    EventMedicine,
    EventGift,
}

/// <summary>Special behaviour of a touch item.</summary>
public enum ReactionItemSpecialType
{
    None,
    Whip,
}
