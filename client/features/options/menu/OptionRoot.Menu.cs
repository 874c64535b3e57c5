namespace KITRA.Option;

using global::System.Collections;
using KITRA.App;
using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.Network.Api;
using KITRA.Option.Modal;
using ButtonKind = KITRA.Option.TopView.ButtonKind;

public sealed partial class OptionRoot
{
    public required ModalHelp modalHelp;
    public required ModalContact modalContact;
    public required ModalOther modalOther;

    void OnClickButtonInTop(ButtonKind buttonKind)
    {
        switch (buttonKind)
        {
            case ButtonKind.Notification:
                PushView(ViewKind.Notification, false);
                break;
            case ButtonKind.System:
                PushView(ViewKind.System, false);
                break;
            case ButtonKind.UserProfile:
                PushView(ViewKind.UserProfile, false);
                break;
            case ButtonKind.Download:
                PushView(ViewKind.Download, false);
                break;
            case ButtonKind.Inherit:
                PushView(ViewKind.Inherit, false);
                break;
            case ButtonKind.Help:
                OpenModal(modalHelp);
                break;
            case ButtonKind.ContactUs:
                OpenModal(modalContact);
                break;
            case ButtonKind.Other:
                OpenModal(modalOther);
                break;
            case ButtonKind.ClearCache:
                OpenCacheClear();
                break;
            case ButtonKind.ReturnTop:
                AskForTitle();
                break;
            case ButtonKind.UserDelete:
                StartRoutine(OpenUserDeletModal());
                break;
            case ButtonKind.SubscriptionCancel:
                OpenSubscriptionCancelModal();
                break;
        }
    }

    public void OpenModal(ReusableModal? modal)
    {
        if (modal.Exists())
            RunDialog(modal.Open());
    }

    static void AskForTitle() =>
        ModalManager.Open2Button(
            Size.S,
            "",
            LocalizeManager.Get("OPTION_TO_TITLE_TEXT"),
            LocalizeManager.Get("OPTION_TO_TITLE_NO"),
            null,
            LocalizeManager.Get("OPTION_TO_TITLE_YES"),
            TitleReturn.Begin
        );

    static void OpenCacheClear() =>
        ModalCacheClear.Open(
            "",
            LocalizeManager.Get("MODAL_CACHECLEAR_TEXT"),
            LocalizeManager.Get("MODAL_CACHECLEAR_CLOSE"),
            LocalizeManager.Get("MODAL_CACHECLEAR_OK"),
            "Loading/Running_UI",
            true
        );

    IEnumerator OpenUserDeletModal()
    {
        if (ModalManager.OpenUserDeleteModal() is not { } dialog)
            yield break;
        cat.Show(CatPose.Still);
        var isConfirmed = false;
        dialog.Init(dialog.SetClose, () =>
        {
            isConfirmed = true;
            dialog.SetClose();
        });
        yield return Wait.While(() => dialog.Exists());
        var request = new UserDeleteUser();
        if (isConfirmed)
            yield return request.SendCovered();
        if (!isConfirmed || request.Status != Status.Success)
        {
            cat.Show(CatPose.Lively);
            yield break;
        }
        VemraUtil.Pf.ZorPlugin.Delete();
        NetworkManager.Close();
        ModalManager.Open1Button(
            Size.S,
            "",
            LocalizeManager.Get(
                ModalDelete.DaysLeft > 0 ? "OPTION_USERDELETE_MODAL_AFTER_DELETE" : "OPTION_USERDELETE_MODAL_DELETED"
            ),
            LocalizeManager.Get("OPTION_USERDELETE_MODAL_QUIT"),
            static () => Host.Current?.Quit()
        );
    }

    void OpenSubscriptionCancelModal()
    {
        var key = UserManager.IsVipUser() ? "OPTION_SUBSCRIPTION_CANCEL_VIP" : "OPTION_SUBSCRIPTION_CANCEL_NOT_VIP";
        ModalManager.Open2Button(
            Size.M,
            "",
            LocalizeManager.Get($"{key}_TITLE"),
            LocalizeManager.Get($"{key}_YES"),
            () => StartRoutine(Shop.ShopSubscriptionBuyController.Manage()),
            LocalizeManager.Get($"{key}_NO"),
            null,
            isBackButtonPositive: true
        );
    }
}
