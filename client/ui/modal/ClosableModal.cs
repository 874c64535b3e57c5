namespace KITRA.Modal;

using global::Common.Modal;
using VemraUtil.Animation;
using VemraUtil.Scene;

/// <summary>
/// Base of dialogs that their close button, their backdrop and the back key close: once, with their out-clip, also if
/// an app has hidden them meanwhile. The template plays the in-clip.
/// </summary>
public abstract class ClosableModal : UIBase
{
    public Canvas? canvas;
    public ModalBlur? blur;
    public required AnimationInOut anmInOut;
    public Button? buttonClose,
        buttonBg;

    Routine? leaving;

    public Canvas? Canvas => canvas;

    /// <summary>It is closing, and its buttons do nothing any more.</summary>
    public bool IsFinished { get; private set; }

    public void Close()
    {
        if (Finish())
            OnCloseRequested();
    }

    /// <summary>Closes without <see cref="OnCloseRequested"/>; false if it was closing already.</summary>
    protected bool Finish()
    {
        if (IsFinished)
            return false;
        IsFinished = true;
        BackButtonManager.DelItemBackAction(Close);
        return true;
    }

    /// <summary>The player, or a caller, has closed it.</summary>
    protected virtual void OnCloseRequested() { }

    /// <summary>What has to be done before the out-clip; starts again if the dialog was hidden during it.</summary>
    protected virtual IEnumerator? BeforeLeaving() => null;

    protected override void OnCreate()
    {
        SceneManager.RegisterCanvas(canvas, false);
        canvas.SetCanvasCamera();
        buttonClose?.SetButtonListener(Close, false);
        buttonBg?.SetButtonListener(Close, false);
    }

    protected override void OnEnable()
    {
        if (!IsFinished)
            BackButtonManager.SetBackAction(Close);
    }

    // Polled here and not awaited in a routine, which would end when an app hides its dialogs.
    protected override void OnFrame()
    {
        if (IsFinished && leaving is not { IsRunning: true })
            leaving = StartRoutine(Leave());
    }

    IEnumerator Leave()
    {
        if (BeforeLeaving() is { } work)
            yield return work;
        if (blur.Exists())
            blur.Close();
        if (anmInOut.Exists())
            yield return anmInOut.Out();
        Node.Destroy();
    }
}
