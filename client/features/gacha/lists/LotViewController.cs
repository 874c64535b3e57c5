/*
 * Builds one list of odds in the LazyRows on its own node. Init adds the warning and all rows and
 * then shows them, so it should run once for a list. LazyInit only stores that call, and the first
 * SetShown(true) makes it.
 */
namespace KITRA.Gacha;

using KITRA.Gacha.UI;
using KITRA.Network.Response;
using ServerBoard = KITRA.Network.Response.Gacha.List.TypeGacha;

/// <summary>One list of odds: all ordinary ways to draw merged, or each special ticket under its heading.</summary>
public sealed class LotViewController : UIBase
{
    public required LotInfo lotInfoClone;
    public required LotSubTitle lotSubTitleClone;

    /// <summary>
    /// The postponed Init; null when there is none or it has run.
    /// </summary>
    Action? pendingInit;

    LazyRows Rows => Node.Get<LazyRows>()!;

    public void Init(MasterGacha.List master, ServerBoard state, MasterGacha.List.Mode[] modes, string warning, bool bTicket)
    {
        // Goes before the rows, because it sets the height at which they start.
        Rows.SetWarning(warning);
        if (bTicket)
            foreach (var mode in modes)
            {
                Rows.Add(lotSubTitleClone, row => row.Init(mode));
                AddRates(master, RatesOf(mode));
            }
        else
            AddRates(master, modes.SelectMany(RatesOf));
        Rows.Show();

        // A mode without odds on the server gives no rows, though a ticket's heading is still
        // added.
        ServerBoard.ModeLot.Lot[] RatesOf(MasterGacha.List.Mode mode) => state.GetModeLot(mode.mode_id)?.lot ?? [];
    }

    /// <summary>Builds the list of tickets when it is first shown.</summary>
    public void LazyInit(MasterGacha.List master, ServerBoard state, MasterGacha.List.Mode[] modes, string warning) =>
        pendingInit = () => Init(master, state, modes, warning, true);

    public void SetShown(bool isShown)
    {
        Node.Active = isShown;
        if (!isShown)
            return;
        pendingInit?.Invoke();
        // Cleared so that showing the list again doesn't add its rows a second time.
        pendingInit = null;
    }

    void AddRates(MasterGacha.List master, IEnumerable<ServerBoard.ModeLot.Lot> rates)
    {
        // ToDictionary throws on a repeated key, so DistinctBy keeps the first rate of each prize.
        // If two merged modes give lot 7 at 1.5 and 2, the list shows 1.5.
        var byLot = rates.DistinctBy(rate => rate.id).ToDictionary(rate => rate.id, rate => rate.rate);
        foreach (var prize in Prize.Sorted(byLot.Keys.Select(master.GetLot)))
            Rows.Add(lotInfoClone, row => row.Init(prize, byLot[prize.Lot.lot_id]));
    }
}
