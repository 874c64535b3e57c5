namespace KITRA.Gacha.Modal;

using Engine;
using KITRA.Common;
using KITRA.Data;
using KITRA.Gacha.Header;
using KITRA.Localize;
using KITRA.Network;
using KITRA.Network.Response;

/// <summary>Asks how a draw is to be paid: a button for each way that the player can afford.</summary>
public sealed class ModalGachaConfirm : ModalBase
{
    public Text? textTitle,
        textMessage,
        textCaution;
    public GachaConfirmButton buttonTemplate = null!;

    /// <summary>Exactly one of the two actions runs.</summary>
    public void Init(
        MasterGacha.List masterGacha,
        MasterGacha.List.Mode[] modes,
        Action<MasterGacha.List.Mode> onPay,
        Action onCancelFinished
    )
    {
        onCloseFinished = onCancelFinished;
        SetText(textTitle, masterGacha.gacha_name);
        SetText(textMessage, string.Format(LocalizeManager.Get("GACHA_MODAL_CONFIRM_MESSAGE"), masterGacha.gacha_name));
        var caution = modes.Where(mode => !DrawOffer.CanPay(mode)).Select(CautionOf).LastOrDefault(key => key != null);
        SetActive(textCaution, caution != null);
        SetText(textCaution, caution == null ? "" : LocalizeManager.Get(caution));

        // The rarest ticket first, money last.
        var payable = modes.Where(mode => mode.cost.Length > 0 && DrawOffer.CanPay(mode));
        foreach (
            var mode in payable
                .OrderByDescending(mode => mode.GachaModeFilterType)
                .ThenBy(mode => DrawOffer.PaidIn(mode) != ItemType.Gacha)
        )
        {
            var button = Instantiate(buttonTemplate, buttonTemplate.Node.Parent)!;
            button.Node.Active = true;
            button.Init(mode.cost[0], () =>
            {
                if (!Finish())
                    return;
                onCloseFinished = null;
                onPay(mode);
            });
        }
    }

    /// <summary>UR and UR+ tickets are easily taken for each other.</summary>
    static string? CautionOf(MasterGacha.List.Mode mode) =>
        mode.GachaModeFilterType switch
        {
            GachaModeFilterType.UR when Holds(GachaItemType.URPlus) => "GACHA_MODAL_CONFIRM_CAUTION_UR",
            GachaModeFilterType.URPlus when Holds(GachaItemType.UR) => "GACHA_MODAL_CONFIRM_CAUTION_URP",
            _ => null,
        };

    static bool Holds(GachaItemType kind) => GachaTicket.ItemsOf(kind).Any(id => ItemDataManager.TotalCountByItemId(id) > 0);
}

/// <summary>One way to pay: what it is, how much the player holds, and how much is needed.</summary>
public sealed class GachaConfirmButton : UIBase
{
    public KITRA.Modal.Button buttonPay = null!;
    public RawPicture? imageIconItem;
    public Text? textTicketName,
        textNumHave;

    public void Init(MasterGacha.List.Mode.Cost cost, Action onSelect)
    {
        var item = ResponseCache.GetMasterItem(cost.item_id)!;
        var held = cost.need_count - ItemDataManager.GetShortageCount(cost.item_id, cost.need_count);
        PictureRequest.Load(item.ItemIconPath, imageIconItem);
        SetText(textTicketName, item.title);
        SetText(textNumHave, string.Format(LocalizeManager.Get("GACHA_MODAL_CONFIRM_HELD"), held));
        buttonPay.Node.Name = "Pay_" + item.item_code;
        buttonPay.Init($"{LocalizeManager.Get("GACHA_MODAL_CONFIRM_NEEDCOUNT")} {cost.need_count:#,0}", onSelect);
    }
}
