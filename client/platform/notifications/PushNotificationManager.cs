namespace KITRA.Util.PushNofitication;

using System.Globalization;
using KITRA.App;
using KITRA.Network.Api;
using VemraUtil.Locale;
using Hub = KITRA.Util.Ad.Event.Manager;

/// <summary>While the game is put away the device tells the player what happens in it.</summary>
public sealed partial class PushNotificationManager : BehaviourSingleton<PushNotificationManager>
{
    /// <summary>Ids above it belong to reminders, of which the server wants to know.</summary>
    const int Reminders = 100000;

    static ApiResponseBase.LocalPush? m_sReserveList;
    static ApiResponseBase.ServerTime? m_sServerTime;

    bool m_bInit,
        bRegisted;
    string deviceToken = "";

    /// <summary>The message of the server by which the player came; 0 for none.</summary>
    public static int ReceivedPushId { get; set; }

    /// <summary>What the server wants to be told later; the next list takes its place.</summary>
    public static void Reserve(ApiResponseBase.LocalPush regist) => m_sReserveList = regist;

    public static void SetServetTime(ApiResponseBase.ServerTime serverTime) => m_sServerTime = serverTime;

    /// <summary>Starts with the player's leave; a refusal holds until the next call.</summary>
    public static void Initialize() => Instance.CheckPermission();

    void CheckPermission()
    {
        if (m_bInit)
            return;
        if (AndroidPermission.IsGranted(AndroidPermission.POST_NOTIFICATIONS))
            _Initialize();
        else
            AndroidPermission.RequestPermission(
                AndroidPermission.POST_NOTIFICATIONS,
                Node.Name,
                nameof(AndroidPermissionCallback)
            );
    }

    void AndroidPermissionCallback(string strGranted)
    {
        if (strGranted == "true" && !m_bInit)
            _Initialize();
    }

    void _Initialize()
    {
        if (!Platform.Notifications.IsReady)
        {
            Hub.CrashlyticsLogException(
                new InvalidOperationException("[PushNotificationManager._Initialize] there are no notifications here")
            );
            return;
        }
        m_bInit = true;
        Clear();
        Platform.Notifications.Clicked.Add(Clicked);
        Platform.Notifications.Opened.Add(id => ReceivedPushId = id);
        Platform.Notifications.SetSegment("Timezone", LocaleInfo.GetCurrentTimeZoneString());
        StartRoutine(TakeToken());
    }

    protected override void OnPause()
    {
        if (m_bInit)
            Regist();
    }

    protected override void OnQuit()
    {
        if (m_bInit)
            Regist();
    }

    protected override void OnResume()
    {
        if (m_bInit)
            Clear();
    }

    void Clear()
    {
        bRegisted = false;
        Platform.Notifications.CancelAll();
        Platform.Notifications.Badge = 0;
    }

    // ---- what the server is told

    static void Clicked(int id)
    {
        if (id <= Reminders)
            return;
        new InfoViewLocalNotification { post_data = { local_notification_id = id - Reminders } }.Send(QueueType.Async);
        Hub.Count("LOCAL_NOTIFICATION_OPEN", ("id", Text(id - Reminders)), ("open", GameTimer.Now.ToDateText()));
    }

    /// <summary>The token may come later than the start.</summary>
    IEnumerator TakeToken()
    {
        yield return Wait.UnscaledSeconds(1);
        if (Platform.Notifications.Token is not { Length: > 0 } token || token == deviceToken)
            yield break;
        deviceToken = token;
        if (NetworkManager.PlayerId > 0)
            new UserSetDeviceToken { post_data = { device_token = token } }.Send(QueueType.Less);
        Platform.Notifications.Subscribe("all");
        Platform.Notifications.Subscribe("android");
        Platform.Notifications.Unsubscribe("ios");
    }

    static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
}
