namespace KITRA.Shop.Modal;

using KITRA.Common.Item;
using KITRA.Shop.UI;
using DialogButton = KITRA.Modal.Button;
using MasterLineup = KITRA.Network.Response.MasterShop.List.Lineup;

/// <summary>Confirms a trade on a receipt: what the player gets, and what it costs.</summary>
public abstract class ModalBuyBase : ModalBase
{
    public required Text titleText,
        messageText;
    public required CostInfoUI costInfoUI;
    public required ProductCostUI buttonCostUI;
    public required DialogButton okButton,
        closeButton;

    /// <summary>The counters of what is paid with.</summary>
    public required Node billingObj,
        changeItemObj;

    /// <summary>Template of a reward's row.</summary>
    public required ItemBarUI itemBarUI;

    /// <summary>Why this is offered; it takes the place of the usual words.</summary>
    public string? Reason { get; set; }

    Action? onOk,
        onCancel;
    bool isFirstInitCall = true;

    /// <summary>What the dialog's text keys begin with.</summary>
    protected abstract string KeyPrefix { get; }

    public void Init(MasterLineup? lineupMaster, Action? onOk, Action? onCancel)
    {
        this.onOk = onOk;
        this.onCancel = onCancel;
        var item = ResponseCache.GetMasterItem(lineupMaster?.cost_item_id ?? 0);
        // Tea is not paid with: it is what the player has, and drinks.
        var wordsPrefix = item?.item_type == (int)ItemType.ApRecovery ? "SHOP_MODAL_DRINK_" : KeyPrefix;
        Bind(okButton, wordsPrefix + "OK_BTN", OnClick_Ok);
        Bind(closeButton, KeyPrefix + "CANCEL_BTN", OnClick_Cancel);
        Show();
        if (lineupMaster == null)
            return;
        titleText.Value = LocalizeManager.Format(KeyPrefix + "TITLE", lineupMaster.lineup_title);
        SetCost(lineupMaster, item, wordsPrefix + "MESSAGE");
        if (isFirstInitCall)
            itemBarUI.AddRows(lineupMaster);
        isFirstInitCall = false;
    }

    void SetCost(MasterLineup master, Network.Response.MasterItem.List? item, string messageKey)
    {
        var type = (ItemType?)item?.item_type;
        var words =
            item == null ? ""
            : type == ItemType.RurerEdev ? LocalizeManager.Format("SHOP_MODAL_BUY_MESSAGE_02", master.cost_count)
            : LocalizeManager.Format(messageKey, CountText.InSentence(item.title, master.cost_count), master.cost_count);
        messageText.Value = Reason ?? UseOf(master.Scraps) + words;
        messageText.Node.Active = item != null;
        billingObj.Active = type == ItemType.RurerEdev;
        changeItemObj.Active = type == ItemType.Exchange;
        if (master.cost_type == (int)ShopCostType.Free)
        {
            costInfoUI.InitFree();
            buttonCostUI.InitFree();
            okButton.button?.MustBeMeant = false;
            return;
        }
        costInfoUI.Init(master.cost_item_id, master.cost_count);
        buttonCostUI.Init(master.cost_item_id, master.cost_count);
    }

    /// <summary>What card scraps are good for, on a line before the question; empty for anything else.</summary>
    static string UseOf(CardDataManager.CardFragmentData? scraps) =>
        scraps?.master_fragment is { } master
            ? LocalizeManager.Format(
                scraps.SkillLevel > 0 ? "SHOP_MODAL_BUY_SCRAPS_SKILL" : "SHOP_MODAL_BUY_SCRAPS_CARD",
                master.need_num,
                scraps.fragment.have_num,
                master.need_money
            ) + "\n"
            : "";

    void OnClick_Ok() => Answer(onOk);

    void OnClick_Cancel() => Answer(onCancel);

    protected override void OnBackKey() => OnClick_Cancel();
}

/// <summary>Confirms a lineup with one kind of reward.</summary>
public sealed class ModalBuy : ModalBuyBase
{
    protected override string KeyPrefix => "SHOP_MODAL_BUY_";
}

/// <summary>Confirms a set.</summary>
public sealed class ModalBuySet : ModalBuyBase
{
    protected override string KeyPrefix => "SHOP_MODAL_BUYSET_";
}
