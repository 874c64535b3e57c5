namespace KITRA.SceneQuest.UI;

using KITRA.Common;

/// <summary>What pays for more tries: the server's reset_cost_type.</summary>
public enum ResetCostType
{
    Premium = 1,
    Ad,
    Item,
}

/// <summary>Sells more tries: for tickets while the player has any, else for gems.</summary>
public sealed class ResetBattleCountModalUI : QuestDialog
{
    internal const int TriesPerItem = 3;

    /// <summary>The ad counters of a call that no ad paid for.</summary>
    const int NoAd = -99;

    public required Button blackBase,
        cancelButton,
        confirmButton;
    public required Text sentenceText,
        needText,
        costText,
        haveText;
    public required Node costCard;
    public required RawPicture itemIcon;
    public required ResetBattleCountModalBuyNum buyNum;
    Action? closeEvent;

    /// <summary>Tickets pay, not gems.</summary>
    bool BillingMode { get; set; }

    int Owned => ItemDataManager.TotalCountByItemType(BillingMode ? ItemType.BattleRecovery : ItemType.RurerEdev);

    int Cost => buyNum.CurrentCount * (BillingMode ? 1 : ServerSettingManager.Get(ServerSettingType.BattleResetHc)?.value ?? 0);

    public void Initialize(int partID, int maxChallengeNum, Action exeAction, Action? closeEvent)
    {
        this.closeEvent = closeEvent;
        var ticket = ItemDataManager.GetsByItemType((int)ItemType.BattleRecovery)?.Find(item => item.TotalCount > 0);
        BillingMode = ticket != null;
        costCard.Active = !BillingMode;
        itemIcon.Node.Active = BillingMode;
        if (ticket?.MasterData is { } master)
            PictureRequest.Load(master.ItemIconPath, itemIcon);
        sentenceText.Value = LocalizeManager.Get(
            BillingMode ? "QUEST_RESET_BATTLE_COUNT_MODAL_ITEM_TEXT" : "QUEST_RESET_BATTLE_COUNT_MODAL_TEXT"
        );
        needText.Value = LocalizeManager.Get(
            BillingMode ? "QUEST_RESET_BATTLE_COUNT_MODAL_REQUIRE_ITEM" : "QUEST_RESET_BATTLE_COUNT_MODAL_REQUIRE_POINT"
        );
        buyNum.Init(BillingMode ? TriesPerItem : maxChallengeNum, BillingMode ? Owned : int.MaxValue, SetCostText);
        CloseBy(blackBase, cancelButton);
        SetButtonListener(confirmButton, () => StartRoutine(Confirm(partID, exeAction)));
        StartRoutine(In());
    }

    protected override void OnBack() => Close(closeEvent);

    protected override void OnUncovered() => SetCostText();

    void SetCostText()
    {
        costText.Value = string.Format(Owned < Cost ? LocalizeManager.Get("COMMON_SHOP_PAY_WARNING_NUM") : "{0:#,0}", Cost);
        haveText.Value = LocalizeManager.Format("QUEST_RESET_BATTLE_COUNT_MODAL_HAVE", Owned);
    }

    IEnumerator Confirm(int partID, Action exeAction)
    {
        QuestSoundSystem.PlaySE(SeId.DecideSmall);
        SetActiveBlockTap(true);
        if (Cost > Owned)
        {
            yield return PlaySupply.SupplyItem(Cost - Owned);
            SetCostText();
            SetActiveBlockTap(false);
            yield break;
        }
        var costType = BillingMode ? ResetCostType.Item : ResetCostType.Premium;
        yield return KITRA.SceneQuest.ApiManager.QuestResetBattleCount(
            partID,
            (int)costType,
            "",
            NoAd,
            NoAd,
            buyNum.CurrentCount
        );
        exeAction();
        Close(closeEvent);
    }
}
