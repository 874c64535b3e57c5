namespace KITRA.SceneContacts;

using global::Common.Modal;
using ModalManager = KITRA.Modal.ModalManager;

/// <summary>A dialog of the card screens. It is filled while hidden, then shown; closing ends with its owner's action.</summary>
public abstract class ContactsDialog : UIBase
{
    public required Canvas canvas;
    public required ModalBlur blur;
    public required ClipPlayer anim;
    public Button? closeBtn,
        backGroundButton;
    bool isClosing;

    /// <summary>Not the loading overlay's blocker: an error dialog that opens meanwhile would restore that one when it closes.</summary>
    Node? tapBlocker;

    /// <summary>Hides or destroys the dialog.</summary>
    public Action? closeAction { get; set; }

    /// <summary>It is at work, and neither closes nor starts more work.</summary>
    public bool IsProc { get; protected set; }
    protected bool IsBusy => IsProc || isClosing;
    protected virtual string OutClip => "Modal_Out";
    protected virtual SeId CloseSound => SeId.Cancel;

    public virtual void Close()
    {
        if (IsBusy)
            return;
        SePlayer.PlaySE(CloseSound, false);
        Run(CloseProc());
    }

    /// <summary>Runs a flow on a lasting host, since hiding the dialog would end it.</summary>
    protected static void Run(IEnumerator flow) => ModalManager.StartCoroutineByInstance(flow);

    protected IEnumerator CloseProc()
    {
        isClosing = true;
        SetActive(tapBlocker, true);
        try
        {
            blur.Close();
            yield return anim.Play(OutClip);
        }
        finally
        {
            isClosing = false;
            SetActive(tapBlocker, false);
        }
        if (this.Exists())
            closeAction?.Invoke();
    }

    /// <summary>Runs a flow during which the dialog is busy.</summary>
    protected void Work(IEnumerator flow)
    {
        if (!IsBusy)
            Run(Busy());

        IEnumerator Busy()
        {
            IsProc = true;
            try
            {
                yield return flow;
            }
            finally
            {
                IsProc = false;
            }
        }
    }

    /// <summary>A tap outside the dialog, or the back key.</summary>
    protected virtual void OutsideModalClick() => Close();

    protected override void OnCreate()
    {
        canvas.SetCanvasCamera();
        tapBlocker = Templates.Make("Contacts/TapBlocker", Node);
        SetButtonListener(closeBtn, Close);
        SetButtonListener(backGroundButton, OutsideModalClick);
    }

    protected override void OnEnable() => BackButtonManager.SetBackAction(OnBack);

    // The back key removes the action before running it. Put it back, because the dialog may refuse to close.
    void OnBack()
    {
        BackButtonManager.SetBackAction(OnBack);
        OutsideModalClick();
    }
}
