namespace KITRA.Data;

using KITRA.App;
using KITRA.Network.Response;

/// <summary>The notices of the server: those sent, and those planned. An announcement is both, under one id.</summary>
public static class ToastDataManager
{
    static Toast.List[] toastList = [];
    static ToastSchedule.List[] toastScheduleList = [];

    public static void SetToast(Toast? toast) => toastList = toast?.list ?? [];

    public static void SetToastSchedule(ToastSchedule? schedule) => toastScheduleList = schedule?.list ?? [];

    public static Toast.List? GetToast(int type) => Array.Find(toastList, x => x.type == type);

    public static Toast.List[] GetToasts() => [.. toastList];

    public static ToastSchedule.List[] GetToastSchedules() => [.. toastScheduleList];

    public static bool IsFinishTime(DateTime time1, DateTime time2) => time2 >= time1;

    // ---- what the notification shade does with its copies of the two lists

    /// <summary>Drops what has expired and what was read; of a group also all that was due before the read one.</summary>
    public static void RemoveReadedNotice(List<Toast.List> notice_list, List<ToastSchedule.List> schedule_list)
    {
        foreach (var expired in schedule_list.Where(x => IsFinishTime(x.LimitTime, GameTimer.Now)).ToArray())
            Remove(expired);
        Toast.List[] read = [.. notice_list.Where(x => x.is_valid == 0)];
        foreach (var plan in read.Where(IsAnnouncement).Select(x => schedule_list.Find(s => s.id == x.id)))
        {
            if (plan == null)
                continue;
            if (plan.grouping_no == 0)
                schedule_list.Remove(plan);
            else
                foreach (
                    var older in schedule_list
                        .Where(x => x.grouping_no == plan.grouping_no && x.NoticeTime <= plan.NoticeTime)
                        .ToArray()
                )
                    Remove(older);
        }
        notice_list.RemoveAll(read.Contains);

        void Remove(ToastSchedule.List plan)
        {
            if (notice_list.FindIndex(x => x.id == plan.id) is var at and >= 0)
                notice_list.RemoveAt(at);
            schedule_list.Remove(plan);
        }
    }

    static bool IsAnnouncement(Toast.List toast) => toast.type == (int)ToastType.Cms;

    /// <summary>The earliest first; an announcement that was never planned is left out.</summary>
    public static List<Toast.List> SortNoticeListByNoticeTime(
        List<Toast.List> notice_list,
        List<ToastSchedule.List> schedule_list
    ) =>
        [
            .. notice_list
                .Select(x => (Toast: x, Time: IsAnnouncement(x) ? schedule_list.Find(s => s.id == x.id)?.NoticeTime : x.SendTime))
                .Where(x => x.Time != null)
                .OrderBy(x => x.Time)
                .Select(x => x.Toast),
        ];

    /// <summary>Of the due plans of a group only the latest stays.</summary>
    public static List<ToastSchedule.List> RemoveScheduleByGrouping(List<ToastSchedule.List> schedule_list)
    {
        var groups = schedule_list
            .Where(x => x.grouping_no != 0 && IsFinishTime(x.NoticeTime, GameTimer.Now))
            .GroupBy(x => x.grouping_no);
        var older = groups.SelectMany(group => group.OrderByDescending(x => x.NoticeTime).Skip(1)).ToHashSet();
        schedule_list.RemoveAll(older.Contains);
        schedule_list.Sort((a, b) => a.NoticeTime.CompareTo(b.NoticeTime));
        return schedule_list;
    }
}
