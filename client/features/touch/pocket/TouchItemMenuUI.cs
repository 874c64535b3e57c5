namespace KITRA.SceneTouch.UI.ItemMenu;

using KITRA.SceneTouch.Item;
using VemraUtil;

/// <summary>The pocket at the screen's edge: three tabs of items, the shop button and the mark of a featured offer.</summary>
public sealed class TouchItemMenuUI : UIBase
{
    static readonly Dictionary<string, ReactionItemType[]> LineupTypeByMenuTag = new()
    {
        [Tag.Item_Menu_Food] = [ReactionItemType.Food, ReactionItemType.EventFood],
        [Tag.Item_Menu_Cure] = [ReactionItemType.Medicine, ReactionItemType.EventMedicine],
        [Tag.Item_Menu_Present] = [ReactionItemType.Gift, ReactionItemType.EventGift],
    };

    public required Toggle foodMenu,
        cureMenu,
        presentMenu;
    public required ItemMenu itemsView;
    public required ShopButtonMenu shopMenu;

    /// <summary>Lies over a menu that cannot be used, and takes its touches.</summary>
    public required Node imageFilterMenu;
    public required Node goPickupItemRoot;
    public required ClipPlayer anmPickupItem;
    public required RawPicture imagePickupIcon;

    Toggle? SelectedMenu;
    Routine? coCheckLineupClose;

    public static TouchItemMenuUI? Instance => TouchUI.Instance?.itemMenuUI;

    public bool IsCovered => imageFilterMenu is { Active: true };

    Toggle[] Tabs => [foodMenu, cureMenu, presentMenu];

    protected override void OnEnable() => PlayPickupMark();

    protected override void OnDestroy()
    {
        coCheckLineupClose?.Stop();
        base.OnDestroy();
    }

    public void Initialize()
    {
        foreach (var tab in Tabs)
            SetToggleListener(tab, isOn => OnClickItemMenu(tab, isOn));
        Select(foodMenu);
        shopMenu.Initialize(itemsView);
        SetButtonListener(shopMenu.shopButton, OnClickShopButton);
    }

    void OnClickItemMenu(Toggle tab, bool isOn)
    {
        if (!isOn || tab == SelectedMenu)
            return;
        Select(tab);
        TouchSoundSystem.PlaySE(SeId.Select);
    }

    void Select(Toggle tab)
    {
        SelectedMenu = tab;
        foreach (var other in Tabs)
            other.SetSilently(other == tab);
        // Icons can be filled only while they are shown.
        var wasShown = Node.Active;
        Node.Active = true;
        itemsView.SelectItemMenu(CreateLineItemTypes(tab.Node.Tag));
        Node.Active = wasShown;
    }

    /// <summary>Opens the tab that an item lies in, and scrolls to it.</summary>
    public void ShowItem(int itemId)
    {
        var type = (ReactionItemType)(ResponseCache.MetaGetData?.GetReactionItem(itemId)?.type ?? 0);
        if (Array.Find(Tabs, tab => CreateLineItemTypes(tab.Node.Tag).Contains(type)) is not { } holding)
            return;
        if (holding != SelectedMenu)
            Select(holding);
        itemsView.ScrollTo(itemId);
    }

    static ReactionItemType[] CreateLineItemTypes(string menuTag) => LineupTypeByMenuTag[menuTag];

    void OnClickShopButton()
    {
        if (SelectedMenu != null)
            shopMenu.OpenShopMenu(SelectedMenu.Node.Tag);
        TouchSoundSystem.PlaySE(SeId.Select);
    }

    public void SetInteractable(bool flg, bool set_filter)
    {
        foreach (var tab in Tabs)
            SetButtonInteractable(tab, flg);
        SetButtonInteractableShopButton(flg);
        imageFilterMenu.Active = set_filter && !flg;
        PlayPickupMark();
    }

    public void SetButtonInteractableShopButton(bool flg) => SetButtonInteractable(shopMenu.shopButton, flg);

    /// <summary>Opens the first tab that holds an ordinary item, and gives its first icon.</summary>
    public TouchItem? GetTouchItemOnFirst()
    {
        if (Array.Find(Tabs, tab => ItemMenu.Owned(CreateLineItemTypes(tab.Node.Tag)[0]).Any()) is not { } filled)
            return null;
        OnClickItemMenu(filled, true);
        return itemsView.GetViewItemList().FirstOrDefault();
    }

    // ---- the featured offer

    void PlayPickupMark() => anmPickupItem.Play(IsCovered ? "Pickup_Item_Disable" : "Pickup_Item");

    public void SetPickup()
    {
        goPickupItemRoot.Active = false;
        coCheckLineupClose?.Stop();
        if (ShopOffer.All().FirstOrDefault(offer => offer.Master.IsPickup) is not { } featured)
            return;
        var product = featured.Master.GetProductImagePath(false);
        if (featured.Lineup.IsSet() || !featured.Lineup.IsPrulal())
            LoadPickupPicture(product, null);
        else
            LoadPickupPicture(featured.Master.GetProductPrulalImagePath(), product);
        coCheckLineupClose = VemraUtil.Scene.SceneManager.StartCoroutineByInstance(CheckLineupClose(featured));
    }

    void LoadPickupPicture(string? path, string? secondChoice)
    {
        if (string.IsNullOrEmpty(path))
            return;
        GeneralImageManager.Load(
            path,
            texture =>
            {
                if (texture == null)
                {
                    LoadPickupPicture(secondChoice, null);
                    return;
                }
                imagePickupIcon.Texture = texture;
                goPickupItemRoot.Active = !shopMenu.IsNeedRequest;
                PlayPickupMark();
            },
            GeneralImageManager.LoadType.LoadOrDownload,
            "",
            false,
            null
        );
    }

    IEnumerator CheckLineupClose(ShopOffer featured)
    {
        // Reading the closing time parses a text, which is too dear for every frame.
        var close = featured.Lineup.close == "" ? DateTime.MaxValue : featured.Lineup.Close;
        yield return Wait.Until(() => KITRA.App.GameTimer.Now >= close);
        goPickupItemRoot.Active = false;
        shopMenu.IsNeedRequest = true;
    }
}
