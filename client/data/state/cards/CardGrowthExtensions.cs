/*
 * Compares the player's total of virtual currency items with an exceed row's price.
 */
namespace KITRA.Data;

using KITRA.Network.Response;

static class CardGrowthExtensions
{
    extension(CardExceed.Exceed row)
    {
        public bool IsEnoughMoney() => ItemDataManager.TotalCountByItemType(ItemType.Virtual) >= row.money;
    }
}
