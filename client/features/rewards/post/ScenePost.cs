namespace KITRA.ScenePost;

using KITRA.Modal;
using KITRA.Network.Api;
using KITRA.SceneHome;
using KITRA.ScenePost.UI;
using VemraUtil;
using Info = KITRA.Network.Response.Info;
using Launcher = KITRA.Launcher.Launcher;

/// <summary>The post box app: presents, news and links, as home's last answer brought them.</summary>
public sealed class ScenePost : AppSceneBase
{
    public required HeaderUI headerUI;
    public required ToggleMenu togglePresent,
        toggleInfo,
        toggleSite;
    public required PresentMenuController presentMenu;
    public required InfoMenuController infoMenu;
    public required SiteMenuController siteMenu;

    public override string LocalizeLabel => "HOME_APP_POST";
    public override SceneId SceneID => SceneId.ScenePost;
    public override string BgmPath => DressupSetManager.GetBgmPathByHomeChara();

    public override IEnumerator Prepare()
    {
        yield return Wait.While(NetworkManager.ExistQueue<InfoGetHomeData>);
        InitializeTab(togglePresent, "POST_TAB_PRESENT", presentMenu, true);
        InitializeTab(toggleInfo, "POST_TAB_INFO", infoMenu, true);
        InitializeTab(toggleSite, "POST_TAB_SITE", siteMenu, false);
        headerUI.Initialize(SetReturnPrevApp, SetReturnHome);
        presentMenu.Initialize(togglePresent);
        infoMenu.Initialize(toggleInfo);
        infoMenu.ViewInfo = ViewInfo;
        siteMenu.Initialize(toggleSite);
        togglePresent.IsOn = true;
        togglePresent.Interactable = false;
        Launcher.Enable = true;
    }

    public override IEnumerator Intro()
    {
        EventSystemInstance.Enabled = true;
        presentMenu.StartGuide();
        yield break;
    }

    public override IEnumerator Release() => WaitReceivePresent();

    public override IEnumerator InterrputBeforePrepare() => WaitReceivePresent();

    /// <summary>Wait for the claim's answer before leaving: home would fetch the presents again and still list the claimed ones.</summary>
    static IEnumerator WaitReceivePresent()
    {
        yield return Wait.While(NetworkManager.ExistQueue<InfoGetPresent>);
    }

    void ViewInfo(Info.List info) => StartRoutine(ModalManager.OpenNotification(info));

    static void InitializeTab(ToggleMenu tab, string titleKey, Component list, bool bNumber) =>
        tab.Initialize(
            LocalizeManager.Get(titleKey),
            isOn =>
            {
                SetActive(list, isOn);
                tab.Interactable = !isOn;
            },
            bNumber
        );
}
