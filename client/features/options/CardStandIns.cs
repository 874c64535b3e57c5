namespace KITRA.SceneOption;

using KITRA.SceneHome.App;

// Stand-in for options: asks for the app without opening the icon or frame page; nobody reads the flag yet.
public sealed partial class SceneOption
{
    public static bool IsReleaseIcon { get; set; }

    public static void OpenIconChange() => AppSceneManager.LoadAppScene(SceneId.SceneOption, null);

    public static void OpenFrameChange() => AppSceneManager.LoadAppScene(SceneId.SceneOption, null);
}
