namespace KITRA.Notice;

using KITRA.App;

/// <summary>News that the stores have for the player; the notice bar over all screens tells them.</summary>
public static class Notices
{
    /// <param name="time">When it happened, which may be long before the player comes back.</param>
    /// <param name="optionId">What the notice is about: an event, chat, gacha, movie or card; 0 for none.</param>
    /// <param name="count">How many there are, for kinds that say so.</param>
    public delegate void Handler(ToastType type, DateTime time, int optionId, int count);

    public static event Handler? Raised;

    /// <summary>Whether the player must not be disturbed now, as in a battle.</summary>
    public static Func<bool> MustWait { get; set; } = static () => false;

    public static void Raise(ToastType type, int optionId = 0, int count = 0, DateTime? time = null) =>
        Raised?.Invoke(type, time ?? GameTimer.Now, optionId, count);
}
