namespace KITRA.Option;

using KITRA.Modal;
using KITRA.Option.Modal;

public sealed partial class OptionRoot
{
    public required ModalNameEdit modalNameEdit;
    public required ModalIntroductionEdit modalIntroductionEdit;
    public required ModalInheriting modalInheriting;

    public void OpenNameEdit(Action<string> onDecide)
    {
        modalNameEdit.OnChange = onDecide;
        OpenModal(modalNameEdit);
    }

    public void OpenIntroductionEdit(Action<string> onDecide)
    {
        modalIntroductionEdit.OnChange = onDecide;
        OpenModal(modalIntroductionEdit);
    }

    /// <summary>The player's gems and tokens, paid and free.</summary>
    public static void OpenRurerEdev() => ModalManager.OpenViewVizidAraras();

    public void OpenInheriting(string password, Action? onFinished)
    {
        if (modalInheriting is not { } dialog)
            return;
        dialog.OnClose = onFinished;
        RunDialog(dialog.Open(password));
    }
}
