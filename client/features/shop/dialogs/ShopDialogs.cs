namespace KITRA.Modal;

using KITRA.Sale.Modal;
using KITRA.Shop.Vip;

public static class ShopDialogs
{
    extension(ModalManager)
    {
        /// <summary>The empty sale dialog, hidden until its controller has filled it.</summary>
        public static ModalSale? OpenSale() => ModalManager.Open<ModalSale>("Modal/Modal_Sale");

        /// <summary>VIP is on offer here, or the player has it: else no screen speaks of it.</summary>
        public static bool ShowsVip => ResponseCache.ShopGetList?.IsVip() == true || UserManager.IsVipUser();

        /// <summary>A button that leads here is shown only while ShowsVip says so.</summary>
        public static ModalVip? OpenVip() => ModalManager.Open<ModalVip>("Modal/Modal_VIP", prepare: dialog => dialog.Init());
    }
}
