namespace KITRA.Network;

/// <summary>What the server says about a call.</summary>
public enum AppStatus
{
    Success = 1,
    Reboot = -1,
    Retry = -2,
    UserRecreate = -3,
    Maintenance = -4,
    AppUpdate = -5,
    InterruptShop = -6,
    ShopRefresh = -7,
    MetaMismatch = -8,
    Ignore = -9,
    RestoreInvalid = -10,
    SessionExpired = -11,
    RequestDuplicate = -12,
    InterruptSubscription = -13,
    BanTarget = -14,
    OverPay = -15,
}

/// <summary>Kinds of server a request may name.</summary>
public enum ServerType
{
    Default,
    Prod,
    Stg,
    Dev,
    Debug = 8,
}

/// <summary>The base addresses that the server sends.</summary>
public enum UrlId
{
    Api = 1,
    Asset,
    CdnApi,
    Stream,
    ApiAsset,
}
