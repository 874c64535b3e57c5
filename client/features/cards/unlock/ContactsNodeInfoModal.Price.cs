namespace KITRA.SceneContacts;

using KITRA.App;
using KITRA.Network.Api;

// The birthday's discount ends at midnight, so a price of yesterday is asked for again before anybody can pay it.
public sealed partial class ContactsNodeInfoModal
{
    /// <summary>When the server told the shown price.</summary>
    DateTime PricedAt =>
        (IsNode ? ResponseCache.CardGetTree?.server_time : ResponseCache.CardGetExceed?.server_time)?.BaseTime ?? GameTimer.Now;

    bool IsPriceOld => GameTimer.Now.ToLocalTime().Date > PricedAt.ToLocalTime().Date;

    /// <summary>The dialog closes if the new price does not come: it could only show the old one.</summary>
    IEnumerator RenewPrice()
    {
        var fetch = IsNode ? CardTrees.RenewPrices(cardId) : RenewCapPrice();
        yield return fetch;
        if (!this.Exists())
            yield break;
        if (fetch.Result<bool>())
            price.SetMoney(IsNode ? node.money : currentExceed.money);
        else
            yield return CloseProc();
    }

    IEnumerator RenewCapPrice()
    {
        var api = new CardGetExceed { post_data = { card_id = cardId } };
        yield return ContactsApiManager.Send(api);
        if (api.Status != Status.Success || api.response_data.card_exceed.GetCurrentExceed() is not { } latest)
            yield break;
        currentExceed = latest;
        ShowNeeds();
        yield return Outcome.True;
    }
}
