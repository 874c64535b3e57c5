namespace KITRA.SceneHome.UI.NoticeWid;

using KITRA.App;
using KITRA.Common;
using KITRA.Network.Api;
using KITRA.Network.Response;
using KITRA.SceneGacha;
using VemraUtil.Scene;

// A notice waits in the reserve until it is due and its toast plays or the shade opens; only then it gets a bar.
public sealed partial class NoticeWidManager
{
    const int AutoDeleteNoticeDays = 7;

    /// <summary>For so long an app of which the player has just been told gets no further bar.</summary>
    const float QuietSeconds = 15;

    readonly List<ToastInfo> noticeReserveInfos = [];
    readonly Dictionary<HomeIcon, double> toldAt = [];
    ToastInfo? currentToastInfo;

    public static bool IsToastShown => Live?.noticeToast is { IsShowing: true };

    /// <summary>The oldest first.</summary>
    IEnumerable<ToastInfo> Due =>
        noticeReserveInfos.Where(static info => info is { IsDue: true, FitsScreen: true }).OrderBy(static info => info.Turn);

    public static void AddNotice(ToastType toastType, int optionId, int max_count) =>
        AddNotice(toastType, GameTimer.Now, optionId, max_count);

    /// <summary>Raises a notice of the game's own. The server keeps that it exists, the device what it points to.</summary>
    public static void AddNotice(ToastType toastType, DateTime noticeTime, int optionId, int max_count)
    {
        if (
            ToastInfo.CreateInGameNoticeInfo(
                toastType,
                noticeTime,
                noticeTime.AddDays(AutoDeleteNoticeDays),
                false,
                optionId,
                max_count
            )
            is not { } info
        )
            return;
        // The same letters were announced without their number.
        if (toastType == ToastType.CountGacha)
            Instance.Withdraw(ToastType.FreeGacha, optionId);
        Instance.StartRoutine(Instance.RegisterThenReserve(info));
        SaveData.Instance.noticeMng.Add((int)toastType, optionId, max_count);
    }

    void Withdraw(ToastType type, int optionId)
    {
        bool IsMeant(ToastInfo info) => info.toast_type == type && info.optionId == optionId;
        var waiting = noticeReserveInfos.RemoveAll(IsMeant);
        var bar = barList.Find(bar => IsMeant(bar.NoticeInfo));
        if (bar != null)
            RemoveNoticeBar(bar);
        if (waiting > 0 || bar != null)
            ReportView(type, 0, ViewType.Deleted);
    }

    IEnumerator RegisterThenReserve(ToastInfo info)
    {
        yield return Register(info);
        RegistReserveNoticeInfo(info);
    }

    static IEnumerator Register(ToastInfo info)
    {
        var api = new InfoSetToast
        {
            post_data =
            {
                toast_type = (int)info.toast_type,
                toast_id = info.toast_id,
                toast_datetime = info.noticeTime.ToDateText(),
            },
        };
        yield return api.Send(QueueType.Less);
    }

    /// <summary>Rebuilds the shade from the lists that came with the home data.</summary>
    public static void UpdateNotice() => Live?.Rebuild();

    void Rebuild()
    {
        foreach (var bar in barList.ToArray())
            RemoveNoticeBar(bar);
        List<Toast.List> rows = [.. ToastDataManager.GetToasts()];
        List<ToastSchedule.List> schedules = [.. ToastDataManager.GetToastSchedules()];
        ToastDataManager.RemoveReadedNotice(rows, schedules);
        foreach (var row in ToastDataManager.SortNoticeListByNoticeTime(rows, schedules))
            if (row.type == (int)ToastType.Cms)
                RestoreAnnouncement(row.id, schedules);
            else if (!IsRegisteredNoticeToast((ToastType)row.type))
                RestoreNotice(row);
        foreach (var schedule in ToastDataManager.RemoveScheduleByGrouping(schedules))
            RegistReserveNoticeInfo(ToastInfo.CreateInCmsNoticeInfo(schedule, true));
    }

    void RestoreAnnouncement(int id, List<ToastSchedule.List> schedules)
    {
        if (
            schedules.Find(other => other.id == id) is not { } schedule
            || ToastInfo.CreateInCmsNoticeInfo(schedule, false) is not { } info
        )
            return;
        AddNoticeBar(info);
        schedules.RemoveAll(other =>
            other == schedule
            || schedule.grouping_no != 0 && other.grouping_no == schedule.grouping_no && other.LimitTime <= schedule.LimitTime
        );
    }

