/*
 * Lists the glow stick lineups on offer and lets the player buy them in place. Initialize wires
 * the buttons and starts two routines side by side, the in motion and the loading of offers, so
 * offers may appear after the dialog does. A purchase attempt or a return from another app ends in
 * UpdateHaveNum, which refreshes the offers and then the counts of whoever opened the dialog.
 */
namespace KITRA.SceneQuest.UI;

using KITRA.Common.Header;
using KITRA.SceneQuest.SupportItemInfo;
using SceneShop = KITRA.SceneShop.SceneShop;

/// <summary>Sells glow sticks without leaving battle preparation.</summary>
public sealed class SupportItemPurchaseModalUI : QuestDialog
{
    const int EveryCharacter = -1;

    public required Button black_BaseButton,
        closeButton,
        shopButton;
    public required CyalumeInPurchaseUI cyalumeInShopPrefab;
    public required Node noneText;
    public required HeaderCommon headerCommon;
    readonly List<CyalumeInPurchaseUI> cyalumeInPurchaseUIs = [];
    Action? updateHaveNumEvent;

    public void Initialize(Action updateHaveNumEvent)
    {
        this.updateHaveNumEvent = updateHaveNumEvent;
        headerCommon.SetHomeVisible(false);
        headerCommon.SetCurrencyVisible(CurrencyType.Billing, true);
        CloseBy(black_BaseButton, closeButton);
        SetButtonListener(shopButton, OnShopButton);
        StartRoutine(In());
        StartRoutine(CreateOffers());
    }

    public void UpdateHaveNum()
    {
        cyalumeInPurchaseUIs.ForEach(offer => offer.UpdateHaveNum());
        updateHaveNumEvent?.Invoke();
    }

    protected override void OnBack()
    {
        QuestSoundSystem.PlaySE(SeId.Select);
        Close();
    }

    protected override void OnUncovered() => UpdateHaveNum();

    /// <summary>The stick for everybody comes first, then the dancer's own, then the others.</summary>
    IEnumerator CreateOffers()
    {
        // The lineups are looked up in the cached shop list, so this has to finish first. If the
        // list is still null, the loop skips each master and noneText shows.
        yield return KITRA.Shop.ApiManager.EnsureShopList();
        var sticks = ResponseCache.MetaGetData?.master_support_item.list ?? [];
        // Without a matching row this is null, which equals no item id, so no offer is then marked
        // or moved up for it.
        var allStick = sticks.FirstOrDefault(row => row.character_id == EveryCharacter)?.item_id;
        var charaStick = sticks.FirstOrDefault(row => row.character_id == SupportItemInfo.SelectCharaID)?.item_id;
        // Lineups without a reward are dropped first, because reward_item[0] is read from here on.
        // False sorts before true, hence the !=: with allStick 7 and charaStick 9, rewards 3, 9, 7
        // come out as 7, 9, 3.
        var masters = (ResponseCache.MetaGetData?.GetTradeLineupsByItemType((int)ItemType.Cheering, false) ?? [])
            .Where(master => master.reward_item.Length > 0)
            .DistinctBy(master => master.lineup_id)
            .OrderBy(master => master.reward_item[0].item_id != allStick)
            .ThenBy(master => master.reward_item[0].item_id != charaStick);
        foreach (var master in masters)
        {
            if (ResponseCache.ShopGetList?.GetLineup(master.lineup_id, true) is not { } lineup)
                continue;
            var offer = Instantiate(cyalumeInShopPrefab, cyalumeInShopPrefab.Node.Parent)!;
            SetActive(offer, true);
            var itemID = master.reward_item[0].item_id;
            offer.Initialize(this, lineup, master, isForAll: itemID == allStick, isForDancer: itemID == charaStick);
            cyalumeInPurchaseUIs.Add(offer);
        }
        noneText.Active = cyalumeInPurchaseUIs.Count == 0;
    }

    static void OnShopButton()
    {
        QuestSoundSystem.PlaySE(SeId.Select);
        SceneShop.PlayShopScene(ItemType.Cheering);
    }
}
