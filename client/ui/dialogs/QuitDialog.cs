namespace VemraUtil.Scene;

using KITRA;
using KITRA.Modal;

/// <summary>The question whether to leave the game.</summary>
public static class QuitDialog
{
    extension(SceneManager)
    {
        /// <summary>Asks whether to leave the game; scenes push it as what the back key does when nothing else is open.</summary>
        public static void quitAppli()
        {
            if (BackButtonManager.IsHurried)
                KeepPlaying();
            else
                SceneManager.AskToQuit(KeepPlaying);

            static void KeepPlaying() => BackButtonManager.SetBackAction(SceneManager.quitAppli);
        }

        public static ModalCommon? AskToQuit(Action keepPlaying)
        {
            var question = ModalManager.Open2ButtonM(
                LocalizeManager.Get("MODAL_QUIT_TITLE"),
                LocalizeManager.Get("MODAL_QUIT_TEXT"),
                LocalizeManager.Get("MODAL_QUIT_NO"),
                keepPlaying,
                LocalizeManager.Get("MODAL_QUIT_YES"),
                static () => Host.Current?.Quit()
            );
            question?.LightNo();
            return question;
        }
    }
}
