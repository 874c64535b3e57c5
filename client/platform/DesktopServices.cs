namespace KITRA.Util;

using Engine;
using KITRA.Data;
using KITRA.Localize;

/// <summary>What the desktop's stand-ins for a phone's services need of the game.</summary>
static class DesktopServices
{
    public static void Connect()
    {
        // Their English texts are keys of the text table.
        Platform.Translate = static text => LocalizeManager.Has(text) ? LocalizeManager.Get(text) : text;
        if (Platform.Store is not PanelStore store)
            return;
        store.Account = static () => $"{Network.ResponseCache.UserLogin?.login.id}";
        store.SigningKey = static () => App.Deployment.Key("store");
        store.HasTrial = static _ => ShopDataManager.GetSubscriptionFreeStatus() == (int)Network.SubscriptionFreeStatus.Before;
        store.Offer = static id =>
            ShopDataManager.GetLineupByProduct(id) is { Data: { } row } lineup
                ? (lineup.MasterData?.lineup_title ?? id, row.yen_price)
                : (id, 0);
    }
}
