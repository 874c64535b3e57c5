/*
 * Init ties the button to CompositeProc, and Set fills the dialog for one fragment and keeps the
 * card id and callback which that routine uses later. The routine checks the price, waits for the
 * server, plays the clip and then branches on the result type: cut-in for a new card, skill dialog
 * or item dialog for one already owned. Init must come before a tap, since the routine works
 * through modalUI.
 */
namespace KITRA.SceneContacts;

using global::Common.Modal;
using KITRA.CardCutin;
using KITRA.Common.Card;
using KITRA.Common.Item;
using KITRA.Network.Response;
using static KITRA.Data.CardDataManager;
using Analytics = KITRA.Util.Ad.Event.Manager;
using ModalManager = KITRA.Modal.ModalManager;

/// <summary>Makes a card of its scraps.</summary>
public sealed class CompositeFragmentModal : ContactsDialog
{
    public required CardLUI cardL;
    public required CardPartsLUI cardPartsL;
    public required Text cardNameText,
        charaNameText,
        confirmationText,
        spareText,
        compositeBtnText,
        fragmentNumText;
    public required CardCutinSkillInfo skill;
    public required Button compositeBtn;
    public required Slider slider;
    public required PriceView price;
    public required ClipPlayer cardAnim;
    ContactsModalUI modalUI = null!;
    Action? compositeAction;
    int cardId;

    public void Init(ContactsModalUI modal)
    {
        modalUI = modal;
        compositeBtn.OnTap(SeId.DecideSmall, () => Work(CompositeProc()));
    }

    public void Set(CardFragmentData cardData, Action action)
    {
        var master = cardData.master_fragment!;
        var owned = AnyCard.Owned(master.card_id);
        // A card not yet owned is drawn from the catalogue, so card is usable either way while
        // owned still tells the cases apart.
        var card = owned ?? AnyCard.Catalogue(master.card_id)!;
        cardId = master.card_id;
        compositeAction = action;
        cardPartsL.Init(cardData);
        card.ShowIn(cardL, isCatalogue: owned == null);
        cardNameText.Value = card.Face.Name;
        charaNameText.Value = card.Face.CharaName;
        fragmentNumText.Value = LocalizeManager.Format(
            "CONTACTS_CONFIRMATION_HAVE_NUM",
            cardData.fragment.have_num,
            master.need_num
        );
        // Init runs only for an owned card with a fragment that is not spare, and its own result
        // can still hide the panel. Skill level 2 is shown as 2 to 3.
        skill.Node.Active = owned != null && !cardData.IsSpare && skill.Init(card.Face, card.SkillLevel, card.SkillLevel + 1);
        // The card shows it too, and two skills need the room.
        charaNameText.Node.Active = !skill.Node.Active;
        confirmationText.Node.Active = !cardData.IsSpare && !skill.Node.Active;
        // Spare is tested first, so it wins over owned.
        compositeBtnText.Value = LocalizeManager.Get(
            cardData.IsSpare ? "CONTACTS_COMPOSITE_SPARE_BTN"
            : owned != null ? "CONTACTS_COMPOSITE_SKILL_BTN"
            : "CONTACTS_COMPOSITE_BTN"
        );
        spareText.Value = cardData.IsSpare ? SpareText(card.Face.Rarity) : "";
        // The cast keeps the fraction: 30 of 40 gives 0.75, where whole numbers would give 0.
        SetSliderValue(slider, (float)cardData.fragment.have_num / master.need_num);
        price.SetMoney(master.need_money);
    }

    static string SpareText(int rarity)
    {
        var item = ItemDataManager.Get(ItemType.Exchange)!.ItemId;
        var count = CardCurve.GoldenScrapsFor(rarity);
        return LocalizeManager.Format("CONTACTS_COMPOSITE_SPARE", CountText.Title(item, count), count);
    }

    IEnumerator CompositeProc()
    {
        // Too little money ends this run after the currency dialog; composing takes another tap.
        if (price.Shortfall > 0)
        {
            yield return modalUI.VirtualCurrency(price.Shortfall);
            yield break;
        }
        price.IsPaid = true;
        var call = ContactsApiManager.CardComposeFragment(cardId);
        yield return call;
        // The call's result replaces the value set before it, so a failed call leaves the price
        // unpaid.
        price.IsPaid = call.Result<bool>();
        if (!price.IsPaid || !this.Exists())
            yield break;

        var result = ResponseCache.CardComposeFragment!.compose_result.card_result;
        Analytics.GetCard(result.card_id);
        modalUI.HeaderBtnAble(false);
        modalUI.RefreshHeaders();
        SePlayer.PlaySE(SeId.CardPieceComplete, false);
        yield return TapToSkip.Play(cardAnim, "Compose");
        compositeAction?.Invoke();
        if ((GachaResultType)result.result_type == GachaResultType.Gain)
        {
            // A new card gets the entrance that it would get out of a letter. The dialog closes behind it.
            var arrival = ModalManager.StartCoroutineByInstance(CardCutinController.Show(result));
            // The second condition ends the wait if the cut-in finishes without ever covering the
            // screen.
            yield return Wait.Until(() => CardCutinController.IsCovering || !arrival.IsRunning);
            yield return CloseProc();
            yield return arrival;
            yield break;
        }
        // Disposed when the routine ends, also by the early exit below.
        using var series = new DialogSeries();
        yield return CloseProc();
        // Looked up again after the server's answer, since the dialog may be gone and the card's
        // data may have changed.
        if (!this.Exists() || AnyCard.Owned(cardId) is not { } card)
            yield break;
        if ((GachaResultType)result.result_type == GachaResultType.Overlaid)
            modalUI.SkillLevelUp(card);
        else if ((GachaResultType)result.result_type == GachaResultType.Release && result.item is [var item, ..])
            modalUI.ItemChange(item.id, item.count, card);
    }
}
