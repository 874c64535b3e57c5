namespace KITRA.SceneZuderIrir;

using KITRA.Modal;
using KITRA.Network.Api;
using KITRA.SceneHome;
using KITRA.SceneHome.UI;
using KITRA.Tutorial;
using Launcher = KITRA.Launcher.Launcher;

/// <summary>The video app: a list of short films that are streamed from the content server.</summary>
public sealed class SceneZuderIrir : AppSceneBase
{
    public required ZuderIrirViewController zuderIrirVC;

    /// <summary>The VIP dialog led to the shop, and opens again on the way back.</summary>
    bool bOpenModalVip;
    PhoneUIManager.RenderType prevPhoneUIRenderType;

    /// <summary>The video that is scrolled into view when the app opens; 0 for none.</summary>
    public int InitMovieId => Opening.Id;

    public override string LocalizeLabel => "HOME_APP_ZUDERIRIR";
    public override SceneId SceneID => SceneId.SceneZuderIrir;
    public override string BgmPath => DressupSetManager.GetBgmPathByHomeChara();

    public override IEnumerator Prepare()
    {
        prevPhoneUIRenderType = PhoneUIManager.Instance?.CurrentRenderType ?? prevPhoneUIRenderType;
        yield return ShowList();
        Launcher.Enable = true;
    }

    IEnumerator ShowList()
    {
        zuderIrirVC.Node.Active = true;
        if (MovieDataManager.IsNeedApi())
            yield return new InfoGetMovieList().Send(QueueType.Less);
        zuderIrirVC.Prepare(this);
    }

    public override IEnumerator Intro()
    {
        SetPhoneUI(PhoneUIManager.RenderType.TypeZuderIrirHeader);
        yield return TutorialManager.IntroduceOnce(TutorialType.Zuderirir);
    }

    public override IEnumerator Interrput()
    {
        // A film that has ended would still cover the list on the way back, with the app's music under it.
        zuderIrirVC.zuderIrirPlayer.Close();
        yield return Wait.While(() => zuderIrirVC.zuderIrirPlayer.Node.Active);
        zuderIrirVC.DestroyAllItems();
        zuderIrirVC.Node.Active = false;
        SetPhoneUI(prevPhoneUIRenderType);
        yield return base.Interrput();
    }

    public override IEnumerator Resume()
    {
        yield return ShowList();
        if (bOpenModalVip)
            OpenModalVip();
        bOpenModalVip = false;
    }

    public override IEnumerator Release()
    {
        SetPhoneUI(prevPhoneUIRenderType);
        return base.Release();
    }

    static void SetPhoneUI(PhoneUIManager.RenderType type) => PhoneUIManager.Instance?.CurrentRenderType = type;

    public void OpenModalVip()
    {
        if (ModalManager.OpenVip() is not { } dialog)
            return;
        dialog.onShopAction = () => bOpenModalVip = true;
        dialog.onJoinedAction = () => zuderIrirVC.Prepare(this);
    }

    /// <summary>Says that a video has been withdrawn.</summary>
    public static void OpenModalPublicLimit(Action onClosed) =>
        ModalManager.Open1Button(
            Size.S,
            "",
            LocalizeManager.Get("ZUDERIRIR_MODAL_PUBLICLIMIT_TEXT"),
            LocalizeManager.Get("ZUDERIRIR_MODAL_PUBLICLIMIT_BUTTON"),
            onClosed
        );
}