    void RestoreNotice(Toast.List row)
    {
        var saved = SaveData.Instance.noticeMng.Get(row.type);
        // After a move to this device nobody knows which event it means, or how many letters.
        if (saved == null && (ToastType)row.type is ToastType.EventLast or ToastType.CountGacha)
            return;
        var info = ToastInfo.CreateInGameNoticeInfo(
            (ToastType)row.type,
            row.SendTime,
            row.LimitTime,
            false,
            saved?.optionID ?? 0,
            saved?.optionNo ?? 0
        )!;
        if (row.SendTime <= GameTimer.Now)
            AddNoticeBar(info);
        else
            RegistReserveNoticeInfo(info);
    }

    bool IsRegisteredNoticeToast(ToastType type) => noticeReserveInfos.Exists(info => info.toast_type == type);

    /// <summary>Keeps one notice for each kind and one for each announcement: the later.</summary>
    void RegistReserveNoticeInfo(ToastInfo? info)
    {
        if (info == null)
            return;
        noticeReserveInfos.RemoveAll(other => IsSame(other, info));
        noticeReserveInfos.Add(info);
    }

    static bool IsSame(ToastInfo a, ToastInfo b) => a.toast_type == b.toast_type && a.toast_id == b.toast_id;

    bool IsPlayNoticeToast => enableNoticeToast && NoticeToast.MayCome;

    IEnumerator PlayNoticeToastProc()
    {
        while (true)
        {
            yield return BarPlace.Settle(() => IsPlayNoticeToast);
            if (TakeToast() is not { } info || !noticeToast.Exists())
                continue;
            yield return noticeToast.PlayOpenToast(info, TakeToast, () => Due.Count());
            if (noticeToast.IsCutShort && currentToastInfo is { } unread)
                ShowAgain(unread);
        }
    }

    /// <summary>What was broken off by a dialog or another screen comes again after it, unless its kind has newer news.</summary>
    void ShowAgain(ToastInfo unread)
    {
        toldAt.Remove(unread.app_type);
        if (!noticeReserveInfos.Exists(other => IsSame(other, unread)))
            noticeReserveInfos.Add(unread);
    }

    /// <summary>The next notice for the bar, if there may be one now. What is not worth a bar goes to the shade at once.</summary>
    ToastInfo? TakeToast()
    {
        while (IsPlayNoticeToast && HangUpNext() is { } info)
        {
            if (
                info.IsDone
                || IsInItsApp(info)
                || Clock.Time < toldAt.GetValueOrDefault(info.app_type, double.MinValue) + QuietSeconds
            )
                continue;
            SetTold(info.app_type);
            currentToastInfo = info;
            return info;
        }
        return null;
    }

    /// <summary>Moves the oldest notice that is due to the shade.</summary>
    ToastInfo? HangUpNext()
    {
        if (Due.FirstOrDefault() is not { } info)
            return null;
        noticeReserveInfos.Remove(info);
        AddNoticeBar(info);
        TellApps(info);
        return info;
    }

    /// <summary>The player has just read of that app: what else is new there waits in the shade.</summary>
    public static void SetTold(HomeIcon app) => Live?.toldAt[app] = Clock.Time;

    /// <summary>The screen says so itself, and a tap would lead nowhere. All maps are one scene.</summary>
    static bool IsInItsApp(ToastInfo info) => info.scene_id == SceneManager.CurrentSceneId && info.scene_id != SceneId.SceneQuest;

    /// <summary>What a notice announces must not be missing from its app's cached data.</summary>
    void TellApps(ToastInfo info)
    {
        if (info is { targetType: AccessType.Gacha, optionId: not 0 })
            SceneGacha.option.InitCheckGachaIdListAdd(info.optionId);
        if (info.toast_type == ToastType.Chat && HomeSystem.IsInHome)
            StartRoutine(UpdateChatBadge());
    }

    static IEnumerator UpdateChatBadge()
    {
        yield return new CharacterGetChat().Send(QueueType.Less);
        if (HomeSystem.IsInHome)
            HomeSystem.UpdateAppIconBadge(HomeIcon.Chat);
    }
}
