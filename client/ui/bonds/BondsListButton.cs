namespace KITRA.Common.Header;

/// <summary>The header's button for the bonds list, with an arrow that tells whether it is open; template "ui/BondsListButton".</summary>
public sealed class BondsListButton : UIBase
{
    public required Button buttonBondsList;
    public required Node goBondsArrowOn,
        goBondsArrowOff;

    public Action? OnBondsList { get; set; }

    public void BondsListOn() => ShowArrow(true);

    public void BondsListOff() => ShowArrow(false);

    protected override void OnCreate() => SetButtonListener(buttonBondsList, () =>
        {
            SePlayer.PlaySE(SeId.Select, false);
            OnBondsList?.Invoke();
        });

    void ShowArrow(bool isOpen)
    {
        goBondsArrowOn.Active = isOpen;
        goBondsArrowOff.Active = !isOpen;
    }
}
