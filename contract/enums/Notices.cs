namespace KITRA.Network;

/// <summary>Kinds of missions.</summary>
public enum MissionType
{
    Panel = 1,
    Daily,
    Chain,
    Chara,
    TotalCardReward,
    TotalList,
    Cooperation,
}

/// <summary>The tabs of the mission app.</summary>
public enum MissionTabType
{
    Beginner = 1,
    Event,
    Daily,
    Chain,
    Chara,
    TimeLimit,
}

/// <summary>Where the button of a mission or of an order leads.</summary>
public enum MissionTargetType
{
    None,
    Gacha,
    Part,
    Shop,
    Quest,
    NormalQuest,
    HardQuest,
    Home,
    Card,
    Job,
    Costume,
    CardStory,
    FriendList,
    FriendSearch,
    PartOrEvent,
    WeekQuest,
}

/// <summary>Why a mission is locked.</summary>
public enum MissionLockStatus
{
    None,
    HardQuestlock,
}

/// <summary>Kinds of events.</summary>
public enum EventType
{
    Normal = 1,
    CharacterBirthDay,
    BirthDay,
    Other,
    EventGroup,
    BoxGacha,
}

/// <summary>Phase of an event.</summary>
public enum EventStatus
{
    Prerelease = 1,
    Release,
    Close,
    RevivalRelease,
    RevivalClose,
}

/// <summary>Kinds of event icons on the home screen.</summary>
public enum EventIconType
{
    EventTop = 1,
    Popup,
    Mission,
    Gacha,
    Sale,
    Birthday,
    EventGroup,
    Url,
}

/// <summary>Kinds of login bonuses.</summary>
public enum LoginBonusType
{
    Normal = 1,
    LimitedContinue,
    LimitedSum,
    DailyLimited,
    BirthDay,
    Vip,
    Beginner,
    Comeback,
}

/// <summary>Kinds of server popups.</summary>
public enum PopupType
{
    Notice = 1,
    Sale,
    Lineup,
    URL,
    Movie,
}

/// <summary>Kinds of notice toasts sent with the common response header.</summary>
public enum ToastType
{
    Chapter = 1,
    Card,
    NewCardStory,
    AddCardStory,
    Chat,
    Phone,
    CardFragment,
    FreeGacha,
    EventLast,
    Job,
    Collection,
    Mission,
    Cms,
    JobColumns,
    RevivalEvent,
    CountGacha,
    EventGroup,
    Zuderirir,
    WeekQuest,
}

/// <summary>Kinds of re-engagement notifications.</summary>
public enum LocalNotificationType
{
    Beginner = 1,
    Comeback,
}

/// <summary>The tutorials by id.</summary>
public enum TutorialType
{
    None,
    Prologue,
    Quest,
    PeekChat,
    Job,
    Chat,
    Phone,
    Zevevida,
    Shop,
    Sns,
    Mission,
    SecretMap,
    Tree,
    CardStory,
    Team,
    Contact,
    Home,
    Takeover,
    Friend,
    BattleType,
    Revival,
    Startup,
    Zuderirir,
    BattleSin,
    BoxGacha,
    HomeExtension,
    WeekQuest,
    ReleaseChapter,
    CardEnhance,
    BattleSkip,
}
