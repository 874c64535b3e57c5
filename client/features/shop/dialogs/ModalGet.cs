namespace KITRA.Shop.Modal;

using Engine;
using KITRA.Localize;
using KITRA.Network;
using KITRA.Shop.UI;
using DialogButton = KITRA.Modal.Button;
using Lineup = KITRA.Network.Response.Shop.List.Lineup;
using MasterLineup = KITRA.Network.Response.MasterShop.List.Lineup;

/// <summary>Shows what a store purchase brought. The button, the veil and the back key all acknowledge it.</summary>
public abstract class ModalGetBase : ModalBase
{
    public Text? titleText,
        messageText;
    public DialogButton? okButton;
    Action? onOk;

    /// <summary>What the dialog's text keys begin with.</summary>
    protected abstract string KeyPrefix { get; }

    protected abstract void ShowRewards(MasterLineup master, Lineup? lineup);

    public void Init(MasterLineup? lineupMaster, Action? onOk)
    {
        this.onOk = onOk;
        Bind(okButton, KeyPrefix + "OK_BTN", OnBackKey);
        BindVeil();
        Show();
        if (lineupMaster == null || !this.Exists())
            return;
        var lineup = Utility.FindLineup(lineupMaster.lineup_id);
        SetText(titleText, LocalizeManager.Get(KeyPrefix + "TITLE"));
        SetText(
            messageText,
            LocalizeManager.Format(KeyPrefix + "MESSAGE", lineupMaster.lineup_title, lineup?.GetRewardCount() ?? 0)
        );
        ShowRewards(lineupMaster, lineup);
    }

    protected override void OnBackKey() => Answer(onOk);
}

/// <summary>The result of one kind of reward: the amount owned climbs from before to now.</summary>
public sealed class ModalGet : ModalGetBase
{
    public Node? arrow02,
        itemParentTransform;
    public Text? nameText,
        beforeNumText,
        afterNumText;

    protected override string KeyPrefix => "SHOP_MODAL_GET_";

    protected override void ShowRewards(MasterLineup master, Lineup? lineup)
    {
        if (lineup?.reward_item is not [var first, ..])
            return;
        RewardIcons.AddItem(itemParentTransform, first.item_id, lineup.GetRewardCount(), opensDetail: true);
        SetText(nameText, ResponseCache.GetMasterItem(first.item_id)?.title);
        var isRurerEdev = ShopTexts.IsRurerEdev(first.item_id);
        var now = Utility.HeldCount(first.item_id);
        var before = now - lineup.GetRewardCount();
        string CountText(int count) => ShopTexts.Count("SHOP_MODAL_GET_COUNT_FMT", isRurerEdev, count);
        SetText(beforeNumText, CountText(before));
        SetText(afterNumText, CountText(before));
        StartRoutine(NumberCounter.Count(before, now, count =>
            {
                SetActive(arrow02, true);
                SetText(afterNumText, CountText(count));
            }));
    }
}
