namespace KITRA.SceneTitle;

using KITRA.Common.Loading;
using KITRA.Common.Tab;
using KITRA.Modal;
using KITRA.Network.Api;
using KITRA.ScenePost.UI;
using Info = KITRA.Network.Response.Info;

/// <summary>The noticeboard: news, and links out of the game.</summary>
public sealed class ModalNotificationList : ModalBase
{
    public required InfoBar mailBarPrefab;
    public required BannerBar bannerBarPrefab;
    public required Text textNone;
    public required TabToggle toggleNews,
        toggleSite;

    /// <summary>What each tab shows.</summary>
    public required Node newsRoot,
        siteRoot;
    public required KITRA.Modal.Button buttonClose;
    bool bClose;

    protected override void OnCreate()
    {
        base.OnCreate();
        mailBarPrefab.Node.Active = false;
        bannerBarPrefab.Node.Active = false;
        SetText(toggleNews.textTabName, LocalizeManager.Get("TITLE_NEWS_TITLE"));
        SetText(toggleSite.textTabName, LocalizeManager.Get("TITLE_SITE_TITLE"));
        textNone.Value = LocalizeManager.Get("TITLE_NEWS_NONE");
        buttonClose.Init(LocalizeManager.Get("TITLE_NEWS_CLOSE"), CloseAction);
        buttonBg?.SetButtonListener(CloseAction);
        if (toggleNews.Exists())
            toggleNews.OnToggleChange = isOn =>
            {
                if (isOn)
                    Show(true);
            };
        if (toggleSite.Exists())
            toggleSite.OnToggleChange = isOn =>
            {
                if (isOn)
                    Show(false);
            };
    }

    protected override void OnEnable() => BackButtonManager.SetBackAction(CloseAction);

    void CloseAction() => bClose = true;

    void Show(bool isNews)
    {
        newsRoot.Active = isNews;
        siteRoot.Active = !isNews;
        textNone.Node.Active = isNews
            ? !mailBarPrefab.Exists() || InfoDataManager.InfoDatas.Count == 0
            : !bannerBarPrefab.Exists() || InfoDataManager.UrlDatas.Count == 0;
    }

    protected override IEnumerator? OnFirstFrame() => Run();

    IEnumerator Run()
    {
        foreach (var info in InfoDataManager.InfoDatas)
            if (info.Data != null && Instantiate(mailBarPrefab, mailBarPrefab.Node.Parent) is { } row)
            {
                SetActive(row, true);
                row.Initialize(info.Data);
                row.OnOpen = Read;
            }
        foreach (var link in InfoDataManager.UrlDatas)
            if (Instantiate(bannerBarPrefab, bannerBarPrefab.Node.Parent) is { } row)
            {
                SetActive(row, true);
                row.Init(link);
                row.OnOpen = Visit;
            }
        Show(true);
        yield return Open();
        LoadingManager.SetSimpleLoading(false);
        yield return Wait.Until(() => bClose);
        yield return Close();
        Node.Destroy();
    }

    static void Tell(int id) =>
        new InfoViewInfo { IsSkipMaintenanceAndAppUpdate = true, post_data = { info_id = id } }.Send(false);

    void Read(InfoBar row)
    {
        Tell(row.Info!.id);
        row.IsRead = true;
        StartRoutine(ModalManager.OpenNotification(row.Info));
    }

    static void Visit(Info.Url link)
    {
        Tell(link.id);
        ModalManager.OpenBrowser(link.url);
    }
}
