using System.Collections;
using Engine;
using KITRA.Modal;
using DialogButton = KITRA.Modal.Button;

namespace KITRA.Option.Modal;

/// <summary>Shows the transfer code and the password just set, once, to be written down.</summary>
public sealed class ModalInheriting : ReusableModal
{
    public Text? textInheritCode,
        textPassword;
    public DialogButton? buttonCopy;

    public IEnumerator Open(string pass, Action? onClose)
    {
        SetText(textInheritCode, Inherit.InheritViewController.Code);
        SetText(textPassword, pass);
        buttonCopy?.SetButtonListener(Inherit.InheritViewController.CopyCode, false);
        yield return Run();
        SetText(textPassword, "");
        onClose?.Invoke();
    }
}
