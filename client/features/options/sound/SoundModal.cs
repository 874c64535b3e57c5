namespace KITRA.Option.Sound;

using global::System.Collections;
using VemraUtil.Animation;

/// <summary>The sound settings as a dialog, for the story's menu.</summary>
public sealed class SoundModal : SoundViewController
{
    public required Canvas canvas;
    public required AnimationInOut anmInOut;
    public required UI.TextButton buttonCancel;

    protected override void OnCreate()
    {
        canvas.SetCanvasCamera();
        buttonCancel.SeId = SeId.Cancel;
        buttonCancel.Init(LocalizeManager.Get("OPTION_SOUND_RETURN"), OnCancel);
    }

    public void OnCancel()
    {
        RevertSaveValue();
        bFinished = true;
    }

    /// <summary>Shows the dialog until it is saved or cancelled, then destroys it.</summary>
    public IEnumerator Open()
    {
        SaveCurrentValue();
        BackButtonManager.SetBackAction(OnCancel);
        try
        {
            yield return anmInOut.In();
            yield return Wait.Until(() => bFinished);
            Node.Get<global::Common.Modal.ModalBlur>()?.Close();
            yield return anmInOut.Out();
            DidFinish?.Invoke();
        }
        finally
        {
            BackButtonManager.DelItemBackAction(OnCancel);
            Node.Destroy();
        }
    }
}
