namespace KITRA.Shop;

using VemraUtil.Scene;

/// <summary>Sells the lineups of a list, one at a time, and keeps notice toasts off meanwhile.</summary>
/// <param name="onFinishedBuy">Runs after each attempt, whatever its outcome.</param>
public sealed class LineupPurchase(Action onFinishedBuy)
{
    /// <summary>A purchase is under way.</summary>
    Hold? alone;

    public void Buy(Purchase purchase)
    {
        if (alone != null)
            return;
        alone = new Hold(Off.Notices);
        SceneManager.StartCoroutineByInstance(Run(purchase));
    }

    IEnumerator Run(Purchase purchase)
    {
        // The list has changed before the receipt uncovers it.
        Modal.ModalGetSet.Acknowledged += onFinishedBuy;
        try
        {
            yield return purchase.Run();
        }
        finally
        {
            Modal.ModalGetSet.Acknowledged -= onFinishedBuy;
        }
        alone?.Dispose();
        alone = null;
        onFinishedBuy();
    }
}
