namespace KITRA.Option.Sound;

using global::System.Collections;
using VemraUtil.Animation;

/// <summary>The sound settings as a dialog, for the story's menu.</summary>
public sealed class SoundModal : SoundViewController
{
    public required Canvas canvas;
    public required AnimationInOut anmInOut;
    public required UI.TextButton buttonDecide,
        buttonCancel;
    bool bFinished;

    protected override void OnCreate()
    {
        canvas.SetCanvasCamera();
        buttonCancel.SeId = SeId.Cancel;
        buttonCancel.Init(LocalizeManager.Get("OPTION_SOUND_RETURN"), OnCancel);
        buttonDecide.SeId = SeId.DecideSmall;
        buttonDecide.Init(LocalizeManager.Get("OPTION_SOUND_DECIDE"), OnDecide);
        buttonDecide.IsEnable = false;
        DidChange = () => buttonDecide.IsEnable = IsChanged;
    }

    protected override void OnDisable() => Revert();

    void OnDecide()
    {
        buttonDecide.IsEnable = false;
        Keep();
        SaveData.Instance.Save();
        bFinished = true;
    }

    void OnCancel()
    {
        Revert();
        bFinished = true;
    }

    /// <summary>Shows the dialog until it is saved or cancelled, then destroys it.</summary>
    public IEnumerator Open()
    {
        BackButtonManager.SetBackAction(OnCancel);
        try
        {
            yield return anmInOut.In();
            yield return Wait.Until(() => bFinished);
            Node.Get<global::Common.Modal.ModalBlur>()?.Close();
            yield return anmInOut.Out();
        }
        finally
        {
            BackButtonManager.DelItemBackAction(OnCancel);
            Node.Destroy();
        }
    }
}
