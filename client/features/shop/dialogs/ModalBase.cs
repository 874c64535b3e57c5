namespace KITRA.Shop.Modal;

using global::Common.Modal;
using VemraUtil.Animation;
using VemraUtil.Scene;
using DialogButton = KITRA.Modal.Button;

/// <summary>Base of the shop's dialogs. An answer marks it finished; the caller then closes it with Finish.</summary>
public abstract class ModalBase : UIBase
{
    const float CountersOutSeconds = .04f;

    public required Canvas canvas;
    public required AnimationInOut animInOut;

    /// <summary>The veil behind the frame.</summary>
    public required UIEventTrigger eventTriggerBack;

    /// <summary>What the player has to pay with. It lies over the screen's own counters and leaves before they are sharp.</summary>
    public Node? counters;

    /// <summary>The dialog closes itself once it is answered.</summary>
    public bool isAutoFinish;

    protected bool isFinished;
    bool isClosing;

    public bool IsFinished => isFinished;
    public Canvas? Canvas => canvas;

    /// <summary>Ends with the answer, or when the dialog is taken away.</summary>
    public IEnumerator WaitForAnswer()
    {
        while (this.Exists() && !isFinished)
            yield return null;
    }

    public void SetCanvasSortingOrder(int order)
    {
        if (canvas.Exists())
            canvas.Order = order;
    }

    /// <summary>Plays the closing clip. Run it on a host that outlives the dialog.</summary>
    public IEnumerator Finish(bool isDestroy, Action? onDestroy = null)
    {
        isClosing = true;
        isFinished = true;
        if (this.Exists() && Node.ActiveInTree)
        {
            Node.Get<ModalBlur>()?.Close();
            if (counters.Exists())
                Tween.Fade(counters, 0, CountersOutSeconds);
            yield return _Finish();
        }
        if (isDestroy)
            Node.Destroy();
        onDestroy?.Invoke();
    }

    protected virtual IEnumerator _Finish()
    {
        if (!animInOut.Exists())
            yield break;
        var clip = animInOut.Out();
        // A dialog that is hidden meanwhile never reports the end of its clip.
        yield return Wait.While(() => !clip.IsFinished && Node.ActiveInTree);
    }

    /// <summary>What the back key does while the dialog waits for its answer.</summary>
    protected abstract void OnBackKey();

    /// <summary>Delivers the first answer; later ones do nothing until the dialog is shown again.</summary>
    protected void Answer(Action? action)
    {
        if (isFinished)
            return;
        isFinished = true;
        action?.Invoke();
    }

    /// <summary>Shows the dialog, waiting for an answer.</summary>
    protected void Show()
    {
        isFinished = false;
        SetActive(this, true);
    }

    protected static void Bind(DialogButton? button, string labelKey, Action action) =>
        button?.Init(LocalizeManager.Get(labelKey), action, false);

    /// <summary>Lets a tap beside the frame do what the back key does.</summary>
    protected void BindVeil() => SetEventTriggerOnClick(eventTriggerBack, () =>
        {
            if (isFinished)
                return;
            SePlayer.PlaySE(SeId.Cancel, false);
            OnBackKey();
        });

    protected override void OnCreate()
    {
        SceneManager.RegisterCanvas(canvas, true);
        canvas.SetCanvasCamera();
    }

    protected override IEnumerator? OnFirstFrame()
    {
        SePlayer.PlaySE(SeId.ShowPopup, false);
        return null;
    }

    protected override void OnFrame()
    {
        if (isAutoFinish && isFinished && !isClosing)
            SceneManager.StartCoroutineByInstance(Finish(true));
    }

    protected override void OnEnable() => BackButtonManager.SetBackAction(PressBack);

    protected override void OnDestroy()
    {
        SceneManager.UnRegisterCanvas(canvas);
        base.OnDestroy();
    }

    // The action stays on the stack as long as the dialog is shown, so the key never reaches the screen below.
    void PressBack()
    {
        BackButtonManager.SetBackAction(PressBack);
        if (!isFinished)
            OnBackKey();
    }
}
