namespace KITRA.Common.Exp;

using Engine;
using KITRA.Localize;

/// <summary>Gained experience, shown like an item; template "ui/Exp".</summary>
public sealed class ExpSUI : UIBase
{
    public Text? numGetText;

    public void Init(int exp)
    {
        SetActive(numGetText, exp > 0);
        SetText(numGetText, LocalizeManager.Format("ITEM_GET_TEXT", exp).Trim());
    }
}
