namespace KITRA.SceneShop;

public sealed partial class SceneShop
{
    // Stand-in for shop: opens the shop without choosing a lineup.
    public static void PlayShopScene(int lineupId) => PlayShopScene(Network.ShopType.Item, false);
}
