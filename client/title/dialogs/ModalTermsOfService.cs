namespace KITRA.SceneTitle;

using global::Common.Modal;
using KITRA.App;
using KITRA.Modal;
using VemraUtil.Animation;
using VemraUtil.Scene;

/// <summary>Asks for agreement to the terms and the privacy policy, at first and whenever one of them has changed.</summary>
public sealed class ModalTermsOfService : UIBase
{
    public required Canvas canvas;
    public required ModalBlur blur;
    public required UIEventTrigger eventTrigger;
    public required AnimationInOut anmInOut;
    public required Text textSentence;
    public required KITRA.Modal.Button buttonTermsOfService,
        buttonPrivacy,
        buttonNo,
        buttonOk;
    bool bFinished;

    /// <summary>Left without an answer: the title stays.</summary>
    public bool IsCancel { get; private set; }

    protected override void OnCreate()
    {
        canvas.SetCanvasCamera();
        textSentence.Value = LocalizeManager.Get("TITLE_MODAL_TOS_TEXT" + Changed);
        SetEventTriggerOnClick(eventTrigger, () =>
        {
            if (bFinished)
                return;
            SePlayer.PlaySE(SeId.Cancel, false);
            IsCancel = true;
            bFinished = true;
        });
        buttonTermsOfService.Init(
            LocalizeManager.Get("TITLE_MODAL_TOS_TOSBUTTON_TEXT"),
            () => Read(ServerSettingType.TermsOfServiceURL),
            false
        );
        buttonPrivacy.Init(
            LocalizeManager.Get("TITLE_MODAL_TOS_PRIVACYBUTTON_TEXT"),
            () => Read(ServerSettingType.PrivacyPolicyURL),
            false
        );
        buttonNo.Init(
            LocalizeManager.Get("TITLE_MODAL_TOS_NO"),
            () =>
            {
                if (!bFinished)
                    AskAgain("TITLE_MODAL_DISAGREE_TEXT" + Changed, null);
            },
            false
        );
        buttonOk.Init(LocalizeManager.Get("TITLE_MODAL_TOS_YES"), () => bFinished = true);
    }

    protected override void OnEnable() => BackButtonManager.SetBackAction(CloseAction);

    /// <summary>What has changed since the player last agreed, as the end of a text's key.</summary>
    static string Changed =>
        ResponseCache.UserLogin is not { } login || login.user_config.Get(ConfigTypeId.TermAgreeFlag) == 0
            ? ""
            : (UserManager.IsTermOfService(), UserManager.IsPrivacyPolicy()) switch
            {
                (false, false) => "_BOTH",
                (false, true) => "_TERM",
                (true, false) => "_PRIVACY",
                _ => "",
            };

    void Read(ServerSettingType page)
    {
        if (!bFinished)
            Pages.Open(page);
    }

    void CloseAction()
    {
        if (!bFinished)
            AskAgain("TITLE_MODAL_DISAGREE_TEXT", () => BackButtonManager.SetBackAction(CloseAction));
    }

    /// <summary>Without agreement there is no game: back to the start, or read once more.</summary>
    static void AskAgain(string text, Action? onStay)
    {
        var dialog = ModalManager.Open2Button(
            Size.M,
            "",
            LocalizeManager.Get(text),
            LocalizeManager.Get("TITLE_MODAL_DISAGREE_BUTTON"),
            TitleReturn.Begin,
            LocalizeManager.Get("TITLE_MODAL_DISAGREE_CANCEL"),
            onStay,
            isBackButtonPositive: true
        );
        if (dialog?.GetButtonText(false) is { } label)
            label.Wrap = false;
    }

    public IEnumerator Open()
    {
        IsCancel = false;
        if (anmInOut.Exists())
            yield return anmInOut.In();
        yield return Wait.Until(() => bFinished);
        if (blur.Exists())
            blur.Close();
        if (anmInOut.Exists())
            yield return anmInOut.Out();
        Node.Destroy();
    }
}
