// What the header asks of the shop. Until its purchase dialogs exist, a purchase ends at once with nothing bought.

namespace KITRA.Shop
{
    using System.Collections;

    /// <summary>Buys AP for paid currency.</summary>
    public sealed partial class ShopSupplyApController : UIBase
    {
        public IEnumerator Supply(Action onFinish, int defaultPayCount)
        {
            onFinish();
            yield break;
        }
    }

    /// <summary>Changes paid currency into free currency.</summary>
    public sealed partial class ShopSupplyVirtualController : UIBase
    {
        public IEnumerator Supply(Action onFinish, int defaultPayCount, bool isEventTop)
        {
            onFinish();
            yield break;
        }
    }
}

namespace KITRA.SceneShop
{
    using KITRA.Network;
    using KITRA.SceneHome.App;
    using KITRA.SplashScreen;
    using VemraUtil.Scene;

    public sealed partial class SceneShop
    {
        /// <summary>Opens the shop on one of its tabs; nothing happens inside the shop.</summary>
        public static void PlayShopScene(ShopType shopType, bool bFromAdv)
        {
            if (SceneManager.CurrentSceneId != SceneId.SceneShop)
                AppSceneManager.LoadAppScene(SceneId.SceneShop, SplashScreenManager.TextureType.SHOP);
        }
    }
}
