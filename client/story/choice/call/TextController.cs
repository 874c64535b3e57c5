namespace KITRA.Adv.Select.Phone;

/// <summary>Offers answers on the call screen, and lets the player say the one that is taken.</summary>
public sealed class TextController : Text.Controller
{
    readonly KITRA.Phone.SelectView phoneView;

    public TextController(Manager manager, Main main, KITRA.Phone.SelectView view)
        : base(manager, main, view)
    {
        phoneView = view;
        maxAnswers = 5;
    }

    public override IEnumerator Execute(Info selectInfo)
    {
        // A block during which the player hung up has left its buttons behind.
        foreach (var child in phoneView.List?.Children.ToArray() ?? [])
            if (child != phoneView.goSelectObj.Node && child != phoneView.goSelectCostObj.Node)
                child.Destroy();
        phoneView.billingCurrency.Active = selectInfo.IsPurchaseNotSelected;
        yield return base.Execute(selectInfo);
        if (main.IsCommandAbort || selectedData == null)
            yield break;
        phoneView.Node.Active = false;
        var line = main.Create<Commands.PhoneText>();
        line.text = selectedData.cmd.Text;
        yield return line.Exec();
    }
}
