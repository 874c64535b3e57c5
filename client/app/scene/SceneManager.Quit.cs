namespace VemraUtil.Scene;

using Engine;
using KITRA;
using KITRA.Localize;
using KITRA.Modal;

public sealed partial class SceneManager
{
    /// <summary>Asks whether to leave the game; scenes push it as what the back key does when nothing else is open.</summary>
    public static void quitAppli() =>
        ModalManager.Open2ButtonM(
            LocalizeManager.Get("MODAL_QUIT_TITLE"),
            LocalizeManager.Get("MODAL_QUIT_TEXT"),
            LocalizeManager.Get("MODAL_QUIT_NO"),
            () => BackButtonManager.SetBackAction(quitAppli),
            LocalizeManager.Get("MODAL_QUIT_YES"),
            () => Host.Current?.Quit()
        );
}
