namespace KITRA.Gacha.Modal;

using KITRA.Common;
using KITRA.Network.Response;

/// <summary>Asks how a draw is to be paid: a button for each way that the player can afford.</summary>
public sealed class ModalGachaConfirm : ModalBase
{
    public required Text textTitle,
        textMessage,
        textCaution;
    public required GachaConfirmButton buttonTemplate;

    bool hasPrimary;

    public Action? OnCancelFinished
    {
        set => onCloseFinished = value;
    }

    public void SetTexts(string gachaName, string caution)
    {
        textTitle.Value = gachaName;
        textMessage.Value = LocalizeManager.Format("GACHA_MODAL_CONFIRM_MESSAGE", gachaName);
        textCaution.Value = caution;
    }

    /// <summary>One gold button a screen: the first way to pay that spends nothing rare.</summary>
    public GachaConfirmButton CreateButton(bool isRare)
    {
        var button = Instantiate(buttonTemplate, buttonTemplate.Node.Parent)!;
        button.Node.Active = true;
        button.buttonPay.SetPrimary(!isRare && !hasPrimary);
        hasPrimary |= !isRare;
        return button;
    }

    /// <summary>Closes without reporting a cancel; false if it was closing already.</summary>
    public bool Confirm()
    {
        if (!Finish())
            return false;
        onCloseFinished = null;
        return true;
    }
}

/// <summary>One way to pay: what it is, what it promises, how much the player holds, and how much is needed.</summary>
public sealed class GachaConfirmButton : UIBase
{
    public required KITRA.Modal.Button buttonPay;
    public required RawPicture imageIconItem;
    public required Text textTicketName,
        textGuarantee,
        textNumHave;

    /// <param name="rarity">What each letter is sure to hold; empty for the usual odds.</param>
    public void Init(MasterGacha.List.Mode.Cost cost, string rarity, Action onSelect)
    {
        var item = ResponseCache.GetMasterItem(cost.item_id)!;
        var held = cost.need_count - ItemDataManager.GetShortageCount(cost.item_id, cost.need_count);
        PictureRequest.Load(item.ItemIconPath, imageIconItem);
        textTicketName.Value = item.title;
        textGuarantee.Value = rarity == "" ? "" : LocalizeManager.Format("GACHA_MODAL_CONFIRM_GUARANTEE", rarity);
        textNumHave.Value = LocalizeManager.Format("GACHA_MODAL_CONFIRM_HELD", held);
        buttonPay.Node.Name = "Pay_" + item.item_code;
        buttonPay.Init($"{LocalizeManager.Get("GACHA_MODAL_CONFIRM_NEEDCOUNT")} {cost.need_count:#,0}", onSelect);
    }
}
