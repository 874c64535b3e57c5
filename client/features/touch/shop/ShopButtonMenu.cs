namespace KITRA.SceneTouch.UI.ItemMenu;

using System.Collections;
using Engine;
using KITRA.Common.Loading;
using KITRA.Network;
using KITRA.Network.Api;
using KITRA.Util.Sound;
using VemraUtil;

/// <summary>The item menu's shop button: opens and closes the shop over the visit.</summary>
public sealed class ShopButtonMenu : UIBase
{
    public Button? shopButton;
    public Node? shopModal;

    ShopModalMenu? shopMenu;
    ItemMenu? itemMenu;

    /// <summary>The shop list is out of date, and is fetched again before the next opening.</summary>
    public bool IsNeedRequest { get; set; }

    public void Initialize(ItemMenu item_menu) => itemMenu = item_menu;

    /// <summary>Opens the shop at the kind whose tag is given.</summary>
    public IEnumerator OpenShopMenu(string initCategory)
    {
        if (shopMenu != null)
            yield break;
        TouchSystem.isEnableReaction = false;
        LoadingManager.SetSimpleLoading(true);
        yield return Wait.While(NetworkManager.ExistQueue<ShopGetList>);
        // Without a list, the silent fetch at the start of the visit has failed.
        if (IsNeedRequest || ResponseCache.ShopGetList == null)
        {
            yield return KITRA.Shop.ApiManager.ShopGetList(null, true, false);
            IsNeedRequest = false;
            TouchUI.SetPickup();
        }
        SceneTouch.Instance?.BlurInCamera2D(null);
        yield return APIManager.LastSuggestionTouchOpe;

        var dialog = Instantiate(shopModal)!.Get<ShopModalMenu>()!;
        shopMenu = dialog;
        dialog.Initialize(CloseShopModal);
        dialog.LineItems(() => itemMenu?.UpdateViews(), initCategory);
        TouchSoundSystem.PlaySE(SeId.ShowPopup);
        // The close button comes to lie over the shop button, where a double tap would press it.
        LoadingManager.SetTouchBlock(true);
        yield return dialog.In();
        LoadingManager.SetTouchBlock(false);
    }

    public void CloseShopModal()
    {
        if (shopMenu is { IsClosing: false })
            StartRoutine(Close(shopMenu));
    }

    IEnumerator Close(ShopModalMenu dialog)
    {
        EventSystemInstance.Enabled = false;
        // The block also holds the back key, which would ask whether to quit.
        LoadingManager.SetTouchBlock(true);
        yield return dialog.Out();
        dialog.Node.Destroy();
        shopMenu = null;
        TouchSystem.isEnableReaction = true;
        SceneTouch.Instance?.BlurOutCamera2D(static () =>
        {
            LoadingManager.SetTouchBlock(false);
            EventSystemInstance.Enabled = true;
        });
    }
}
