namespace KITRA.SceneHome;

using KITRA.App;
using KITRA.Network.Response;

/// <summary>One offer a day opens by itself at home, also for whoever follows it and comes back: the rest waits behind its icons.</summary>
public static class Offers
{
    static DateTime? openedAt;

    public static bool HasOpenedToday => openedAt is { } time && !GameDay.HasTurnedSince(time);

    /// <summary>The sales of the present programme.</summary>
    public static Sale.List[] Sales { get; set; } = [];

    /// <summary>One opens now.</summary>
    public static void Open() => openedAt = GameTimer.Now;

    public static void Reset()
    {
        openedAt = null;
        Sales = [];
    }
}
