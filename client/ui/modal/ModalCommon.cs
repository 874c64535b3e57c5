namespace KITRA.Modal;

using global::Common.Modal;
using VemraUtil.Animation;
using VemraUtil.Scene;

/// <summary>The message dialog of every screen. Buttons, background and back key run the caller's action, then it closes.</summary>
public class ModalCommon : UIBase
{
    public required Canvas canvas;
    public required ModalBlur blur;
    public required Button buttonBg;
    public required AnimationInOut anmInOut;
    public required Node goTitle;
    public required Text textTitle,
        textSentence;
    public required Button buttonPositive;
    public Button? buttonNegative;
    Action? closeAction,
        answer;
    bool isClosing;

    /// <summary>Off, the caller closes it with Finish.</summary>
    [Runtime]
    public bool IsAutoFinish = true;

    /// <summary>An action has run.</summary>
    [Runtime]
    public bool bFinished;

    public Canvas? Canvas => canvas;
    public bool isPlayAnim => anmInOut.Exists() && anmInOut.IsPlaying;

    protected override void OnCreate()
    {
        if (canvas.Exists())
        {
            SceneManager.RegisterCanvas(canvas, true);
            canvas.SetCanvasCamera();
            canvas.SortingLayer = "ModalFront";
        }
        if (buttonBg.Exists())
            buttonBg.ButtonInteractable = false;
    }

    // No routine waits for the answer: it would end when an app hides its dialogs for a while.
    protected override void OnFrame()
    {
        if (bFinished && IsAutoFinish && !isClosing)
            StartRoutine(Finish());
    }

    // An app may hide its dialogs and show them again. Hiding stops the out-clip and removes the back action.
    protected override void OnEnable()
    {
        isClosing = false;
        if (closeAction == null || bFinished)
            return;
        BackButtonManager.DelItemBackAction(closeAction);
        PushBackAction();
    }

    protected override void OnDisable()
    {
        if (closeAction != null)
            BackButtonManager.DelBackAction(closeAction);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (closeAction != null)
            BackButtonManager.DelItemBackAction(closeAction);
    }

    public void InitNoButton(string title, string sentence)
    {
        SetTitle(title);
        textSentence.Value = sentence;
        buttonPositive.Node.Active = false;
        SetActive(buttonNegative, false);
    }

    public void Init1Button(string title, string sentence, string buttonText, Action? action, bool bOneShot = true)
    {
        PushBackAction(action);
        SetTitle(title);
        textSentence.Value = sentence;
        buttonPositive.Init(buttonText, OnClick(action), bOneShot);
        SetActive(buttonNegative, false);
    }

    public void Init2Button(
        string title,
        string sentence,
        string buttonTextNegative,
        Action? actionNegative,
        string buttonTextPositive,
        Action? actionPositive,
        bool bOneShotNegative = true,
        bool bOneShotPositive = true,
        bool isBackButtonPositive = false
    )
    {
        PushBackAction(isBackButtonPositive ? actionPositive : actionNegative);
        SetTitle(title);
        textSentence.Value = sentence;
        SetActive(buttonNegative, true);
        buttonNegative?.Init(buttonTextNegative, OnClick(actionNegative), bOneShotNegative);
        buttonPositive.Init(buttonTextPositive, OnClick(actionPositive), bOneShotPositive);
        // Esc gives the harmless answer: the other one may give something up.
        buttonNegative?.button?.MustBeMeant = isBackButtonPositive;
    }

    /// <summary>Gold invites: where Yes ends something, it lies on No.</summary>
    public void LightNo()
    {
        buttonNegative?.SetPrimary(true);
        buttonPositive.SetPrimary(false);
    }

    /// <summary>Makes the background tappable.</summary>
    public void SetBgButtonListener(Action? action, bool bOneShot = true)
    {
        if (!buttonBg.Exists())
            return;
        buttonBg.SetButtonListener(OnClick(action), bOneShot);
        buttonBg.ButtonInteractable = true;
        // Else the second click of a double click would take the words away unread.
        buttonBg.button?.MustBeMeant = true;
    }

    public void OverwriteBackAction(Action? action)
    {
        if (closeAction != null)
            BackButtonManager.DelItemBackAction(closeAction);
        PushBackAction(action);
    }

    public Text? GetButtonText(bool bPositive) => (bPositive ? buttonPositive : buttonNegative)?.Text;

    public IEnumerator Finish(Action? onFinish = null)
    {
        isClosing = true;
        if (blur.Exists())
            blur.Close();
        if (anmInOut.Exists())
            yield return anmInOut.Out();
        onFinish?.Invoke();
        Node.Destroy();
    }

    protected void SetTitle(string title)
    {
        if (string.IsNullOrEmpty(title))
            goTitle.Active = false;
        else
            textTitle.Value = title;
    }

    void PushBackAction(Action? action)
    {
        closeAction = OnClick(action);
        PushBackAction();
    }

    /// <summary>The dialog lies above the loading overlay: whoever can tap its buttons can also press the key.</summary>
    void PushBackAction() => BackButtonManager.SetBackAction(closeAction, duringLoading: true);

    /// <summary>After an answer other buttons are ignored: a quick second tap must not answer No and then Yes.</summary>
    Action OnClick(Action? action)
    {
        Action self = null!;
        self = () =>
        {
            if ((isClosing || (bFinished && IsAutoFinish)) && answer != self)
                return;
            answer = self;
            action?.Invoke();
            bFinished = true;
        };
        return self;
    }
}

/// <summary>The message dialog with a picture.</summary>
public sealed class ModalCommonImage : ModalCommon
{
    public required Node goTextureRoot;
    public required Text textSentenceTexture;
    public required RawPicture image;

    public void InitImage1Button(
        string title,
        string sentence,
        Texture texture,
        string buttonText,
        Action? action,
        bool bOneShot = true
    )
    {
        Init1Button(title, "", buttonText, action, bOneShot);
        CommonInit(sentence, texture);
    }

    public void InitImage2Button(
        string title,
        string sentence,
        Texture texture,
        string buttonTextNegative,
        Action? actionNegative,
        string buttonTextPositive,
        Action? actionPositive,
        bool bOneShotNegative = true,
        bool bOneShotPositive = true
    )
    {
        Init2Button(
            title,
            "",
            buttonTextNegative,
            actionNegative,
            buttonTextPositive,
            actionPositive,
            bOneShotNegative,
            bOneShotPositive
        );
        CommonInit(sentence, texture);
    }

    void CommonInit(string sentence, Texture texture)
    {
        textSentence.Node.Active = false;
        goTextureRoot.Active = true;
        textSentenceTexture.Value = sentence;
        image.Texture = texture;
    }
}
