namespace KITRA.Gacha.Modal;

using Engine;
using KITRA.Common;
using KITRA.Data;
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

    bool hasButton;

    public Action? OnCancelFinished
    {
        set => onCloseFinished = value;
    }

    public void SetTexts(string gachaName, string caution)
    {
        SetText(textTitle, gachaName);
        SetText(textMessage, LocalizeManager.Format("GACHA_MODAL_CONFIRM_MESSAGE", gachaName));
        SetText(textCaution, caution);
    }

    public GachaConfirmButton CreateButton()
    {
        var button = Instantiate(buttonTemplate, buttonTemplate.Node.Parent)!;
        button.Node.Active = true;
        // One gold button a screen: the first way to pay.
        if (hasButton)
            button.buttonPay.SetPrimary(false);
        hasButton = true;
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
        SetText(textNumHave, LocalizeManager.Format("GACHA_MODAL_CONFIRM_HELD", held));
        buttonPay.Node.Name = "Pay_" + item.item_code;
        buttonPay.Init($"{LocalizeManager.Get("GACHA_MODAL_CONFIRM_NEEDCOUNT")} {cost.need_count:#,0}", onSelect);
    }
}
