/*
 * Shows a popup's picture and offers the buttons that its data calls for. Init hands the id and
 * the move callback to InitPopup, loads the picture, and passes each needed button to Offer, which
 * shows it and sets label and action. Actions that change the place are wrapped in MoveScene; the
 * browser and the pickup list open directly.
 */
namespace KITRA.Modal;

using KITRA.Common;
using KITRA.Modal.Pickup;

/// <summary>A popup of the server as a picture, with buttons that lead to what it announces.</summary>
public sealed partial class ModalBanner : PopupModal
{
    public required RawPicture imageBanner;
    public required Node imageBannerDefault;
    public required Button buttonShop,
        buttonWeb,
        buttonEvent,
        buttonPickup;

    public void Init(PopupDataManager.PopupData? popupData, Action? onMoveScene, bool bViewHideBar)
    {
        InitPopup(popupData?.PopupID ?? 0, onMoveScene, bViewHideBar);
        if (popupData == null)
            return;
        PictureRequest.Load(popupData.ImagePath, imageBanner, imageBannerDefault);
        var type = (PopupType)popupData.PopupType;
        if (type == PopupType.URL)
            Offer(buttonWeb, "MODAL_BANNER_BUTTON_WEB", () => ModalManager.OpenBrowser(popupData.Url));
        // A lineup leads to the shop by TargetID, and its event target is then not looked at.
        // Otherwise the pattern below fails on null, so a popup without a target gets no event
        // button.
        if (type == PopupType.Lineup)
            Offer(buttonShop, "MODAL_BANNER_BUTTON_SHOP", () => MoveScene(() => ToShopScene(popupData.TargetID)));
        else if (TargetOf(popupData) is var (labelKey, move))
            Offer(buttonEvent, labelKey, () => MoveScene(move));
        if (popupData.AppealCard is { CardCount: > 0 } cards)
            Offer(buttonPickup, "MODAL_BANNER_BUTTON_PICKUP", () => ModalManager.OpenPickup(cards, ModalPickup.From.Banner));
    }

    static void Offer(Button? button, string labelKey, Action action)
    {
        SetActive(button, true);
        button?.Init(LocalizeManager.Get(labelKey), action, false);
    }
}
