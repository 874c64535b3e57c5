namespace KITRA.Modal;

using KITRA.Option.Modal;

public static class HelpDialogs
{
    extension(ModalManager)
    {
        public static ModalHelp? OpenHelp()
        {
            var help = ModalManager.Open<ModalHelp>("Modal/Modal_Help");
            if (help != null)
                VemraUtil.Scene.SceneManager.StartCoroutineByInstance(help.Open());
            return help;
        }

        public static ModalVizidArara? OpenViewVizidAraras() => ModalManager.Open<ModalVizidArara>("Modal/Modal_VizidArara");
    }
}
