namespace KITRA.SceneQuest.UI;

using KITRA.Common.Header;

/// <summary>Sets up the header that a dialog of the quest carries above its veil.</summary>
static class DialogHeader
{
    public static void ShowCountersAndHome(this HeaderCommon header)
    {
        header.SetCurrencyVisible(CurrencyType.Billing, true);
        header.SetCurrencyVisible(CurrencyType.Virtual, true);
        header.SetCurrencyVisible(CurrencyType.AP, true);
        header.SetHomeButton(static () => SceneQuest.Option.isBackHome = true, bOneShot: false, isAdd: false);
    }
}
