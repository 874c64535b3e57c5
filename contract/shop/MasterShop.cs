/*
 * Holds the master tables of the shop: shops with their lineups, sales, banners and spending
 * limits by age. The rows come in the inherited list, which can be null, so the lookups on
 * MasterShop check for that and then scan from the front. Shop, sale and age rows also give a
 * table name and a key through IMaster; banner rows do not.
 */
namespace KITRA.Network.Response;

/// <summary>The shops and all they ever sell.</summary>
public partial class MasterShop : PlainTable<MasterShop.List>
{
    /// <summary>
    /// True for null as well as for no rows, which is why GetByShopType may use the list unchecked
    /// after it.
    /// </summary>
    public bool IsLineupListNullOrEmpty => list is not { Length: > 0 };

    public List? Get(int shop_id) => list?.FirstOrDefault(x => x.shop_id == shop_id);

    /// <summary>
    /// Null when there are no shops, but an empty array when there are shops and none has the type;
    /// callers have to handle both.
    /// </summary>
    public List[]? GetByShopType(int shop_type) =>
        IsLineupListNullOrEmpty ? null : [.. list!.Where(x => x.shop_type == shop_type)];

    /// <summary>The kind of shop that sells a lineup; of several the lowest.</summary>
    public ShopType GetShopType(int lineupId) =>
        (ShopType?)list?.Where(x => x.Get(lineupId) != null).MinBy(x => x.shop_type)?.shop_type ?? ShopType.Special;

    public partial class List : IMaster
    {
        static string IMaster.Table => "master_shop";
        int IMaster.Key => shop_id;

        public int shop_id,
            shop_type;
        public string shop_title = "";
        public Lineup[] lineup = [];

        public bool IsLineupNullOrEmpty => lineup.Length == 0;

        /// <summary>
        /// The first match wins and null means not sold here; GetShopType picks its shops by that
        /// null.
        /// </summary>
        public Lineup? Get(int lineupId) => lineup.FirstOrDefault(x => x.lineup_id == lineupId);
    }
}

/// <summary>Sales for a time, and those that something the player did opens.</summary>
public class MasterSale : PlainTable<MasterSale.List>
{
    public class List : IMaster
    {
        static string IMaster.Table => "master_sale";
        int IMaster.Key => sale_id;

        public int sale_id;
        public string sale_code = "";
        public int sale_type,
            icon_type,
            lineup_id,
            is_buy;
        public string url = "";
        public Lineup[] lineup = [];

        /// <summary>
        /// Matches the sale's own lineup_id or one in its lineup array. A sale whose lineup_id was
        /// left at 0 also holds the id 0.
        /// </summary>
        public bool Holds(int id) => lineup_id == id || lineup.Any(entry => entry.lineup_id == id);

        public bool ToShop => icon_type == (int)SaleActionType.Shop;
        public bool ToModal => icon_type == (int)SaleActionType.Modal;
        /// <summary>
        /// Every value but None passes, also a number that the enum does not define.
        /// </summary>
        public bool IsValidSaleAction => icon_type != (int)SaleActionType.None;
        public bool IsShop => lineup_id > 0;
        public bool IsBuy => is_buy == 1;

        public class Lineup
        {
            public int lineup_id;
        }
    }
}

/// <summary>Banners of the shop.</summary>
public class MasterBanner : PlainTable<MasterBanner.List>
{
    public class List
    {
        public int bannar_id;
        public string banner_code = "";
        public int sort_no,
            lineup_id;
    }
}

/// <summary>How much a player of each age may spend.</summary>
public class MasterAge : PlainTable<MasterAge.List>
{
    public class List : IMaster
    {
        static string IMaster.Table => "master_age";
        int IMaster.Key => age_id;

        public int age_id,
            age,
            limited_pay;
    }
}
