namespace KITRA.Gacha.Modal;

using KITRA.Common;
using KITRA.Gacha.UI;
using KITRA.Network.Response;

/// <summary>The odds of every prize, as the server draws them: for ordinary letters, and for each kind of special ticket.</summary>
public sealed class ModalLot : ModalBase
{
    public required LotViewController lotViewNormal,
        lotViewTicket;
    public required Toggle toggleChange;
    public required RawPicture imageTicket;

    public void Init(GachaDataManager.GachaData? gachaData, Action? onCloseFinished)
    {
        this.onCloseFinished = onCloseFinished;
        if (gachaData is not { MasterData: { } master, Data: { } state })
            return;
        var modes = state
            .mode.Select(mode => master.GetMode(mode.id))
            .OfType<MasterGacha.List.Mode>()
            .ToLookup(mode => mode.GachaModeFilterType != GachaModeFilterType.None);
        var warning = LocalizeManager.Get("GACHA_MODAL_CARDLIST_WARNING") + PromiseOf(master);
        lotViewNormal.Init(master, state, [.. modes[false]], warning, false);

        MasterGacha.List.Mode[] tickets = [.. modes[true].OrderByDescending(mode => mode.gacha_mode_filter_type)];
        toggleChange.Node.Active = tickets.Length > 0;
        if (tickets.Length == 0)
            return;
        PictureRequest.Load(LotSubTitle.TicketOf(tickets[0]), imageTicket);
        lotViewTicket.LazyInit(master, state, tickets, LocalizeManager.Get("GACHA_MODAL_LOT_CAUTION"));
        toggleChange.Changed.Add(isOn =>
        {
            SePlayer.PlaySE(SeId.Select, false);
            lotViewNormal.SetShown(!isOn);
            lotViewTicket.SetShown(isOn);
        });
    }

    /// <summary>A promise changes the odds of the tenth letter, so the dialog says how.</summary>
    static string PromiseOf(MasterGacha.List master) =>
        master.multipul_filter_type == 0 ? "" : "\n" + LocalizeManager.Get("GACHA_MODAL_LOT_PROMISE");
}
