// Stand-in for shop: what battle preparation calls; nothing is offered or bought.

namespace KITRA.Shop
{
    using System.Collections;

    public static class ApiManager
    {
        /// <summary>
        /// Ends on its first step without requesting or storing a list, so a caller that waits for
        /// it simply goes on.
        /// </summary>
        public static IEnumerator EnsureShopList()
        {
            yield break;
        }

        /// <summary>
        /// The callback is not invoked, so only the end of the routine tells a caller that the
        /// trade step is over.
        /// </summary>
        public static IEnumerator ShopTrade(int lineupId, Action<Network.Api.ShopTrade>? callback)
        {
            yield break;
        }
    }

    public static class ShopShortageController
    {
        public static IEnumerator ShortageProc(
            int shortageCount,
            Network.ItemType toShopItemType,
            Action? onOk,
            Action? onCancel,
            Action? onShop,
            bool isShopVisible,
            Engine.Node? parent
        )
        {
            // Answers at once as if the player had declined, whatever the shortage: onOk and
            // onShop do not run, and a null onCancel just ends the routine.
            onCancel?.Invoke();
            yield break;
        }
    }

    public sealed partial class ShopSupplyApController
    {
        /// <summary>
        /// The shortage is ignored: 50 missing gives 0, just as 0 missing does.
        /// </summary>
        public static int CalcDefaultPayCount(int shortageCount) => 0;
    }
}

namespace KITRA.Shop.UI
{
    public sealed class ProductUI : UIBase
    {
        public bool EnableParticleS { get; set; }
        public bool EnableParticleL { get; set; }

        public void Init(
            Network.Response.Shop.List.Lineup lineup,
            Network.Response.MasterShop.List.Lineup lineupMaster,
            Action onClick_Buy,
            bool isExchange,
            bool isActiveCharaImage
        ) { }

        public void UpdateInfo() { }
    }
}

namespace KITRA.Modal
{
    public sealed class ModalVip
    {
        public Action? onShopAction;
    }

    public sealed partial class ModalManager
    {
        /// <summary>
        /// Returns null, so a caller has to check the result before it sets onShopAction.
        /// </summary>
        public static ModalVip? OpenVip() => null;
    }
}
