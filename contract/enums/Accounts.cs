namespace KITRA.Network;

/// <summary>The device platform of the client.</summary>
public enum PlatformId
{
    iOS = 1,
    Android,
}

/// <summary>The store named by a store-page address in the common response header.</summary>
public enum StorePlatfromId
{
    Apple = 1,
    Google,
    Samsung = 6,
    QooApp,
    UdpSandbox = 99,
}

/// <summary>The text language chosen by the player.</summary>
public enum LanguageId
{
    Japanese = 1,
    English,
    ChineseTraditional,
    Korean,
}

/// <summary>Ids of the per-player configuration entries kept by the server.</summary>
public enum ConfigTypeId
{
    Language = 1,
    JpyMode,
    PushFlag,
    ExistingUserFlag,
    ChapterEndAdStopFlag,
    TermAgreeFlag,
    JpyModeSwitch,
    ScenarioLanguage,
}

/// <summary>Ways to carry an account to another device.</summary>
public enum TakeoverType
{
    TakeoverCode = 1,
    Facebook,
    Twitter,
    Instagram,
    Pinterest,
    SignInWithApple,
}

/// <summary>Outcome of looking up a takeover code.</summary>
public enum TakeoverStatus
{
    NotFound,
    MyCode,
    OtherCode,
}

/// <summary>Relation with another player.</summary>
public enum FriendStatus
{
    None,
    SendRequest,
    ReceiveRequest,
    Friend,
}

/// <summary>Outcome of sending a friend request.</summary>
public enum FriendRequestResult
{
    None,
    Success,
    FriendFull,
    MyFriendFull,
}

/// <summary>Kinds of downloadable content in an asset-path record.</summary>
public enum AssetTypeId
{
    AssetBundle = 1,
    GeneralImg,
    Movie,
    AssetList,
}
