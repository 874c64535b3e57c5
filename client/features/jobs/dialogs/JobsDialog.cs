namespace KITRA.SceneJOBS.UI.Modal;

using System.Collections;
using Engine;
using KITRA.Util.Sound;

/// <summary>A dialog that lies hidden in the jobs scene. Its close buttons and the back key all end in <see cref="Cancel"/>.</summary>
public abstract class JobsDialog : UIBase
{
    public ClipPlayer? animWid;
    public Button? buttonClose,
        buttonCloseAutoSide;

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
        JobsInput.IsHeld = true;
        SetActive(this, true);
        yield return JobsInput.Play(animWid, clip);
        JobsInput.IsHeld = false;
        BeginListening();
    }

    protected void BeginListening()
    {
        IsOpen = true;
        BackButtonManager.SetBackAction(OnCancel);
    }

    /// <summary>Plays the out-clip; the caller hides the dialog. Input is left alone when another screen takes over.</summary>
    protected IEnumerator PlayOut(string clip, bool holdsInput)
    {
        IsOpen = false;
        BackButtonManager.DelItemBackAction(OnCancel);
        if (holdsInput)
            JobsInput.IsHeld = true;
        yield return JobsInput.Play(animWid, clip);
        if (holdsInput)
            JobsInput.IsHeld = false;
    }

    protected override void OnDisable()
    {
        IsOpen = false;
        if (BackButtonManager.IsExistInstance)
            BackButtonManager.DelItemBackAction(OnCancel);
    }

    void OnCancel()
    {
        if (!IsOpen)
            return;
        SePlayer.PlaySE(SeId.Cancel, false);
        Cancel();
    }
}
