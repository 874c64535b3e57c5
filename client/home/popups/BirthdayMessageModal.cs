/*
 * Fills the birthday dialog's sentence and button on creation; the button runs Close, which plays
 * the exit clip and then destroys the node, while Open just plays the entry clip.
 */
namespace KITRA.SceneHome.Modal;

using VemraUtil.Scene;

/// <summary>Congratulates the player before the birthday film.</summary>
public sealed class BirthdayMessageModal : UIBase
{
    public required ClipPlayer animation;
    public required Text textSentence;
    public required KITRA.Modal.Button buttonBirthDay;

    protected override void OnCreate()
    {
        textSentence.Value = LocalizeManager.Get("HOME_MODAL_BIRTHDAY_EVENT_SENTENCE");
        buttonBirthDay.Init(LocalizeManager.Get("HOME_MODAL_BIRTHDAT_EVENT_BUTTON"), () => StartRoutine(Close()));
    }

    protected override void OnEnable() => BackButtonManager.SetBackAction(SceneManager.quitAppli);

    /// <summary>
    /// Takes back the same action that OnEnable registered; if the two lines named different
    /// actions, the first would stay registered after the dialog is hidden.
    /// </summary>
    protected override void OnDisable() => BackButtonManager.DelItemBackAction(SceneManager.quitAppli);

    public IEnumerator Open()
    {
        if (animation.Exists())
            yield return animation.Play("Tutorial_In_01");
    }

    public IEnumerator Close()
    {
        if (animation.Exists())
            yield return animation.Play("Wid_Out");
        Node.Destroy();
    }
}
