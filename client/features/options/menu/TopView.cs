namespace KITRA.Option;

using KITRA.Common;
using DialogButton = KITRA.Modal.Button;

/// <summary>The menu of the options app.</summary>
public sealed class TopView : ViewBase
{
    public enum ButtonKind
    {
        Notification,
        System,
        UserProfile,
        Download,
        Help,
        ContactUs,
        Inherit,
        ClearCache,
        ReturnTop,
        UserDelete,
        SubscriptionCancel,
        Other,
    }

    /// <summary>In the order of <see cref="ButtonKind"/>; the template holds their labels.</summary>
    public DialogButton?[] buttons = [];

    public override string ViewTitleLocalizeLabel => "OPTION_TOP_TITLE";

    protected override void OnEnable()
    {
        // The template lists the plates in reading order.
        foreach (var (index, plate) in Node.GetAll<DialogButton>().Index())
            ListEntrance.Show(plate.Node, index);
    }

    public void SetButtons(Action<ButtonKind> action)
    {
        foreach (var kind in Enum.GetValues<ButtonKind>())
            buttons.ElementAtOrDefault((int)kind)?.SetButtonListener(() => action(kind), false);
    }
}
