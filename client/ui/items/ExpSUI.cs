namespace KITRA.Common.Exp;

/// <summary>Gained experience, shown like an item; template "ui/Exp".</summary>
public sealed class ExpSUI : UIBase
{
    public required Text numGetText;

    public void Init(int exp)
    {
        numGetText.Node.Active = exp > 0;
        numGetText.Value = LocalizeManager.Format("ITEM_GET_TEXT", exp).Trim();
    }
}
