namespace KITRA.Modal;

using KITRA.Option.Modal;

public sealed partial class ModalManager
{
    public static ModalHelp? OpenHelp()
    {
        var help = Open<ModalHelp>("Modal/Modal_Help");
        if (help != null)
            VemraUtil.Scene.SceneManager.StartCoroutineByInstance(help.Open());
        return help;
    }

    public static ModalVizidArara? OpenViewVizidAraras() => Open<ModalVizidArara>("Modal/Modal_VizidArara");
}
