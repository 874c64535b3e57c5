namespace KITRA.Popup;

using KITRA.Modal;
using KITRA.Network.Api;
using KITRA.Sale;
using KITRA.SceneHome.UI.NoticeWid;

/// <summary>Shows a popup of the server in the dialog that fits it, and waits until that has closed.</summary>
public static class ViewPopupManager
{
    public static IEnumerator Execute(PopupDataManager.PopupData data, Action? onMoveScene, bool bViewHideBar)
    {
        new InfoViewPopup { post_data = { popup_id = data.PopupID } }.Send(false);
        data.IsPopup = false;
        switch ((PopupType)data.PopupType)
        {
            case PopupType.Movie:
                var video = ModalManager.OpenZuderirirModal();
                video?.Init(data, onMoveScene, bViewHideBar);
                yield return Wait.While(() => video.Exists());
                break;
            case PopupType.Sale:
                if (SaleDataManager.Get(data.TargetID)?.Data is { } sale)
                    yield return TimeLimitSaleController.Execute(sale, true, onMoveScene, true, bViewHideBar, data.PopupID);
                break;
            default:
                var banner = ModalManager.OpenBanner();
                banner?.Init(data, onMoveScene, bViewHideBar);
                yield return Wait.While(() => banner.Exists());
                break;
        }
        if (ModalBanner.AppOf(data) is { } app)
            NoticeWidManager.SetTold(app);
        yield return Wait.Frames(2);
    }
}
