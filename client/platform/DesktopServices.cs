namespace KITRA.Util;

/// <summary>What the desktop's stand-ins for a phone's services need of the game.</summary>
static class DesktopServices
{
    public static void Connect()
    {
        // Their English texts are keys of the text table.
        Platform.Translate = static text => LocalizeManager.Has(text) ? LocalizeManager.Get(text) : text;
        Platform.LookOf = PushNofitication.NotificationProfiles.Find;
        SystemPanel.Look = new("ui/ServiceFrame", Button: "ui/ButtonSecondary", LitButton: "ui/Button");
        if (Platform.Store is not PanelStore store)
            return;
        store.Account = UserManager.FriendCode;
        // A number, which the first player of every server has: it names nobody on a friend's server.
        store.FormerAccount = static () =>
            App.LocalServer.Running == null ? UserManager.FriendCode() : $"{ResponseCache.UserLogin?.login.id}";
        store.SigningKey = static () => App.Deployment.Key("store");
        store.Now = static () => new(App.GameTimer.Now, TimeSpan.Zero);
        store.Subscription = static () =>
            ResponseCache.ShopGetList?.shop.subscription is { purchase_token: not "" } known
                ? new(
                    known.product_id,
                    known.purchase_token,
                    known.paid_until.ToDateTime(),
                    known.is_cancel == 1,
                    known.is_trial == 1
                )
                : null;
        store.Offer = static id =>
            ShopDataManager.GetLineupByProduct(id) is { Data: { } row } lineup
                ? new(lineup.MasterData?.lineup_title ?? id, row.yen_price)
                {
                    TrialDays = ShopDataManager.GetTrialDays(),
                    IsWeekly = lineup.MasterData?.subscription_type == (int)SubscriptionType.Week,
                }
                : new(id, 0);
    }
}
