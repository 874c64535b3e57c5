namespace KITRA.Shop;

using KITRA.Shop.UI;
using KITRA.Util.Purchasing;

/// <summary>The shop's row of tabs. Those that need the store are hidden without it.</summary>
public sealed class MenuViewController : UIBase
{
    /// <summary>The tabs from left to right; the server numbers its shops differently.</summary>
    public enum TabType
    {
        Special,
        RurerEdev,
        Vip,
        Item,
        Exchange,
    }

    static readonly string[] labelKeys =
    [
        "SHOP_TAB_SPECIAL",
        "SHOP_TAB_RUREREDEV",
        "SHOP_TAB_VIP",
        "SHOP_TAB_ITEM",
        "SHOP_TAB_EXCHANGE",
    ];

    public MenuTab[] toggles = [];

    /// <summary>Told the chosen tab and how many tabs before it are hidden.</summary>
    [Runtime]
    public Action<int, int>? OnMoveLine;
    TabType current;

    public void Init(Action<TabType> onSelected)
    {
        foreach (var type in Enum.GetValues<TabType>())
            TabOf(type)
                .Init(LocalizeManager.Get(labelKeys[(int)type]), isOn =>
                {
                    SetToggleInteractable(type, !isOn);
                    if (!isOn)
                        return;
                    current = type;
                    MoveLine();
                    onSelected(type);
                });
        UpdateTabs();
    }

    /// <summary>Shows the tabs that can sell now.</summary>
    public void UpdateTabs()
    {
        SetActive(TabOf(TabType.RurerEdev), PurchaseManager.IsInitialized);
        SetActive(TabOf(TabType.Vip), PurchaseManager.IsInitialized && ResponseCache.ShopGetList?.IsVip() == true);
        if (!TabOf(current).Node.Active)
            SelectTab(ShopType.Special);
        MoveLine();
    }

    public void SelectTab(ShopType type)
    {
        var tab = TabOf(
            type switch
            {
                ShopType.RurerEdev => TabType.RurerEdev,
                ShopType.Item => TabType.Item,
                ShopType.Exchange => TabType.Exchange,
                ShopType.Vip => TabType.Vip,
                _ => TabType.Special,
            }
        );
        (tab.Node.Active ? tab : TabOf(TabType.Special)).IsOn = true;
    }

    public void SetBadge(TabType type, bool flag) => TabOf(type).SetBadge(flag);

    public void SetToggleInteractable(TabType type, bool interactable) => TabOf(type).Interactable = interactable;

    MenuTab TabOf(TabType type) => toggles[(int)type];

    void MoveLine() => OnMoveLine?.Invoke((int)current, toggles.Take((int)current).Count(tab => !tab.Node.Active));
}
