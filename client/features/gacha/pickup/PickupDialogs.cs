namespace KITRA.Modal;

using KITRA.Modal.Pickup;
using KITRA.Network.Response;

public static class PickupDialogs
{
    extension(ModalManager)
    {
        public static ModalPickup? OpenPickup(AppealCard? appealCard, ModalPickup.From from, bool bRevival = false) =>
            ModalManager.Open<ModalPickup>("Modal/Modal_Pickup", prepare: dialog => dialog.Open(appealCard, from, bRevival));

        public static ModalCharaGacha? OpenCharaGacha(GachaDataManager.GachaData? gachaData) =>
            ModalManager.Open<ModalCharaGacha>("Modal/Modal_CharaGacha", prepare: dialog => dialog.Open(gachaData));
    }
}
