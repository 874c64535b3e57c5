/*
 * Opens dialogs in sequence from one routine that starts when the component is created. Most steps
 * pass a new dialog to Gone, which holds the routine until the dialog no longer exists, so the
 * next one opens only then. Two steps end differently: one dialog is finished by code after a
 * second, and the last, which has no buttons, after a tap.
 */
namespace KITRA.Debug;

using KITRA.Modal;

/// <summary>Opens the ten kinds of the common dialog one after another.</summary>
public sealed class Test_ModalCommon : UIBase
{
    const string Title = "Title",
        Sentence = "A sentence to read.";

    protected override void OnCreate() => StartRoutine(Run());

    static IEnumerator Run()
    {
        var picture = Assets.Sprite("Phone/bg_phone_000006")?.ToTexture();
        yield return Gone(One(Size.S, ""));
        yield return Gone(Two(Size.S, ""));
        yield return Gone(One(Size.M, Title));
        yield return Gone(Two(Size.M, Title));
        yield return Gone(Two(Size.M, Title, picture));
        var timed = One(Size.M, "")!;
        timed.IsAutoFinish = false;
        yield return Wait.Seconds(1);
        yield return timed.Finish();
        yield return Gone(One(Size.L, Title));
        yield return Gone(Two(Size.L, Title));
        yield return Gone(Two(Size.L, Title, picture));
        var last = ModalManager.OpenNoButtonM(Title, "No buttons: a tap leads back to the list.")!;
        // A frame passes first, so that a release in the current frame is not taken for the tap
        // that closes this dialog.
        yield return null;
        yield return Wait.Until(() => Input.IsReleased());
        yield return last.Finish();
    }

    static ModalCommon? One(Size size, string title) => ModalManager.Open1Button(size, title, Sentence, "OK", null);

    static ModalCommon? Two(Size size, string title, Texture? picture = null) =>
        ModalManager.Open2Button(size, title, Sentence, "No", null, "Yes", null, texture: picture);

    static IEnumerator Gone(ModalCommon? dialog)
    {
        // A null dialog counts as gone, so the sequence moves on.
        yield return Wait.While(() => dialog.Exists());
    }
}
