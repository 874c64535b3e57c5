namespace KITRA.Launcher;

// Stand-in for home: the launcher has no icons yet.
public sealed partial class Launcher
{
    public static void RegistOnPressIconEvent(Action action, bool isPlayOneShot, bool sceneLoadedOnly) { }

    public static void UnRegistOnPressIconEvent(Action action) { }
}
