namespace KITRA.Modal;

using KITRA.Sale.Modal;
using KITRA.Shop.Vip;

public sealed partial class ModalManager
{
    /// <summary>The empty sale dialog, hidden until its controller has filled it.</summary>
    public static ModalSale? OpenSale() => Open<ModalSale>("Modal/Modal_Sale");

    public static ModalVip? OpenVip() => Open<ModalVip>("Modal/Modal_VIP", prepare: dialog => dialog.Init());
}
