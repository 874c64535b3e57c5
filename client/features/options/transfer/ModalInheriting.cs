using System.Collections;
using Engine;
using KITRA.App;
using KITRA.Localize;
using KITRA.Modal;
using KITRA.Option.Inherit;

namespace KITRA.Option.Modal;

/// <summary>Shows the transfer code and the password just set, once, to be written down.</summary>
public sealed class ModalInheriting : ReusableModal
{
    public InheritCode? inheritCode;
    public Text? textSentence,
        textPassword,
        textFile;
    public Node? fileRow;

    public Action? OnClose { get; set; }

    public IEnumerator Open(string pass)
    {
        inheritCode?.Init();
        SetText(textPassword, pass);
        var file = TransferFiles.PathOf(InheritCode.Code);
        SetActive(fileRow, TransferFiles.AreNeeded && File.Exists(file));
        SetText(textFile, Path.GetFileName(file));
        SetText(
            textSentence,
            LocalizeManager.Get(TransferFiles.AreNeeded ? "OPTION_INHERIT_REGIST_TEXT_FILE" : "OPTION_INHERIT_REGIST_TEXT")
        );
        yield return Run();
        SetText(textPassword, "");
        OnClose?.Invoke();
    }
}
