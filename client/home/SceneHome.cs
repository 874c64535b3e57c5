namespace KITRA.SceneHome;

using VemraUtil.Scene;

/// <summary>The home screen's scene.</summary>
public sealed partial class SceneHome : SceneBase
{
    /// <summary>Loads home behind the loading overlay.</summary>
    public static void PlayHomeScene(bool bLockAnim, bool bAddive, bool bActive, int open_event_id) =>
        SceneManager.LoadAsync(SceneId.SceneHome, bAddive, bActive);
}
