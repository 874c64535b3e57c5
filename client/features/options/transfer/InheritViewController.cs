using System.Collections;
using Engine;
using KITRA.Common.Loading;
using KITRA.Localize;
using KITRA.Modal;
using KITRA.Network;
using KITRA.Network.Api;
using KITRA.SceneHome.UI.NoticeWid;
using KITRA.Tutorial;
using DialogButton = KITRA.Modal.Button;
using TextButton = UI.TextButton;

namespace KITRA.Option.Inherit;

/// <summary>The transfer code and its password, with which another device takes the account over.</summary>
public sealed class InheritViewController : ViewBase
{
    const int ShortestPassword = 6,
        LongestPassword = 20;

    public Text? textId;
    public TextInput pass01 = null!,
        pass02 = null!;
    public DialogButton? buttonCopy,
        buttonHelp;
    public TextButton? buttonOk;
    OptionRoot? rootObj;

    public override string ViewTitleLocalizeLabel => "OPTION_INHERIT_TITLE";
    public static string Code => ResponseCache.UserLogin?.takeover.GetCodeByType(TakeoverType.TakeoverCode) ?? "";

    public static void CopyCode()
    {
        Device.Clipboard = Code;
        KITRA.Common.ToastCommonManager.SetToastCommon(LocalizeManager.Get("OPTION_COPY_TOAST"));
    }

    protected override void OnCreate()
    {
        foreach (var field in new[] { pass01, pass02 })
        {
            field.Limit = LongestPassword;
            field.Masked = true;
            field.Changed.Add(_ => buttonOk?.IsEnable = pass01.Value != "" && pass02.Value != "");
        }
    }

    public override void Init(OptionRoot optionRoot)
    {
        rootObj = optionRoot;
        SetText(textId, Code);
        foreach (var field in new[] { pass01, pass02 })
        {
            field.Value = "";
            SetText(field.Placeholder, ResponseCache.UserLogin?.takeover.is_password is null or 0 ? "" : "********");
        }
        buttonCopy?.SetButtonListener(CopyCode, false);
        buttonHelp?.SetButtonListener(() => StartRoutine(OpenTutorialModal(false, true)), false);
        buttonOk?.Init(LocalizeManager.Get("OPTION_INHERIT_OK"), OnOk);
        buttonOk?.IsEnable = false;
    }

    public override IEnumerator In(bool bImmediate)
    {
        yield return base.In(bImmediate);
        if (TutorialManager.IsTutorial(TutorialType.Takeover, TutorialStep.Start))
            yield return OpenTutorialModal(true, false);
    }

    static IEnumerator OpenTutorialModal(bool bSetStep, bool isHelp)
    {
        var hadToasts = NoticeWidManager.EnableNoticeToast;
        NoticeWidManager.EnableNoticeToast = false;
        yield return TutorialManager.OpenModal(TutorialType.Takeover, TutorialStep.Start, null, isHelp, true);
        TutorialManager.SetTutorialStep(TutorialType.Takeover, TutorialStep.EndIntroTutorial, bSetStep);
        NoticeWidManager.EnableNoticeToast = hadToasts;
    }

    void OnOk()
    {
        var password = pass01.Value;
        if (password != pass02.Value)
            OpenFailedModal("OPTION_INHERIT_FAILEDMODAL_TEXT1");
        else if (password.Length is < ShortestPassword or > LongestPassword || !password.All(char.IsAsciiLetterOrDigit))
            OpenFailedModal("OPTION_INHERIT_FAILEDMODAL_TEXT2");
        else
            StartRoutine(UpdatePassword(password));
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
        var request = new UserUpdateTakeoverPassword { post_data = { password = password } };
        LoadingManager.SetSimpleLoading(true);
        yield return request.Send(false);
        LoadingManager.SetSimpleLoading(false);
        if (request.Status != Status.Success)
            yield break;
        ResponseCache.UserLogin?.takeover.is_password = 1;
        rootObj?.OpenInheriting(password, OnReturn);
    }
}
