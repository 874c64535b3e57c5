namespace KITRA.Gacha;

using KITRA.Gacha.Modal;
using KITRA.Network.Response;
using Mode = KITRA.Network.Response.MasterGacha.List.Mode;

/// <summary>Fills the confirmation dialog and starts the draw that the player chooses in it.</summary>
public sealed class ConfirmModalController
{
    int gachaId = -1;
    ModalGachaConfirm modal = null!;
    Action onFinish = null!;

    /// <summary>onFinish runs when the chosen draw has been answered or has proved to be over, not after a cancel.</summary>
    public void Init(
        MasterGacha.List masterGacha,
        IEnumerable<Mode> modes,
        IEnumerable<Mode> invalidTicketModes,
        ModalGachaConfirm modal,
        Action onFinish
    )
    {
        gachaId = masterGacha.gacha_id;
        this.modal = modal;
        this.onFinish = onFinish;
        var caution = invalidTicketModes.Select(CautionOf).LastOrDefault(key => key != null);
        modal.SetTexts(masterGacha.gacha_name, caution == null ? "" : LocalizeManager.Get(caution));
        // The rarest ticket first, money last.
        foreach (
            var mode in modes.OrderByDescending(x => x.GachaModeFilterType).ThenBy(x => DrawOffer.PaidIn(x) != ItemType.Gacha)
        )
        {
            var rarity = RarityOf(mode);
            modal.CreateButton(isRare: rarity != "").Init(mode.cost[0], rarity, () => OnSelect(mode));
        }
    }

    static string RarityOf(Mode mode) =>
        mode.GachaModeFilterType switch
        {
            GachaModeFilterType.SSR => "SSR",
            GachaModeFilterType.UR => "UR",
            GachaModeFilterType.URPlus => "UR+",
            _ => "",
        };

    void OnSelect(Mode mode)
    {
        if (!modal.Confirm())
            return;
        if (GachaDataManager.Get(gachaId, true)?.Data is { IsEnd: true })
            TimeOverDialog.OpenForBoard(gachaId, onFinish);
        else
            GachaCoroutineManager.StartCoroutineByInstance(GachaController.ExecuteGacha(gachaId, mode, onFinish));
    }

    /// <summary>UR and UR+ tickets are easily taken for each other.</summary>
    static string? CautionOf(Mode mode) =>
        mode.GachaModeFilterType switch
        {
            GachaModeFilterType.UR when Holds(GachaItemType.URPlus) => "GACHA_MODAL_CONFIRM_CAUTION_UR",
            GachaModeFilterType.URPlus when Holds(GachaItemType.UR) => "GACHA_MODAL_CONFIRM_CAUTION_URP",
            _ => null,
        };

    static bool Holds(GachaItemType kind) =>
        (ResponseCache.MetaGetData?.master_gacha_item.list ?? []).Any(row =>
            row.type == (int)kind && ItemDataManager.TotalCountByItemId(row.item_id) > 0
        );
}
