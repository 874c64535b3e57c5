namespace KITRA.Shop;

using KITRA.Modal;
using MasterLineup = KITRA.Network.Response.MasterShop.List.Lineup;

/// <summary>How an attempt to buy something ended.</summary>
public enum PurchaseOutcome
{
    /// <summary>By the player, the store or the server; nothing was paid.</summary>
    Refused,

    /// <summary>It is paid for, or will be, and comes on a later visit to the shop.</summary>
    Held,
    Bought,
}

/// <summary>The one road to everything that is sold: the checks, the payment and the goods of each kind.</summary>
public abstract class Purchase(MasterLineup master)
{
    /// <summary>A trade asks first.</summary>
    public bool IsConfirmModalVisible { get; set; } = true;

    /// <summary>Who has too little may go to the shop.</summary>
    public bool IsShopButtonVisible { get; set; } = true;

    /// <summary>Why a trade is offered; it takes the place of the question's usual words.</summary>
    public string? Reason { get; set; }

    /// <summary>Runs when the store is about to take money.</summary>
    public Action? OnPaying { get; set; }

    /// <summary>Runs as soon as the goods are there, before the player is shown them.</summary>
    public Action? OnBought { get; set; }

    public PurchaseOutcome Outcome { get; private set; }

    protected MasterLineup Master => master;

    public static Purchase Of(MasterLineup master) =>
        master.subscription_type > 0 ? new ShopSubscriptionBuyController(master)
        : master.cost_type == (int)ShopCostType.Product ? new ShopBuyController(master)
        : new ShopTradeController(master);

    /// <summary>Run it on a host that outlives the screen.</summary>
    public IEnumerator Run()
    {
        if (Utility.FindLineup(master.lineup_id)?.IsCloseTimeOver() == true)
            yield return RefuseEnded();
        else if (master.IsVipProduct() && !UserManager.IsVipUser())
        {
            var offer = ModalManager.OpenVip();
            yield return Wait.While(() => offer.Exists());
        }
        else
            yield return Buy();
    }

    protected abstract IEnumerator Buy();

    protected void End(PurchaseOutcome outcome)
    {
        Outcome = outcome;
        if (outcome != PurchaseOutcome.Bought)
            return;
        SaleDataManager.NoticeEventLimitedSale(master.lineup_id);
        OnBought?.Invoke();
    }

    protected static IEnumerator RefuseEnded()
    {
        var dialog = ShopTexts.OpenMessage("SHOP_MODAL_LIMITOVER_MESSAGE", "SHOP_MODAL_LIMITOVER_BUTTON_OK");
        dialog?.SetBgButtonListener(null);
        yield return Wait.While(() => dialog.Exists());
        yield return ApiManager.ShopGetList(null, true, true);
    }
}
