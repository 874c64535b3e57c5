/*
 * Sends shop/getList and lets the answer search its own shop.list; the lookups accept a null list.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Fetches the shops.</summary>
public class ShopGetList : Base<ShopGetListRequest, ShopGetList.ResponseData>
{
    public override string ApiPath => "shop/getList";

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
        public Shop shop = new();
        public MetaFile meta_file = new();
        public User user = new();

        /// <summary>
        /// A null list gives null here, so GetByShopType runs only once shops have arrived.
        /// </summary>
        public Shop.List[]? GetShopByShopType(int shopType) => shop.list == null ? null : shop.GetByShopType(shopType);

        /// <summary>
        /// Takes the first match in shop order, or null. With bCheckDisplay, a hidden or expired
        /// lineup is passed over and the search goes on to the next shop; without it, such a lineup
        /// is returned too.
        /// </summary>
        public Shop.List.Lineup? GetLineup(int lineupId, bool bCheckDisplay) =>
            shop
                .list?.Select(x => x.Get(lineupId))
                .FirstOrDefault(x => x != null && (!bCheckDisplay || x.IsDisplay() && !x.IsCloseTimeOver()));

        /// <summary>
        /// Only the last Vip shop that has lineups counts; one displayed lineup in it is enough. No
        /// list or no such shop gives false.
        /// </summary>
        public bool IsVip() =>
            shop.list?.LastOrDefault(x => x.shop_type == (int)ShopType.Vip && x.lineup.Length > 0)?.lineup.Any(x => x.IsDisplay())
            ?? false;
    }
}
