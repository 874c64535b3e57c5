namespace KITRA.Data;

using KITRA.App;
using KITRA.Network.Response;

/// <summary>The event that the server opens for the player's birthday.</summary>
public static class UserBirthdayEventDataManager
{
    static EventBirthDay? eventBirthDay = new();

    /// <summary>While set, answers do not change this store; home applies the latest one itself when it is ready.</summary>
    public static bool IsNoCache { get; set; }

    /// <summary>When the greeting was last played.</summary>
    public static DateTime LastViewDate { get; set; } = DateTime.MinValue;

    public static void Set(EventBirthDay? eventBirthDayData)
    {
        if (!IsNoCache)
            eventBirthDay = eventBirthDayData;
    }

    public static EventBirthDay? Get() => eventBirthDay;

    public static void Reset()
    {
        IsNoCache = false;
        eventBirthDay = null;
        LastViewDate = DateTime.MinValue;
    }

    public static int EventID => eventBirthDay?.id ?? 0;
    public static int GachaID => eventBirthDay?.gacha_id ?? 0;
    public static string EventCode => eventBirthDay == null ? "" : ResponseCache.GetMasterEvent(EventID)?.code ?? "";
    public static bool IsOpenUserBirthdayEvent => EventID > 0 && Period.IsOpen("", eventBirthDay!.close, GameTimer.Now);

    public static void UpdateIsView()
    {
        if (eventBirthDay != null)
            eventBirthDay.is_view = 1;
        LastViewDate = GameTimer.Now;
    }

    public static void UpdateGachaExeCount()
    {
        if (eventBirthDay != null)
            eventBirthDay.gacha_count = Math.Max(0, eventBirthDay.gacha_count + 1);
    }
}
