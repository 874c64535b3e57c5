namespace KITRA.SceneContacts;

/// <summary>A price in brass tokens, red while the player has too few; template "Contacts/PayButton".</summary>
public sealed class PriceView : UIBase
{
    const string lackMoneyFormat = "<color=#ff0000>{0:#,0}</color>";

    public required Text needMoneyText;
    bool wasShort;

    public static int Owned => ItemDataManager.GetVirtual()?.TotalCount ?? 0;
    public int Amount { get; private set; }
    public int Shortfall => Math.Max(0, Amount - Owned);

    /// <summary>While it is being paid, the price keeps its colour.</summary>
    public bool IsPaid { get; set; }

    public void SetMoney(int amount)
    {
        Amount = amount;
        IsPaid = false;
        NeedMoneyView();
    }

    protected override void OnFrame() => CheckMoney();

    void CheckMoney()
    {
        if (!IsPaid && wasShort != Shortfall > 0)
            NeedMoneyView();
    }

    void NeedMoneyView()
    {
        wasShort = Shortfall > 0;
        needMoneyText.Value = wasShort ? string.Format(lackMoneyFormat, Amount) : $"{Amount:#,0}";
    }
}
