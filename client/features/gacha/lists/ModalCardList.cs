/*
 * Lists a board's prizes and opens its odds. Init sorts the prizes, works out an event line for
 * each and adds a large or small row to LazyRows, which creates the rows as they come into view.
 * Without board data the dialog stays unfilled but still reports its closing.
 */
namespace KITRA.Gacha.Modal;

using KITRA.App;
using KITRA.Gacha.UI;

/// <summary>All that a board can give: SSR and UR cards in large rows, the rest in small ones.</summary>
public sealed class ModalCardList : ModalBase
{
    public required Text titleText;
    public required KITRA.Modal.Button lotButton;
    public required LazyRows rows;
    public required PickupCardInfo pickupInfoClone;
    public required NormalCardInfo normalInfoClone;

    public void Init(GachaDataManager.GachaData? gachaData, Action? onCloseFinished)
    {
        this.onCloseFinished = onCloseFinished;
        if (gachaData is not { MasterData: { } master, Data: { } state })
            return;
        titleText.Value = LocalizeManager.Format("GACHA_MODAL_CARDLIST_TITLE", master.gacha_name);
        ArmLot();
        // False sorts before true: cards precede other prizes, large rows small ones, and
        // characters memories. A UR memory thus follows an SSR character but precedes lesser
        // characters. The sort is stable, so the order from Sorted holds within each group.
        foreach (
            var prize in Prize
                .Sorted(master.lot)
                .OrderBy(x => !x.IsCard)
                .ThenBy(x => !IsLarge(x))
                .ThenBy(x => x.IsCard && !x.Card.IsChara)
        )
        {
            var eventTitle = state.IsRevival ? null : EventOf(prize);
            if (IsLarge(prize))
                rows.Add(pickupInfoClone, row => row.Init(prize, eventTitle));
            else
                rows.Add(normalInfoClone, row => row.Init(prize, eventTitle));
        }
        rows.Show();

        // Passes itself to the odds dialog as callback, through which the button gets its listener
        // anew.
        void ArmLot() => lotButton.SetButtonListener(() => Manager.GetLotModal(null).Init(gachaData, ArmLot));
    }

    /// <summary>
    /// Scraps of an SSR card aren't a whole card, so they take a small row.
    /// </summary>
    static bool IsLarge(Prize prize) => prize.IsCard && prize.Card.Rarity >= (int)Rarity.SSR;

    /// <summary>The title of the card's event until it ends; empty for one that is yet to come; else null.</summary>
    static string? EventOf(Prize prize)
    {
        var eventId = prize.Card.Data switch
        {
            CardDataManager.CharaCardData chara => chara.master_charaCard!.event_id,
            CardDataManager.MemoryCardData memory => memory.master_memoryCard!.event_id,
            _ => 0,
        };
        // Event data found here settles the answer, even when the event has ended.
        if (EventDataManager.GetByEventID(eventId)?.Data is { } running)
            return GameTimer.Now < running.End ? running.title : null;
        // An unknown event has no start, and comparing with null is false, so it gives null like
        // one that has begun.
        return GameTimer.Now < ResponseCache.GetMasterEvent(eventId)?.Start ? "" : null;
    }
}
