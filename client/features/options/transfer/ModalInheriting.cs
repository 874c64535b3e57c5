namespace KITRA.Option.Modal;

using global::System.Collections;
using KITRA.App;
using KITRA.Modal;
using KITRA.Option.Inherit;

/// <summary>Shows the transfer code and the password just set, once, to be written down.</summary>
public sealed class ModalInheriting : ReusableModal
{
    public required InheritCode inheritCode;
    public required Text textSentence,
        textPassword,
        textFile;
    public required Node fileRow;

    public Action? OnClose { get; set; }

    public IEnumerator Open(string pass)
    {
        inheritCode.Init();
        textPassword.Value = pass;
        var file = TransferFiles.PathOf(InheritCode.Code);
        fileRow.Active = TransferFiles.AreNeeded && File.Exists(file);
        textFile.Value = Path.GetFileName(file);
        textSentence.Value = LocalizeManager.Get(
            TransferFiles.AreNeeded ? "OPTION_INHERIT_REGIST_TEXT_FILE" : "OPTION_INHERIT_REGIST_TEXT"
        );
        yield return Run();
        textPassword.Value = "";
        OnClose?.Invoke();
    }
}
