namespace KITRA.Modal;

/// <summary>A dialog that lies hidden in its scene and is shown again and again.</summary>
public abstract class ReusableModal : ModalBase
{
    public required Button buttonClose;

    protected bool IsFinished { get; private set; }

    public void closeAction() => IsFinished = true;

    protected override void OnEnable()
    {
        canvas.SetCanvasCamera();
        BackButtonManager.SetBackAction(closeAction);
    }

    /// <summary>Ends when the dialog has closed. Run it on the scene: another app hides the dialog meanwhile.</summary>
    protected IEnumerator Run()
    {
        IsFinished = false;
        Node.Active = true;
        buttonClose.SetButtonListener(closeAction, false);
        buttonBg?.SetButtonListener(closeAction, false);
        yield return base.Open();
        yield return Wait.Until(() => IsFinished || !this.Exists());
        if (!this.Exists())
            yield break;
        yield return Close();
        Node.Active = false;
    }
}
