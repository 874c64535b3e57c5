namespace KITRA.Debug;

using KITRA.SceneHome;
using KITRA.SceneHome.App;
using KITRA.SplashScreen;

/// <summary>The least that an app over home can be; any tap leaves it.</summary>
public sealed class Test_SceneHomeApp : AppSceneBase
{
    public override string LocalizeLabel => "";
    public override SceneId SceneID => SceneId.Test_SceneHomeApp;

    /// <summary>Starts the game, and opens this app in place of the larger test app when Tab is pressed at home.</summary>
    public static void OpenOverHome()
    {
        Templates.RegisterScene((int)SceneId.Test_SceneHomeApp, "Test_TapToLeave");
        Opener.StartCoroutineByInstance(OpenAtHome());
        Scenes.Load((int)SceneId.SceneRoot);
    }

    public override IEnumerator Prepare()
    {
        yield return Wait.Seconds(1);
    }

    protected override void OnFrame() => IsReturnPrevApp |= Input.IsReleased();

    static IEnumerator OpenAtHome()
    {
        yield return Wait.Until(() => Input.IsReleased(Key.Tab));
        AppSceneManager.LoadAppScene(SceneId.Test_SceneHomeApp, SplashScreenManager.TextureType.QUEST);
    }

    /// <summary>Outlives the debug scene.</summary>
    sealed class Opener : BehaviourSingleton<Opener>;
}
