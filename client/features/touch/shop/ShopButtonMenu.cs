namespace KITRA.SceneTouch.UI.ItemMenu;

using KITRA.Common.Loading;
using KITRA.Network.Api;

/// <summary>The item menu's shop button: opens and closes the shop over the visit.</summary>
public sealed class ShopButtonMenu : UIBase
{
    public required Button shopButton;
    public required Node shopModal;

    ShopModalMenu? shopMenu;
    Routine? opening;
    ItemMenu? itemMenu;

    /// <summary>The shop list is out of date, and is fetched again before the next opening.</summary>
    public bool IsNeedRequest { get; set; }

    public void Initialize(ItemMenu item_menu) => itemMenu = item_menu;

    /// <summary>The shop lies over the visit, or is about to.</summary>
    public bool IsOpen => opening is { IsRunning: true } || shopMenu.Exists();

    /// <summary>Opens the shop at the kind whose tag is given.</summary>
    public void OpenShopMenu(string initCategory)
    {
        if (!IsOpen)
            opening = StartRoutine(Open(initCategory));
    }

    IEnumerator Open(string initCategory)
    {
        LoadingManager.SetSimpleLoading(true);
        yield return Wait.While(NetworkManager.ExistQueue<ShopGetList>);
        // Without a list, the silent fetch at the start of the visit has failed.
        if (IsNeedRequest || ResponseCache.ShopGetList == null)
        {
            yield return KITRA.Shop.ApiManager.ShopGetList(null, true, false);
            IsNeedRequest = false;
            TouchUI.SetPickup();
        }
        yield return APIManager.LastSuggestionTouchOpe;

        var dialog = Instantiate(shopModal)!.Get<ShopModalMenu>()!;
        shopMenu = dialog;
        dialog.Initialize(CloseShopModal);
        dialog.LineItems(OnBuy, initCategory);
        TouchSoundSystem.PlaySE(SeId.ShowPopup);
        LoadingManager.SetSimpleLoading(false);
        // The close button comes to lie over the shop button, where a double tap would press it.
        using (new Hold(Off.Input))
            yield return dialog.In();
    }

    void OnBuy()
    {
        itemMenu?.UpdateViews();
        TouchUI.Instance?.ShowHint("SKINSHIP_HINT_GIFT");
    }

    public void CloseShopModal()
    {
        if (shopMenu is { IsClosing: false })
            StartRoutine(Close(shopMenu));
    }

    IEnumerator Close(ShopModalMenu dialog)
    {
        // The back key would ask whether to quit.
        using var hold = new Hold(Off.Input);
        if (dialog.LastBought is { } bought)
            TouchItemMenuUI.Instance?.ShowItem(bought.ItemId);
        yield return dialog.Out();
        dialog.Node.Destroy();
    }
}
