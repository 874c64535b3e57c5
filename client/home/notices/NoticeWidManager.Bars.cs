namespace KITRA.SceneHome.UI.NoticeWid;

using KITRA.Network.Api;

public sealed partial class NoticeWidManager
{
    /// <summary>What the server is told that the player did with a notice.</summary>
    enum ViewType
    {
        Opened = 1,
        Deleted,
    }

    public NoticeBar? barTemplate;
    public Node? barRoot;

    /// <summary>The newest first.</summary>
    readonly List<NoticeBar> barList = [];

    /// <summary>The shade holds one bar for each kind of notice and one for each group of announcements.</summary>
    void AddNoticeBar(ToastInfo info)
    {
        var bar = barList.Find(bar =>
            IsSame(bar.NoticeInfo, info) || info.groupNo != 0 && bar.NoticeInfo.groupNo == info.groupNo
        );
        if (bar == null)
        {
            bar = Instantiate(barTemplate, barRoot);
            if (bar == null)
                return;
            bar.DeleteNoticeAction = OnDeleteNoticeBar;
            bar.PlaySceneAction = OnPlaySceneNoticeBar;
            SetActive(bar, true);
            barList.Add(bar);
        }
        bar.Initialize(info);
        if (info.callRegistApi)
            StartRoutine(Register(info));
        barList.Sort((a, b) => b.NoticeInfo.Turn.CompareTo(a.NoticeInfo.Turn));
        barList.ForEach(one => one.Node.SetLast());
        SetActive(textNoticeNone, false);
    }

    public static void RemoveNoticeBar(NoticeBar bar)
    {
        bar.Node.Destroy();
        Live?.barList.Remove(bar);
        SetActive(Live?.textNoticeNone, Live?.barList.Count == 0);
    }

    /// <summary>Slides a deleted bar out; those below close the gap.</summary>
    public static void BarSlideProc(NoticeBar bar) => Live?.StartRoutine(Live.SlideOut(bar));

    IEnumerator SlideOut(NoticeBar bar)
    {
        UIBase.SetButtonInteractable(buttonClose, false);
        bar.PlayBarOutAnim();
        yield return Wait.While(() => bar.IsPlayingAnim);
        foreach (var below in barList.SkipWhile(other => other != bar).Skip(1))
            below.PlaySlideAnim();
        RemoveNoticeBar(bar);
        UIBase.SetButtonInteractable(buttonClose, true);
    }

    void OnClickNoticeAppButton()
    {
        if (currentToastInfo is not { scene_id: not SceneId.Max } info)
            return;
        SePlayer.PlaySE(SeId.DecideBig, false);
        PlayAppScene(noticeToast?.ToastPosition ?? default, info);
        noticeToast?.PlayCloseToast();
        if (barList.Find(bar => IsSame(bar.NoticeInfo, info)) is { } itsBar)
            RemoveNoticeBar(itsBar);
        AddViewToastCalls(info, ViewType.Opened);
    }

    void OnPlaySceneNoticeBar(NoticeBar bar)
    {
        var info = bar.NoticeInfo;
        PlayAppScene(bar.Rect.Position, info);
        ReportView(info.toast_type, info.toast_id, ViewType.Opened);
    }

    void OnDeleteNoticeBar(NoticeBar bar)
    {
        AddViewToastCalls(bar.NoticeInfo, ViewType.Deleted);
    }

    /// <summary>Reports a notice, or all of its group.</summary>
    static void AddViewToastCalls(ToastInfo info, ViewType view)
    {
        if (info.groupNo == 0)
            ReportView(info.toast_type, info.toast_id, view);
        else
            foreach (var schedule in ToastDataManager.GetToastSchedules().Where(schedule => schedule.grouping_no == info.groupNo))
                ReportView(ToastType.Cms, schedule.id, view);
    }

    static void ReportView(ToastType type, int id, ViewType view) =>
        new InfoViewToast
        {
            post_data =
            {
                toast_type = (int)type,
                toast_id = id,
                view_type = (int)view,
            },
        }.Send(false);
}
