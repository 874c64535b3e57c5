/*
 * Schedules the device's notifications when the game is put away. Regist runs each source in turn:
 * the server's reserve list, full AP, finished jobs, reminders, then free draws and daily
 * missions. Each source first asks IsOn whether the player wants its kind, then passes its texts
 * and time to SetSchedule, which refuses times that have passed. Every notification needs an id of
 * its own, so the sources use separate number ranges, and the count from the reserve list decides
 * where the offers begin.
 */
namespace KITRA.Util.PushNofitication;

using System.Text.RegularExpressions;
using KITRA.App;
using KITRA.Gacha;
using KITRA.Network.Api;
using Hub = KITRA.Util.Ad.Event.Manager;

public sealed partial class PushNotificationManager
{
    /// <summary>
    /// A reserve row's id is its type times IdsOfOneType plus a running count; the other three
    /// numbers are where AP, jobs and offers begin.
    /// </summary>
    const int MostOfOneType = 6,
        IdsOfOneType = 10000,
        Ap = 10001,
        Jobs = 20000,
        Offers = 50000;

    static readonly TimeSpan daily = TimeSpan.FromDays(1);

    /// <summary>
    /// Takes the shortest run from "&lt;" to the next "&gt;", so text between two tags is kept.
    /// </summary>
    [GeneratedRegex("<[^>]*?>")]
    private static partial Regex Tags();

    /// <summary>Once for each time the game is put away.</summary>
    void Regist()
    {
        // Further calls do nothing while the flag is set, so nothing is scheduled twice.
        if (bRegisted)
            return;
        bRegisted = true;
        // The reserve list comes first because its count shifts the offers: after 7 rows they
        // begin at 50007, above any id that a row of type 5 can have taken.
        var next = Offers + RegistReserveList();
        RegistAp();
        RegistJobs();
        RegistReminders();
        RegistOffers(next);
    }

    /// <summary>False when its time has passed.</summary>
    static bool SetSchedule(
        ELocalNotificationKind kind,
        int characterNo,
        DateTime time,
        string title,
        string text,
        int id,
        TimeSpan every = default
    )
    {
        // The fraction is cut towards zero, so a time half a second ago gives 0 and is still
        // scheduled, while one two seconds ago gives -2 and is refused.
        var seconds = (int)(time - GameTimer.Now).TotalSeconds;
        if (seconds < 0 || Profile(kind, characterNo) is not { } profile)
            return false;
        // The platform gets a delay counted from GameTimer.Now, not a date. Every stays zero
        // unless the caller asks for a repeat.
        Platform.Notifications.Schedule(
            new(id, title, text, TimeSpan.FromSeconds(seconds))
            {
                Profile = profile,
                Badge = 1,
                Every = every,
            }
        );
        return true;
    }

    /// <summary>The profile gives a notification its sound and look, see <see cref="NotificationProfiles"/>.</summary>
    static string? Profile(ELocalNotificationKind kind, int characterNo) =>
        kind switch
        {
            ELocalNotificationKind.ApRecover => $"ap_full_{characterNo:D3}",
            ELocalNotificationKind.CompleteJob => $"job_complete_{characterNo:D3}",
            ELocalNotificationKind.Incoming => $"incoming_{characterNo:D3}",
            ELocalNotificationKind.Chat => $"chat_{characterNo:D3}",
            ELocalNotificationKind.News => "news",
            _ => null,
        };

    /// <summary>
    /// Calls and chats share one setting. Other kinds count as on here, but SetSchedule still
    /// refuses them for want of a profile.
    /// </summary>
    static bool IsOn(ELocalNotificationKind kind)
    {
        var settings = SaveData.Instance.userData;
        return kind switch
        {
            ELocalNotificationKind.ApRecover => settings.IsNotificationApRecv,
            ELocalNotificationKind.CompleteJob => settings.IsNotificationJobFinished,
            ELocalNotificationKind.Incoming or ELocalNotificationKind.Chat => settings.IsNotificationPhoneChat,
            ELocalNotificationKind.News => settings.IsNotificationNews,
            _ => true,
        };
    }

