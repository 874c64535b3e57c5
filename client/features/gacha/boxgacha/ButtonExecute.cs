namespace KITRA.SceneBoxGacha;

using KITRA.Network.Response;

/// <summary>Opens a number of a drawer's letters, and shows what they cost.</summary>
public sealed class ButtonExecute : UIBase
{
    public required Button buttonExecution;
    public required Text textTime,
        textCost;
    public required RawPicture imageIcon;

    /// <summary>It stands below the results and reads "Open 10 more".</summary>
    public bool isAgain;

    bool bEnable;

    /// <summary>Outside the event's period it is grey, whatever the player could afford.</summary>
    public void SetEventOpen(bool bOpen) => SetButtonInteractable(buttonExecution, bOpen && bEnable);

    public void Init(BoxGacha.List data, int times, bool enable, Action<int> onExecute)
    {
        var cost = new BoxOffer(data).Cost;
        Node.Active = cost > 0 && (enable || !isAgain);
        textTime.Value = LocalizeManager.Format(
            isAgain ? "BOXGACHA_RESULTMODAL_EXECUTE_TIMES" : "BOXGACHA_EXECUTE_BUTTON_TIMES",
            times
        );
        textCost.Value = $"{cost * times:#,0}";
        BoxGachaRoot.ShowHuntIcon(data, imageIcon);
        bEnable = enable;
        SetEventOpen(true);
        SetButtonListener(buttonExecution, () => onExecute(times));
    }
}
