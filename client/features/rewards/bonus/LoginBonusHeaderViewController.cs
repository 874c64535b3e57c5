namespace KITRA.LoginBonus.UI;

using KITRA.Common.Header;

/// <summary>The counters above the stamp cards, without any button.</summary>
public sealed class LoginBonusHeaderViewController : UIBase
{
    public required HeaderCommon headerCommon;
    public required Group group;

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
