namespace KITRA.Debug;

using Engine;
using KITRA.Network;
using KITRA.SceneHome.App;
using KITRA.Tutorial;
using VemraUtil.Scene;

/// <summary>Opens a scene when its button is tapped: alone, or as an app over the present ones.</summary>
sealed class OpenScene : UIBase
{
    public SceneId scene;
    public bool app;
    /// <summary>As for a player who has been here a while.</summary>
    public bool tutorialsDone;

    protected override void OnCreate() => SetButtonListener(Node.Get<Button>(), () =>
    {
        if (tutorialsDone)
            TutorialManager.Set(new() { list = [new() { type = (int)TutorialType.Prologue, step = 99 }, new() { type = (int)TutorialType.Quest, step = 99 }, new() { type = (int)TutorialType.Home, step = 99 }] });
        if (app) AppSceneManager.LoadAppScene(scene, null);
        else SceneManager.LoadAsync(scene, false, true);
    });
}
