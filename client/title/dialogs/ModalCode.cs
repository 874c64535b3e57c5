namespace KITRA.SceneTitle;

using KITRA.Modal;
using VemraUtil;

/// <summary>Takes the code and password with which an account is brought over. It stays open until the player closes it.</summary>
public sealed class ModalCode : ModalBase
{
    const int CodeLength = 12,
        PasswordLength = 20;

    [Runtime]
    public Action<string, string>? OnTakeover;
    public required CodeInput inputId,
        inputPass;
    public required KITRA.Modal.Button buttonCancel,
        buttonOk;

    protected override void OnCreate()
    {
        base.OnCreate();
        buttonCancel.Init(LocalizeManager.Get("TITLE_INHERIT_IDPASS_CLOSE"), () => StartRoutine(Close()));
        buttonOk.Init(LocalizeManager.Get("TITLE_INHERIT_IDPASS_INHERIT"), OnOk, false);
        if (buttonBg.Exists())
            buttonBg.ButtonInteractable = false;
        inputId.Init("TITLE_INHERIT_IDPASS_CODE", CodeLength, anmInOut.Node);
        inputPass.Init("TITLE_INHERIT_IDPASS_PASSWORD", PasswordLength, anmInOut.Node);
    }

    protected override void OnEnable() => BackButtonManager.SetBackAction(CloseAction);

    void CloseAction() => StartRoutine(Close());

    void OnOk()
    {
        var code = inputId.Value;
        var password = inputPass.Value;
        if (code == "" || password == "")
        {
            OpenFailedModal("TITLE_INHERIT_INHERITFAILED_TEXT");
            return;
        }
        OnTakeover?.Invoke(code, password);
        // After a wrong one the player types it anew, not behind the old letters.
        inputPass.inputField.Value = "";
    }

    public static void OpenFailedModal(string textLabel) =>
        ModalManager.Open1Button(
            Size.S,
            "",
            LocalizeManager.Get(textLabel),
            LocalizeManager.Get("TITLE_INHERIT_INHERITFAILED_CLOSE"),
            null
        );

    public override IEnumerator Close()
    {
        yield return base.Close();
        Node.Destroy();
    }
}

/// <summary>A field with its caption.</summary>
public sealed class CodeInput : UIBase
{
    public SoftwareKeyboard? keyboard;
    public required Text textInfo;
    public required TextInput inputField;

    public string Value => inputField.Exists() ? inputField.Value : "";

    public void Init(string caption, int limit, Node? moves)
    {
        textInfo.Value = LocalizeManager.Get(caption);
        if (!inputField.Exists())
            return;
        inputField.Limit = limit;
        // Codes and passwords hold nothing else, and a blank copied along would cut off the last letter.
        inputField.LettersAndDigits = true;
        if (!keyboard.Exists())
            return;
        keyboard.inputField = inputField;
        keyboard.transMoveRoots.Add(moves);
    }
}
