namespace KITRA.SceneContacts;

using KITRA.Common.Item;
using KITRA.Network.Response;

/// <summary>One item that a node needs, and the button that tells where to get it.</summary>
public sealed class ContactsNodeInfoItemUI : UIBase
{
    public const int MostShown = 9999;

    public required Button btn;
    public required ItemSUI item;

    /// <summary>The header steps aside while the item's own details are open.</summary>
    public void Init(int itemId, int needCount, int haveNum, Action<int, int> action, Action<bool> headerViewAct)
    {
        btn.OnTap(SeId.ShowPopup, () => action(itemId, needCount));
        item.Init(itemId, 0, haveNum, needCount, shortageIsRed: true, setVisibleLimit: MostShown);
        item.OnOpenViewItemInfoAction = () => headerViewAct(false);
        item.OnCloseViewItemInfoAction = () => headerViewAct(true);
    }
}

/// <summary>Lists where an item that a node needs can be found.</summary>
public sealed class ContactsTreeItemInfoModal : ContactsDialog
{
    public required Text nameText,
        numText,
        messageText;
    public required ItemSUI icon;
    public required RouteList routes;
    ContactsModalUI modalUI = null!;

    public void Init(ContactsModalUI modal)
    {
        modalUI = modal;
        icon.OnOpenViewItemInfoAction = () => modal.HeaderViewActive(false);
        icon.OnCloseViewItemInfoAction = () => modal.HeaderViewActive(true);
    }

    public void Set(ItemDataManager.ItemData costItem, TargetAccess.Target? access, int needNum)
    {
        icon.Init(costItem);
        SetText(nameText, costItem.MasterData?.title);
        numText.Value = LocalizeManager.Format(
            "CONTACTS_ITEM_HAVE",
            Math.Min(costItem.TotalCount, ContactsNodeInfoItemUI.MostShown),
            needNum
        );
        routes.Clear();
        var isForLevelCap = modalUI.nodeInfo.Here.IsLevelCap;
        foreach (var route in Routes.Listed(access?.access, checksMissions: true))
            routes
                .Add()
                .Init(route, Leave, costItem.ItemId, costItem.TotalCount < needNum ? needNum : -1, isForLevelCap: isForLevelCap);
        messageText.Value = routes.Hint;
    }

    void Leave()
    {
        modalUI.Left = modalUI.nodeInfo.Here;
        modalUI.AllClose();
    }
}
