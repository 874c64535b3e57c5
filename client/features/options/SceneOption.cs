namespace KITRA.SceneOption;

// Stand-in for options: the app does not open yet.
/// <summary>The options app.</summary>
public sealed partial class SceneOption
{
    public static void OpenPerformance() { }
}
