namespace KITRA.ScenePost.UI;

using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Network.Api;
using Info = KITRA.Network.Response.Info;

/// <summary>The news tab. It is filled while hidden.</summary>
public sealed class InfoMenuController : UIBase
{
    [Runtime]
    public Action<Info.List>? ViewInfo;
    public required InfoBar infoBarPrefab;
    public required ScrollView scrollRect;
    public required KITRA.Modal.Button buttonOpenAllInfo;
    public required Text textNone;

    readonly List<InfoBar> list = [];
    ToggleMenu? infoToggleMenu;

    protected override void OnCreate() =>
        buttonOpenAllInfo.Init(LocalizeManager.Get("POST_BUTTON_READED_ALL_INFO"), ReadedAllInfo, false);

    protected override void OnEnable()
    {
        UpdateView();
        foreach (var (index, bar) in list.Index())
            ListEntrance.Show(bar.Node, index);
    }

    public void Initialize(ToggleMenu toggle)
    {
        RefleshView();
        infoToggleMenu = toggle;
        foreach (var notice in InfoDataManager.InfoDatas)
            if (notice.Data is { } info)
                AddBar(info);
        UpdateView();
    }

    void RefleshView()
    {
        list.ForEach(bar => bar.Node.Destroy());
        list.Clear();
    }

    void AddBar(Info.List info)
    {
        if (Instantiate(infoBarPrefab, scrollRect.Content) is not { } bar)
            return;
        bar.Node.Name = $"Notice{info.id}";
        bar.Node.Active = true;
        bar.Initialize(info);
        bar.OnOpen = OpenInfo;
        list.Add(bar);
    }

    void UpdateView()
    {
        var unread = UnreadInfoCount();
        textNone.Node.Active = list.Count == 0;
        buttonOpenAllInfo.ButtonInteractable = unread > 0;
        infoToggleMenu?.BadgeNum = unread;
    }

    int UnreadInfoCount() => list.Count(bar => !bar.IsRead);

    void OpenInfo(InfoBar bar) => StartRoutine(OpenInfoProc(bar));

    void ReadedAllInfo() => StartRoutine(ReadedAllInfoProc());

    IEnumerator OpenInfoProc(InfoBar bar)
    {
        yield return MarkRead([bar]);
        ViewInfo?.Invoke(bar.Info!);
    }

    IEnumerator ReadedAllInfoProc()
    {
        yield return MarkRead(list.FindAll(bar => !bar.IsRead));
        if (UnreadInfoCount() == 0)
            ToastCommonManager.SetToastCommon(LocalizeManager.Get("POST_READED_ALL_INFO"));
    }

    /// <summary>Those that the server refuses stay unread.</summary>
    IEnumerator MarkRead(List<InfoBar> bars)
    {
        LoadingManager.SetSimpleLoading(true, false, true, false);
        foreach (var bar in bars)
        {
            var api = new InfoViewInfo { post_data = { info_id = bar.Info!.id } };
            yield return api.Send(QueueType.Sync);
            if (api.Status != Status.Success)
                continue;
            InfoDataManager.ViewInfo(bar.Info.id);
            bar.IsRead = true;
        }
        LoadingManager.SetSimpleLoading(false, false, true, false);
        UpdateView();
    }
}
