namespace KITRA.Sale;

using KITRA.Modal;
using KITRA.Network.Response;
using KITRA.Sale.Modal;
using KITRA.Shop;
using VemraUtil;
using VemraUtil.Scene;
using DialogButton = KITRA.Modal.Button;
using Lineup = KITRA.Network.Response.Shop.List.Lineup;
using ShopUtility = KITRA.Shop.Utility;

/// <summary>What both kinds of sale share: one showing of the sale dialog, and the purchase of its offer.</summary>
public abstract class SaleController<T> : Singleton<T>
    where T : SaleController<T>, new()
{
    /// <summary>What the player chose in the dialog.</summary>
    protected enum Choice
    {
        Buy,
        Shop,
        Close,
    }

    protected ModalSale? modalSale;
    Choice? choice;

    /// <summary>Opens the dialog; false if there is none.</summary>
    protected bool OpenDialog()
    {
        EventSystemInstance.Enabled = true;
        modalSale?.Node.Destroy();
        modalSale = ModalManager.OpenSale();
        return modalSale != null;
    }

    /// <summary>Labels and shows a button that makes a choice.</summary>
    protected void Offer(DialogButton? button, string labelKey, Choice made)
    {
        button?.Init(LocalizeManager.Get(labelKey), () => Choose(made), false);
        BehaviourBase.SetActive(button, true);
    }

    /// <summary>Only the first choice counts, until the dialog waits for the next.</summary>
    protected void Choose(Choice made) => choice ??= made;

    /// <summary>Lets the buttons count again, after a choice that left the dialog open.</summary>
    void ResetButtonEvents() => choice = null;

    /// <summary>Shows the dialog and hands each choice to the routine, until one of them closes it.</summary>
    protected IEnumerator Run(Func<Choice, IEnumerator> carryOut)
    {
        var dialog = modalSale!;
        dialog.Open(() => Choose(Choice.Close));
        while (dialog.Exists() && !dialog.IsFinished)
        {
            ResetButtonEvents();
            yield return Wait.While(() => choice == null && dialog.Exists());
            if (choice is { } made)
                yield return carryOut(made);
        }
        yield return Wait.While(() => dialog.Exists());
    }

    /// <summary>Closes the dialog; the showing ends when it is gone.</summary>
    protected void ModalOut()
    {
        if (modalSale.Exists())
            SceneManager.StartCoroutineByInstance(modalSale.Finish(true));
    }

    /// <summary>The store is about to ask for money; what is paid with items has its sound from the trade.</summary>
    protected virtual void OnPaying() { }

    protected virtual void OnPurchase_Success(Lineup lineup) => ModalOut();

    /// <summary>Buys the sale's first lineup. The dialog stays open unless that succeeds or the offer is unknown.</summary>
    protected IEnumerator BuyProcess(MasterSale.List? sale)
    {
        if (
            sale?.lineup is not [var offer, ..]
            || ShopUtility.FindMaster(offer.lineup_id) is not { } master
            || ShopUtility.FindLineup(offer.lineup_id) is not { } lineup
        )
        {
            ModalOut();
            yield break;
        }
        if (!sale.IsEnablePurchaseSale)
        {
            yield return Utility.ShortageProcess(offer.lineup_id, null);
            yield break;
        }
        var purchase = Purchase.Of(master);
        purchase.OnPaying = OnPaying;
        purchase.OnBought = () => OnPurchase_Success(lineup);
        yield return purchase.Run();
    }
}

/// <summary>Helpers of the sales.</summary>
public static class Utility
{
    /// <summary>Offers a pack that covers what the player lacks for a lineup, without a way to the shop.</summary>
    public static IEnumerator ShortageProcess(int lineupId, Action? onFinished)
    {
        if (ShopUtility.FindMaster(lineupId) is not { } master)
            yield break;
        var shortageCount = ItemDataManager.GetShortageCount(master.cost_item_id, master.cost_count);
        var type = (ItemType)(ItemDataManager.Get(master.cost_item_id)?.ItemType ?? 0);
        yield return ShopShortageController.ShortageProc(shortageCount, type, null, null, null, false, null);
        onFinished?.Invoke();
    }
}
