namespace KITRA.Option.Inherit;

using global::System.Collections;
using KITRA.App;
using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.Network.Api;
using KITRA.Tutorial;
using DialogButton = KITRA.Modal.Button;
using TextButton = UI.TextButton;

/// <summary>The transfer code and its password, with which another device takes the account over.</summary>
public sealed partial class InheritViewController : ViewBase
{
    public required InheritCode inheritCode;
    public required PasswordView pass01,
        pass02;
    public required SnsButton buttonFacebook;
    public required DialogButton buttonHelp,
        buttonFolder;
    public required Node sharedServer,
        ownServer;
    public required Text textSentence,
        textFile,
        textFileState;
    public required TextButton buttonOk;
    OptionRoot? rootObj;

    public override string ViewTitleLocalizeLabel => "OPTION_INHERIT_TITLE";

    public override void Init(OptionRoot optionRoot)
    {
        rootObj = optionRoot;
        var takeOver = ResponseCache.UserLogin?.takeover;
        inheritCode.Init();
        pass01.Init(takeOver is { is_password: not 0 }, UpdateOkButton);
        pass02.Init(takeOver is { is_password: not 0 }, UpdateOkButton);
        sharedServer.Active = !TransferFiles.AreNeeded;
        ownServer.Active = TransferFiles.AreNeeded;
        textSentence.Value = LocalizeManager.Get(
            TransferFiles.AreNeeded ? "OPTION_INHERIT_DETAIL_FILE" : "OPTION_INHERIT_DETAIL"
        );
        ShowFile();
        buttonFolder.SetButtonListener(static () => Browser.OpenFolder(UserFolders.Documents), false);
        buttonFacebook.Node.Active = SaveData.Language == LanguageId.English;
        buttonFacebook.Init(TakeoverType.Facebook, takeOver);
        buttonFacebook.OnTakeOver = OnTakeOver;
        buttonHelp.SetButtonListener(() => StartRoutine(OpenTutorialModal(false, true)), false);
        buttonOk.Init(LocalizeManager.Get("OPTION_INHERIT_OK"), OnOk);
        UpdateOkButton();
    }

    /// <summary>Where the transfer file lies and from when it is.</summary>
    void ShowFile()
    {
        var path = TransferFiles.PathOf(InheritCode.Code);
        var isThere = File.Exists(path);
        buttonFolder.Node.Active = isThere;
        textFile.Value = isThere ? Path.GetFileName(path) : LocalizeManager.Get("OPTION_INHERIT_FILE_NONE");
        textFileState.Value = isThere
            ? LocalizeManager.Format("OPTION_INHERIT_FILE_STATE", TimeText.DayAndTime(File.GetLastWriteTimeUtc(path)))
            : LocalizeManager.Get("OPTION_INHERIT_FILE_TITLE");
    }

    public override IEnumerator In(bool bImmediate)
    {
        yield return base.In(bImmediate);
        if (TutorialManager.IsTutorial(TutorialType.Takeover, TutorialStep.Start))
            yield return OpenTutorialModal(true, false);
    }

    static IEnumerator OpenTutorialModal(bool bSetStep, bool isHelp)
    {
        using (new Hold(Off.Notices))
            yield return TutorialManager.OpenModal(TutorialType.Takeover, TutorialStep.Start, null, isHelp, true);
        TutorialManager.SetTutorialStep(TutorialType.Takeover, TutorialStep.EndIntroTutorial, bSetStep);
    }

    void UpdateOkButton() => buttonOk.IsEnable = pass01.Password != "" && pass02.Password != "";

    void OnOk()
    {
        if (pass01.Password != pass02.Password)
            OpenFailedModal("OPTION_INHERIT_FAILEDMODAL_TEXT1");
        else if (!PasswordView.IsValid(pass01.Password))
            OpenFailedModal("OPTION_INHERIT_FAILEDMODAL_TEXT2");
        else
            StartRoutine(UpdatePassword(pass01.Password));
    }

    static void OpenFailedModal(string key) =>
        ModalManager
            .Open1ButtonM(
                LocalizeManager.Get("OPTION_INHERIT_FAILEDMODAL_TITLE"),
                LocalizeManager.Get(key),
                LocalizeManager.Get("OPTION_INHERIT_FAILEDMODAL_BUTTON"),
                null
            )
            ?.SetBgButtonListener(null);

    IEnumerator UpdatePassword(string password)
    {
        if (TransferFiles.AreNeeded)
        {
            // Before the password: if it fails, an earlier file and the password that opens it still belong together.
            var writing = WriteFile(password);
            yield return writing;
            if (!writing.Result<bool>())
                yield break;
        }
        var request = new UserUpdateTakeoverPassword { post_data = { password = password } };
        // The new file opens with its password, whatever the server says.
        if (TransferFiles.AreNeeded)
            request.HandledStatuses = [AppStatus.Ignore];
        yield return request.SendCovered();
        if (request.Status != Status.Success && !TransferFiles.AreNeeded)
            yield break;
        ResponseCache.UserLogin?.takeover.is_password = 1;
        rootObj?.OpenInheriting(password, OnReturn);
    }

    /// <summary>Its outcome is true once the file lies there.</summary>
    IEnumerator WriteFile(string password)
    {
        LoadingManager.SetSimpleLoading(true);
        var writing = TransferFiles.Write(NetworkManager.PlayerId, InheritCode.Code, password);
        yield return writing;
        LoadingManager.SetSimpleLoading(false);
        ShowFile();
        if (writing.Error is not { } failure)
        {
            yield return Outcome.True;
            yield break;
        }
        Log.Info($"no transfer file was written: {failure.Message}");
        var dialog = ModalManager.Open1ButtonM(
            "",
            LocalizeManager.Format("OPTION_INHERIT_FILE_FAILED", UserFolders.Documents),
            LocalizeManager.Get("OPTION_INHERIT_REGIST_CLOSE"),
            null
        );
        yield return Wait.While(() => dialog.Exists());
    }
}
