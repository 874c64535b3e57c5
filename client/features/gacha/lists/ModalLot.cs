namespace KITRA.Gacha.Modal;

using Engine;
using KITRA.Common;
using KITRA.Data;
using KITRA.Gacha.UI;
using KITRA.Localize;
using KITRA.Network;
using KITRA.Network.Response;
using Rate = KITRA.Network.Response.Gacha.List.TypeGacha.ModeLot.Lot;

/// <summary>The odds of every prize, as the server draws them: for ordinary letters, and for each kind of special ticket.</summary>
public sealed class ModalLot : ModalBase
{
    public LazyRows lotViewNormal = null!,
        lotViewTicket = null!;
    public LotInfo lotInfoClone = null!;
    public LotSubTitle lotSubTitleClone = null!;
    public Toggle toggleChange = null!;
    public RawPicture? imageTicket;

    public void Init(GachaDataManager.GachaData? gachaData, Action? onCloseFinished)
    {
        this.onCloseFinished = onCloseFinished;
        if (gachaData is not { MasterData: { } master, Data: { } state })
            return;
        var modes = state
            .mode.Select(mode => master.GetMode(mode.id))
            .OfType<MasterGacha.List.Mode>()
            .ToLookup(mode => mode.GachaModeFilterType != GachaModeFilterType.None);
        lotViewNormal.SetWarning(LocalizeManager.Get("GACHA_MODAL_CARDLIST_WARNING") + PromiseOf(master));
        AddRates(lotViewNormal, master, modes[false].SelectMany(RatesOf));
        lotViewNormal.Show();

        MasterGacha.List.Mode[] tickets = [.. modes[true].OrderByDescending(mode => mode.gacha_mode_filter_type)];
        SetActive(toggleChange, tickets.Length > 0);
        if (tickets.Length == 0)
            return;
        PictureRequest.Load(LotSubTitle.TicketOf(tickets[0]), imageTicket);
        var isBuilt = false;
        toggleChange.Changed.Add(isOn =>
        {
            SetActive(lotViewNormal, !isOn);
            SetActive(lotViewTicket, isOn);
            if (isBuilt)
                return;
            isBuilt = true;
            lotViewTicket.SetWarning(LocalizeManager.Get("GACHA_MODAL_LOT_CAUTION"));
            foreach (var mode in tickets)
            {
                lotViewTicket.Add(lotSubTitleClone, row => row.Init(mode));
                AddRates(lotViewTicket, master, RatesOf(mode));
            }
            lotViewTicket.Show();
        });

        Rate[] RatesOf(MasterGacha.List.Mode mode) => state.GetModeLot(mode.mode_id)?.lot ?? [];
    }

    /// <summary>A promise changes the odds of the tenth letter, so the dialog says how.</summary>
    static string PromiseOf(MasterGacha.List master) =>
        master.multipul_filter_type == 0 ? "" : "\n" + LocalizeManager.Get("GACHA_MODAL_LOT_PROMISE");

    void AddRates(LazyRows rows, MasterGacha.List master, IEnumerable<Rate> rates)
    {
        var byLot = rates.DistinctBy(rate => rate.id).ToDictionary(rate => rate.id, rate => rate.rate);
        foreach (var prize in Prize.Sorted(byLot.Keys.Select(master.GetLot)))
            rows.Add(lotInfoClone, row => row.Init(prize, byLot[prize.Lot.lot_id]));
    }
}
