namespace KITRA.Network;

/// <summary>The apps of the home screen.</summary>
public enum HomeIcon
{
    Shop = 1,
    Chat,
    Card,
    Cardstory,
    Event,
    Gacha,
    Jobs,
    Mail,
    Zevevida,
    Phone,
    Quest,
    Todo,
    Revazizivaz,
    Zuderirir,
    Revivalgacha,
    Weekquest,
    SpecifyGacha,
    Eventlist = 99,
}

/// <summary>The screens that keep their own list of access targets (where a reward can be obtained).</summary>
public enum SceneType
{
    Phone = 1,
    Chat,
    Zevevida,
    CardStory,
    Mission,
    Address,
    AddressTree,
}

/// <summary>Kinds of destinations of an access link.</summary>
public enum AccessType
{
    Gacha = 1,
    Part,
    ShopLineup,
    Event,
    Mission,
    Chapter,
    EventGroup,
    Movie,
    WeekQuest,
}

/// <summary>What an access-target record is about.</summary>
public enum TaTargetType
{
    Card = 1,
    Item,
    Collection,
}

/// <summary>Where an access-target record sends the player.</summary>
public enum TaAccessType
{
    Gacha = 1,
    Part,
    ShopLineup,
    PartClear,
    Mission,
    Hunt,
    Ranking,
    Present,
    LoginBonus,
    WeekQuest,
}

/// <summary>Playback state of a video for the player.</summary>
public enum MovieStatus
{
    Unplayed,
    Playing,
    Played,
}
