namespace KITRA.SceneMission;

using KITRA.SceneHome.App;

// Stand-in for missions: without the app to go back to, the open app returns home.
public sealed partial class SceneMission
{
    public static void BackMission() => AppSceneManager.LatestScene()?.SetReturnHome();
}
