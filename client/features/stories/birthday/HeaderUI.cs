namespace KITRA.SceneBirthday.UI;

using KITRA.Common.Header;

/// <summary>The birthday's header; buying from it pauses the congratulations.</summary>
public sealed class HeaderUI : UIBase
{
    public required TitleBase titleBase;
    public required HeaderCommon headerCommon;

    public void Init(Action onBackButton, Action onHomeButton, EmoteChara.CharacterManager characters)
    {
        titleBase.SetBackAppMode("", onBackButton, true);
        headerCommon.SetHomeButton(onHomeButton, true, false);
        headerCommon.SetCurrencyVisible(CurrencyType.Billing, true);
        headerCommon.SetCurrencyVisible(CurrencyType.Virtual, true);
        headerCommon.OnBillingPlusButton = characters.StopPlayCharaActionAndWords;
        headerCommon.OnVirtualPlusButton = characters.StopPlayCharaActionAndWords;
        headerCommon.OnVirtualSupplyFinished = characters.StartPlayCharaActionAndWords;
    }
}
