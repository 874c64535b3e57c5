namespace KITRA.SceneJOBS.UI.Modal;

using global::Common.Modal;

/// <summary>A dialog that lies hidden in the jobs scene. Its close buttons and the back key all end in <see cref="Cancel"/>.</summary>
public abstract class JobsDialog : UIBase
{
    public required ClipPlayer animWid;
    public required Button buttonClose;
    public Button? buttonCloseAutoSide;

    /// <summary>Only for a dialog that opens over another one.</summary>
    public ModalBlur? blur;

    /// <summary>True from the end of the opening animation to the start of the closing one.</summary>
    protected bool IsOpen { get; private set; }

    public virtual void Initialize()
    {
        SetButtonListener(buttonClose, OnCancel);
        SetButtonListener(buttonCloseAutoSide, OnCancel);
    }

    protected abstract void Cancel();

    /// <summary>Shows it and plays its in-clip with input held. A hidden dialog runs no routines: start this on another host.</summary>
    protected IEnumerator PlayIn(string clip)
    {
        SetActive(this, true);
        using (new Hold(Off.Input))
            yield return JobsInput.Play(animWid, clip);
        BeginListening();
    }

    protected void BeginListening()
    {
        IsOpen = true;
        BackButtonManager.SetBackAction(OnCancel);
    }

    /// <summary>Plays the out-clip with input held; the caller hides the dialog.</summary>
    protected IEnumerator PlayOut(string clip)
    {
        IsOpen = false;
        BackButtonManager.DelItemBackAction(OnCancel);
        blur?.Close();
        using (new Hold(Off.Input))
            yield return JobsInput.Play(animWid, clip);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        // Wages and adverts leave no place free, and a bond notice would seem to belong to what is chosen there.
        StartRoutine(Hold.Lasting(Off.Overlays));
    }

    protected override void OnDisable()
    {
        IsOpen = false;
        base.OnDisable();
    }

    void OnCancel()
    {
        if (!IsOpen)
            return;
        SePlayer.PlaySE(SeId.Cancel, false);
        Cancel();
    }
}
