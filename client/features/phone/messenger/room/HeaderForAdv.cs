namespace KITRA.Chat.Room;

using KITRA.Adv.Data;
using KITRA.Common.Header;
using Shop = KITRA.SceneShop.SceneShop;

/// <summary>The header of a chat that plays in the middle of a story.</summary>
public sealed class HeaderForAdv : UIBase
{
    const float MaxWidth = 750 * 2.2166667f;

    public required Node goNozoki,
        transContent;
    public required Text textTitle;
    public required Billing billing;
    public required Button buttonBack;

    public Action? OnShop { get; set; }
    public Action? OnReturnAdv { get; set; }

    public void Init(Sns snsData)
    {
        goNozoki.Active = snsData.rightCharaId != 0;
        HeaderViewController.ShowRoomName(textTitle, snsData);
        billing.SetBuyListener(
            () =>
            {
                OnShop?.Invoke();
                Shop.PlayShopScene(ShopType.RurerEdev, true, () => OnReturnAdv?.Invoke());
            },
            false
        );
        buttonBack.Node.Active = false;
        SetSize();
    }

    /// <summary>Keeps the header within reach on very wide screens.</summary>
    void SetSize() => transContent.SizeDelta = new(-Math.Max(0, Node.Width - MaxWidth), 0);

    public void SetBackForAdv(Action act)
    {
        buttonBack.Node.Active = true;
        SetButtonListener(buttonBack, act);
    }
}