    /// <summary>
    /// A character that cannot be found is replaced by Keddo, so there is always a number for the
    /// profile and the text keys.
    /// </summary>
    static int NoOf(int characterId) => CharacterManager.GetById(characterId)?.CharaNo ?? (int)CharacterNo.Keddo;

    static int HomeCharacterNo => UserManager.GetCurrentUser() is { } me ? NoOf(me.set_character_id) : (int)CharacterNo.Keddo;

    // ---- sources

    /// <summary>The next few of each type; gives how many there are in all.</summary>
    static int RegistReserveList()
    {
        // Counts over all types and is never reset between them, as Regist needs the total.
        var all = 0;
        // Rows alike in time, message, title and type count as one, even if their characters
        // differ. Sorting by time makes the limit below keep the earliest ones.
        var rows = (m_sReserveList?.list ?? [])
            .Where(x => x != null)
            .DistinctBy(x => (x.notice_time, x.message, x.title, x.type))
            .OrderBy(x => x.NoticeTime);
        foreach (var group in rows.GroupBy(x => x.type))
        {
            var count = 0;
            foreach (var row in group)
            {
                var kind = (ELocalNotificationKind)row.type;
                // A row that is switched off or past uses up neither an id nor a place: if the
                // first two of nine have passed, the next six are still scheduled.
                if (
                    !IsOn(kind)
                    || !SetSchedule(
                        kind,
                        NoOf(row.character_id),
                        row.NoticeTime,
                        row.title,
                        TextOf(row),
                        row.type * IdsOfOneType + all
                    )
                )
                    continue;
                all++;
                // Ends this type only; the next group starts again with a count of its own.
                if (++count == MostOfOneType)
                    break;
            }
        }
        return all;
    }

    /// <summary>The first message of a chat, as the messenger shows it.</summary>
    public static Func<Network.Response.MasterChat.List, string> BeginningOf { private get; set; } = static _ => "";

    /// <summary>A chat shows how it begins.</summary>
    static string TextOf(ApiResponseBase.LocalPush.List row)
    {
        var chat = row is { type: (int)ELocalNotificationKind.Chat, collection_id: not 0 }
            ? ResponseCache.MetaGetData?.GetChat(row.collection_id)
            : null;
        // A chat that is unknown, or has nothing left once its tags are removed, shows the row's
        // own message.
        return chat != null && Tags().Replace(BeginningOf(chat), "") is { Length: > 0 } beginning ? beginning : row.message;
    }

    static void RegistAp()
    {
        if (
            !IsOn(ELocalNotificationKind.ApRecover)
            || m_sServerTime == null
            || ResponseCache.InfoGetHomeData?.user.list is not [{ } told, ..]
        )
            return;
        // The maximum may have risen since home was told.
        var me = UserManager.GetCurrentUser() ?? told;
        // With AP already full there is nothing to announce.
        if (ItemDataManager.ApTotalCount < me.max_ap)
            Tell(ELocalNotificationKind.ApRecover, "AP_RECOV", m_sServerTime.FullTime, Ap);
    }

    static void RegistJobs()
    {
        if (!IsOn(ELocalNotificationKind.CompleteJob))
            return;
        // The position in the list makes the id, so the first job gets 20000 and the second 20001.
        foreach (var (at, job) in JobDataManager.GetProgressJobs(true).Index())
            Tell(ELocalNotificationKind.CompleteJob, "JOB", job.EndTime, Jobs + at);
    }

    /// <summary>In the words of the character on the home screen.</summary>
    static void Tell(ELocalNotificationKind kind, string what, DateTime time, int id)
    {
        // The character's number completes the text keys with three digits: for 6, a finished job
        // uses "PUSH_JOB_TITLE_006" and "PUSH_JOB_MSG_006".
        var who = HomeCharacterNo;
        SetSchedule(
            kind,
            who,
            time,
            LocalizeManager.Get($"PUSH_{what}_TITLE_{who:D3}"),
            LocalizeManager.Get($"PUSH_{what}_MSG_{who:D3}"),
            id
        );
    }

