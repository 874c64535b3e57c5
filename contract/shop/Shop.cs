namespace KITRA.Network.Response;

/// <summary>The shops with what the player bought in them.</summary>
public partial class Shop : ResponseBase
{
    public List[]? list;
    public Banner[]? banner;
    public int pay_sum,
        age_id;
    public string age_update = "";
    public Subscription subscription = new();

    public List? Get(int id) => list?.FirstOrDefault(x => x.id == id);

    public List[] GetByShopType(int type) => [.. (list ?? []).Where(x => x.shop_type == type)];

    /// <summary>All that is paid with real money; null without shops.</summary>
    public List.Lineup[]? GetProductIdLineups() =>
        list is { Length: > 0 } ? [.. list.SelectMany(x => x.lineup).Where(x => x.IsProduct())] : null;

    public class Banner
    {
        public int banner_id;
    }

    /// <summary>What the server knows of the player's last subscription; without one the token is empty.</summary>
    public class Subscription
    {
        public string product_id = "",
            purchase_token = "",
            paid_until = "";
        public int is_cancel,
            is_trial;
    }

    public partial class List
    {
        public int id,
            sort_no,
            shop_type,
            subscription_free_status,
            subscription_free_days;
        public Lineup[] lineup = [];

        public Lineup? Get(int id) => lineup.FirstOrDefault(x => x.id == id);
    }
}

/// <summary>The spending marks that a purchase reached.</summary>
public class ShopResult : ResponseBase
{
    public CustomeRevenueList[] custome_revenue_list = [];

    /// <summary>What became of the cards among the goods.</summary>
    public CardResult[] card_result = [];

    public class CustomeRevenueList
    {
        public int custome_revenue;
    }
}

/// <summary>What the server says about a restored subscription.</summary>
public class SubscriptionResult : ResponseBase
{
    public int status;
}
