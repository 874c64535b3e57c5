namespace GameServer;

/// <summary>What an answer's header says about the call.</summary>
enum Status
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

/// <summary>The rules say no: everything the call did is taken back and the player gets the status.</summary>
sealed class Refusal(Status status, string reason) : Exception(reason)
{
    public Status Status { get; } = status;
}
