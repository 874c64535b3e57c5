namespace KITRA.LoginBonus.UI;

using KITRA.Common.Header;

/// <summary>The counters above the stamp cards, without any button.</summary>
public sealed class LoginBonusHeaderViewController : UIBase
{
    public required HeaderCommon headerCommon;
    public required Group group;

    /// <summary>While off, the counters keep their numbers.</summary>
    public static void SetAutoUpdate(bool isAutoUpdate) => Shop.ShopBuyController.SetHeaderAutoUpdate(isAutoUpdate);

    /// <summary>Call it before the first card: a counter that is shown switches auto-update on.</summary>
    public void Show()
    {
        Node.Active = true;
        headerCommon.SetHomeVisible(false);
        foreach (var type in new[] { CurrencyType.Billing, CurrencyType.Virtual, CurrencyType.AP })
        {
            headerCommon.SetCurrencyVisible(type, true);
            headerCommon.SetCurrencyButtonVisible(type, false);
        }
    }

    /// <summary>Hidden while the home screen is visible, which has counters of its own.</summary>
    public void SetVisible(bool isVisible) => group.Alpha = isVisible ? 1 : 0;
}