    /// <summary>Calls a player back: some days after the account was made, and some days from now.</summary>
    static void RegistReminders()
    {
        if (!IsOn(ELocalNotificationKind.News))
            return;
        var rows = ResponseCache.UserLogin?.local_notification.list ?? [];
        var me = UserManager.GetCurrentUser();
        // Read once, so that the dates and the reported sending time of all rows agree.
        var now = GameTimer.Now;
        foreach (var row in rows.OrderBy(x => x.type))
        {
            // A beginner's reminder needs the account's creation date, so without a current user
            // it gets no time. Types not listed get none either and are skipped.
            DateTime? time = (LocalNotificationType)row.type switch
            {
                LocalNotificationType.Beginner when me != null => BeginnerDate(
                    me.CreateDatetime.AddDays(row.day_count),
                    row.ReleaseDatetime.TimeOfDay,
                    now.AddDays(row.day_count)
                ),
                LocalNotificationType.Comeback => now.AddDays(row.day_count),
                _ => null,
            };
            if (
                time is not { } due
                || !SetSchedule(
                    ELocalNotificationKind.News,
                    (int)CharacterNo.Keddo,
                    due,
                    row.title,
                    row.message,
                    Reminders + row.id
                )
            )
                continue;
            // Reached only for reminders that were really scheduled; both the server and the event
            // count are told.
            new InfoSetLocalNotification { post_data = { local_notification_id = row.id } }.Send(QueueType.Async);
            Hub.Count(
                "LOCAL_NOTIFICATION_SEND",
                ("id", Text(row.id)),
                ("send", now.ToDateText()),
                ("schedule", due.ToDateText())
            );
        }
    }

    /// <summary>
    /// Puts the hour on the given day, and moves it one day on if that is too early. An account
    /// made on the 1st at 15:00, with 3 days and the hour 12:00, gives the 4th at 12:00; if now is
    /// the 1st at 15:10, the earliest is the 4th at 15:10, so the result is the 5th at 12:00. For
    /// an old account the result lies in the past, and SetSchedule refuses it.
    /// </summary>
    internal static DateTime BeginnerDate(DateTime day, TimeSpan hour, DateTime earliest) =>
        day.Date + hour is var time && time < earliest ? time.AddDays(1) : time;

    /// <summary>Free draws that come back, and missions that begin every day.</summary>
    static void RegistOffers(int id)
    {
        if (!IsOn(ELocalNotificationKind.News))
            return;
        // The id moves on only when a notice was scheduled, so a draw whose time has passed leaves
        // no gap.
        foreach (var mode in FreeGachaNoticeManager.FreeModes)
            if (
                SetSchedule(
                    ELocalNotificationKind.News,
                    HomeCharacterNo,
                    mode.EndTime,
                    LocalizeManager.Get("PUSH_RECOVERY_FREE_GACHA"),
                    LocalizeManager.Get("PUSH_RECOVERY_FREE_GACHA_MSG"),
                    id
                )
            )
                id++;
        foreach (var tab in ResponseCache.InfoGetMissionTabList?.mission_tab.time_limit ?? [])
        {
            // The notice repeats daily, so a start that has passed can move to the next day: 05:00
            // today, seen at 09:00, becomes 05:00 tomorrow.
            var start = tab.StartTime > GameTimer.Now ? tab.StartTime : tab.StartTime.AddDays(1);
            SetSchedule(
                ELocalNotificationKind.News,
                HomeCharacterNo,
                start,
                LocalizeManager.Get("PUSH_START_LIMITED_MISSION"),
                LocalizeManager.Get("PUSH_START_LIMITED_MISSION_MSG"),
                id++,
                daily
            );
        }
    }
}
