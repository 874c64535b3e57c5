using System.Collections;
using Engine;
using KITRA.Modal;
using KITRA.Option.Inherit;

namespace KITRA.Option.Modal;

/// <summary>Shows the transfer code and the password just set, once, to be written down.</summary>
public sealed class ModalInheriting : ReusableModal
{
    public InheritCode? inheritCode;
    public Text? textPassword;

    public Action? OnClose { get; set; }

    public IEnumerator Open(string pass)
    {
        inheritCode?.Init();
        SetText(textPassword, pass);
        yield return Run();
        SetText(textPassword, "");
        OnClose?.Invoke();
    }
}
