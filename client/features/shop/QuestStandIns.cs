// Stand-in for shop: what the chapter map calls; no sale is shown and the shop does not open.

namespace KITRA.Sale
{
    using System.Collections;
    using KITRA.Network.Response;

    public static class GuerillaSaleController
    {
        public static IEnumerator Execute(GuerillaSale.List[]? listGuerillaSales)
        {
            yield break;
        }
    }

    public static class TimeLimitSaleController
    {
        public static IEnumerator Execute(Sale.List sale, bool view, Action? onShop, bool notice, bool hideBar, int popupId)
        {
            yield break;
        }
    }
}

namespace KITRA.SceneShop
{
    public sealed partial class SceneShop
    {
        public static void PlayShopScene(Network.ItemType itemType) { }
    }
}
