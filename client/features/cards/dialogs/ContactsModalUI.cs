namespace KITRA.SceneContacts;

using KITRA.Common.Header;
using KITRA.Network.Response;
using KITRA.SceneHome.UI;
using KITRA.Shop;
using static KITRA.Data.CardDataManager;
using Access = KITRA.Network.Response.TargetAccess.Target.Access;
using TreeNode = KITRA.Network.Response.CardTree.Tree;

/// <summary>The dialog of a node, or of the next level cap, which has no node.</summary>
public sealed record LeftDialog(int NodeId, bool IsLevelCap);

/// <summary>Owns and opens the dialogs of the card app, and shows the counters above those that spend something.</summary>
public sealed partial class ContactsModalUI : UIBase
{
    public required ContactsLevelUpModal levelup;
    public required ContactsNodeInfoModal nodeInfo;
    public required ContactsTreeItemInfoModal itemInfo;
    public required ConfirmationFragmentModal confirmation;
    public required CompositeFragmentModal composite;
    public required ContactsBigScaleCardModal bigImage;
    public required ContactsSortFilterModal sortFilter;
    public required ContactsLevelUpSkillModal skillLevelUp;
    public required ContactsItemChangeModal itemChange;
    public required ContactsRankUpCardModal rankUp;
    public required ContactsFloweringCardModal flowering;
    public required ContactsPresentModal present;

    /// <summary>The copy of the counters, and its canvas.</summary>
    public required HeaderCommon headerCommon;
    public required Canvas headerCanvas;
    ContactsHeaderViewController header = null!;
    bool itemInfoIsActive;

    /// <summary>Set when the player leaves a dialog to find an item: it opens again on their return.</summary>
    public LeftDialog? Left { get; set; }

    public bool isActive => All.Any(dialog => dialog.Node.Active);
    ContactsDialog[] WithCounters => [levelup, nodeInfo, itemInfo, confirmation, composite, skillLevelUp, itemChange];
    ContactsDialog[] All => [.. WithCounters, bigImage, rankUp, flowering, present];

    public void Init(ContactsHeaderViewController Header)
    {
        header = Header;
        foreach (var dialog in All)
            dialog.closeAction = () => Hide(dialog);
        bigImage.closeAction += () => HomeUI.SetActiveCanvas(HomeUI.CanvasNumber.PHONE, true);
        sortFilter.Init(() => sortFilter.Node.Active = false, this);
        levelup.Init(this);
        nodeInfo.Init(this);
        itemInfo.Init(this);
        composite.Init(this);
        confirmation.OnMoveScene = AllClose;
    }

    public LeftDialog? TakeLeft()
    {
        var left = Left;
        Left = null;
        return left;
    }

    public void SortFilterModal(
        int sortTypeID,
        bool isAscFlg,
        int[]? rareList,
        int[]? sinsList,
        Action<int, bool, int[], int[]> action,
        int cardType
    )
    {
        sortFilter.Node.Active = true;
        sortFilter.Set(sortTypeID, isAscFlg, rareList, sinsList, action);
        sortFilter.ChangeBtnView(cardType);
    }

    public void CompositeFragmentsModal(CardFragmentData card, Action action)
    {
        composite.Set(card, action);
        Show(composite);
    }

    public void ConfirmationFragmentModal(CardFragmentData card, Access[]? access)
    {
        Show(confirmation);
        confirmation.Set(card, access);
    }

    public void LevelUpModal(int id, bool isChara, Action reloadAction, CardLv cardLv)
    {
        levelup.Set(id, isChara, reloadAction, cardLv);
        Show(levelup);
    }

    public void UnlockNode(int cardid, bool isBeforeNoOpen, TreeNode node, Action reloadAction)
    {
        if (nodeInfo.IsProc)
            return;
        nodeInfo.Set(cardid, isBeforeNoOpen, node, reloadAction);
        Show(nodeInfo);
    }

    public void OpenLevelLimitExceedModal(CardExceed? cardExceed, TargetAccess? targetAccess, Action onExceeded)
    {
        if (cardExceed?.GetCurrentExceed() == null || nodeInfo.IsProc)
            return;
        nodeInfo.Set(cardExceed, targetAccess, onExceeded);
        Show(nodeInfo);
    }

    public void ItemInfo(int itemId, int needNum, TargetAccess.Target? target)
    {
        if (ItemDataManager.Get(itemId) is not { MasterData: not null } item)
            return;
        Show(itemInfo);
        itemInfo.Set(item, target, needNum);
    }

    public void BigImage(ContactsBigScaleCardModal.BigScaleData data)
    {
        bigImage.Set(data);
        HomeUI.SetActiveCanvas(HomeUI.CanvasNumber.PHONE, false);
        StartRoutine(bigImage.ShowWhenLoaded());
    }

    /// <summary>Offers enough gems to cover a lack of brass tokens.</summary>
    public IEnumerator VirtualCurrency(int needNum)
    {
        var rate = Math.Max(1, ServerSettingManager.Get(ServerSettingType.ScRecoveryHc)?.value ?? 1);
        HeaderViewActive(false);
        yield return ShopSupplyController.Supply(CurrencyType.Virtual, null, (needNum + rate - 1) / rate);
        RefreshHeaders();
    }

    /// <summary>Hides every dialog at once, as when a route leads to another app.</summary>
    public void AllClose()
    {
        foreach (var dialog in All)
            SetActive(dialog, false);
        itemInfoIsActive = false;
        RefreshHeaders();
    }

    /// <summary>Another app is about to cover this one.</summary>
    public void ModalInterrput()
    {
        itemInfoIsActive = itemInfo.Node.Active;
        itemInfo.Node.Active = false;
    }

    /// <summary>The item's dialog comes back after the node's below it, so that the back key closes it first.</summary>
    public void ModalResume()
    {
        itemInfo.Node.Active = itemInfoIsActive;
        RefreshHeaders();
    }

    /// <summary>Switches the counters' buy buttons, which must not open the shop in the middle of an effect.</summary>
    public void HeaderBtnAble(bool isAble)
    {
        headerCommon.SetCurrencyButtonEnable(CurrencyType.Billing, isAble);
        headerCommon.SetCurrencyButtonEnable(CurrencyType.Virtual, isAble);
    }

    public void HeaderViewActive(bool isActive)
    {
        headerCanvas.Node.Active = isActive;
        headerCommon.SetHomeVisible(false);
        headerCommon.SetCurrencyVisible(CurrencyType.Billing, true);
        headerCommon.SetCurrencyVisible(CurrencyType.Virtual, true);
    }

    public void RefreshHeaders()
    {
        if (!this.Exists())
            return;
        HeaderViewActive(WithCounters.Any(dialog => dialog.Node.Active));
        header.HeaderReload();
        headerCommon.UpdateHeaderInfo();
    }

    void Show(ContactsDialog dialog)
    {
        dialog.Node.Active = true;
        RefreshHeaders();
    }

    void Hide(ContactsDialog dialog)
    {
        dialog.Node.Active = false;
        HeaderBtnAble(true);
        RefreshHeaders();
    }
}
