/*
 * Defines the data sent for shop purchases, trades, receipts and subscriptions. The classes only
 * hold what the caller supplies; text left unset stays empty and numbers stay 0.
 */
namespace KITRA.Network.Api;

// Bodies of the calls whose path begins with this word.

public class ShopBuyRequest : PostBase
{
    public int lineup_id,
        is_jp;
    public string product_id = "",
        receipt = "",
        signature = "",
        signature_items = "",
        purchase_items = "",
        transaction_id = "";
    /// <summary>
    /// Stays 0 unless set, so a caller that repeats a purchase has to mark it here, as in
    /// ShopSubscriptionBuyRequest.
    /// </summary>
    public int is_resend;
    public string udp_store_name = "";
}

public class ShopCheckRequest : PostBase
{
    public int yen;
}

public class ShopGetListRequest : PostBase
{
    public string receipt = "";
}

public class ShopSelectRequest : PostBase
{
    /// <summary>
    /// Can name several lineups at once, whereas buying and trading take a single lineup_id.
    /// </summary>
    public Lineup[] lineup = [];

    public class Lineup
    {
        public int lineup_id;
    }
}

public class ShopSetReceiptRequest : PostBase
{
    public string receipt = "",
        signature = "",
        currency = "";
}

public class ShopSubscriptionBuyRequest : PostBase
{
    public int lineup_id,
        is_jp;
    public string product_id = "",
        receipt = "",
        signature = "",
        purchase_token = "",
        package_name = "",
        original_json = "";
    public int is_resend;
}

public class ShopSubscriptionRestoreRequest : PostBase
{
    public string receipt = "",
        signature = "";
}

public class ShopSupplyRequest : PostBase
{
    public int type,
        quantity;
}

public class ShopTradeRequest : PostBase
{
    public int lineup_id;
}
