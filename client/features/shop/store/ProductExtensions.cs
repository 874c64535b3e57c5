namespace KITRA.Data;

using KITRA.Util.Purchasing;
using Lineup = KITRA.Network.Response.Shop.List.Lineup;

static class ProductExtensions
{
    /// <summary>The store sells it.</summary>
    public static bool IsValidProduct(this Lineup row) => row.IsProduct() && PurchaseManager.HasProduct(row.product_id);
}
