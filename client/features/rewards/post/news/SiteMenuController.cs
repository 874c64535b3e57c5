namespace KITRA.ScenePost.UI;

using KITRA.Common;
using KITRA.Modal;
using KITRA.Network.Api;
using Info = KITRA.Network.Response.Info;

/// <summary>The links tab. It is filled while hidden.</summary>
public sealed class SiteMenuController : UIBase
{
    public required BannerBar bannerBarPrefab;
    public required Text textNone;

    readonly List<BannerBar> list = [];
    ToggleMenu? siteToggle;

    protected override void OnEnable()
    {
        foreach (var (index, bar) in list.Index())
            ListEntrance.Show(bar.Node, index);
    }

    public void Initialize(ToggleMenu toggle)
    {
        siteToggle = toggle;
        foreach (var link in InfoDataManager.UrlDatas)
        {
            if (Instantiate(bannerBarPrefab, bannerBarPrefab.Node.Parent) is not { } bar)
                break;
            bar.Node.Name = $"Link{link.id}";
            bar.Node.Active = true;
            bar.Init(link);
            bar.OnOpen = OpenSite;
            list.Add(bar);
        }
        UpdateView();
    }

    void UpdateView()
    {
        textNone.Node.Active = list.Count == 0;
        siteToggle?.BadgeNum = InfoDataManager.UrlDatas.Count(link => link.IsNew);
    }

    void OpenSite(Info.Url link)
    {
        new InfoViewInfo { post_data = { info_id = link.id } }.Send(QueueType.Sync);
        link.is_new = 0;
        ModalManager.OpenBrowser(link.url);
        UpdateView();
    }
}
