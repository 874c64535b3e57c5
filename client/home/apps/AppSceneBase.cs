namespace KITRA.SceneHome;

using KITRA.SceneHome.App;
using KITRA.Tutorial;
using VemraUtil.Scene;

/// <summary>What an app leaves behind when another covers it, so that it can be rebuilt.</summary>
public class RestoreSceneStateBase;

/// <summary>
/// Where an app opens: on the thing with this id, such as a chat, a board or a mission; 0 for its start. Whoever opens the
/// app hands it over. Apps that can open in more ways derive their own.
/// </summary>
public record AppOpening(int Id = 0)
{
    /// <summary>The way back leads to the mission that the player came from.</summary>
    public bool IsFromMission { get; init; }
}

/// <summary>Main component of a feature app that opens over home. The manager runs its steps; the app only asks to be closed.</summary>
public abstract class AppSceneBase : SceneBase
{
    /// <summary>The app asks to be closed, back to the one below.</summary>
    public bool IsReturnPrevApp { get; protected set; }

    /// <summary>It asks to close every app.</summary>
    public bool IsReturnHome { get; protected set; }

    /// <summary>With a return: only unload this app, leave the next one covered.</summary>
    public bool IsDestroyOnly { get; protected set; }

    /// <summary>The launcher's button was shown when another app covered this one.</summary>
    public bool HadLauncher { get; set; }

    /// <summary>There when the app prepares itself. One that is rebuilt goes by its <see cref="RestoreState"/> instead.</summary>
    public AppOpening Opening { get; set; } = new();

    public override bool CanBeClosed => true;

    /// <summary>Text key of the app's name.</summary>
    public abstract string LocalizeLabel { get; }
    public abstract SceneId SceneID { get; }

    /// <summary>Empty: the music goes on.</summary>
    public virtual string BgmPath => "";
    public virtual RestoreSceneStateBase RestoreState => new();

    /// <summary>Before the app below learns that it is covered.</summary>
    public virtual IEnumerator FirstPrepare()
    {
        yield break;
    }

    /// <summary>Loads the app's data and builds its screen.</summary>
    public abstract IEnumerator Prepare();

    /// <summary>The last step behind the loading screen: cameras and music are those of this app by now.</summary>
    public virtual IEnumerator AfterPrepare()
    {
        yield break;
    }

    /// <summary>Once the screen is open.</summary>
    public virtual IEnumerator Intro()
    {
        yield break;
    }

    /// <summary>Before the scene is unloaded.</summary>
    public virtual IEnumerator Release()
    {
        yield break;
    }

    /// <summary>Another app comes over this one, and is about to prepare itself.</summary>
    public virtual IEnumerator InterrputBeforePrepare()
    {
        yield break;
    }

    /// <summary>The other app is ready and about to be seen.</summary>
    public virtual IEnumerator Interrput()
    {
        yield break;
    }

    /// <summary>The app above has gone.</summary>
    public virtual IEnumerator Resume()
    {
        yield break;
    }

    /// <summary>Its scene was loaded anew from the stack, so its screen must be built again.</summary>
    public virtual IEnumerator Restore(RestoreSceneStateBase? option) => Prepare();

    public virtual void SetReturnHome() => IsReturnHome = true;

    public virtual void SetReturnPrevApp() => IsReturnPrevApp = true;

    /// <summary>Closes it without its own way back, which may need what has failed.</summary>
    public void GiveUp() => IsReturnPrevApp = true;

    protected override void OnCreate()
    {
        base.OnCreate();
        AppSceneManager.AddLoadAppScene(this);
    }

    protected override void OnEnable()
    {
        if (
            !TutorialManager.IsTutorialLess(TutorialType.Prologue, (int)TutorialStep.TeamEdit2)
            && !TutorialManager.IsTutorialLess(TutorialType.Quest, (int)TutorialStep.TeamEdit2)
            && BackButtonManager.backActions.FirstOrDefault() != SetReturnPrevApp
        )
            BackButtonManager.SetBackAction(SetReturnPrevApp);
        if (TutorialManager.IsTutorial(TutorialType.Home, (int)TutorialStep.Start))
            BackButtonManager.BackStop = true;
    }

    protected override void OnDestroy()
    {
        foreach (var action in OwnBackActions())
            BackButtonManager.DelItemBackAction(action);
        AppSceneManager.RemoveLoadAppScene(this);
        base.OnDestroy();
    }

    /// <summary>The way back and all that was put on it here; an app that lies above keeps its own.</summary>
    Action[] OwnBackActions() =>
        [
            .. BackButtonManager
                .backActions.Reverse()
                .SkipWhile(action => action != SetReturnPrevApp)
                .TakeWhile(action => action.Target is not AppSceneBase app || app == this),
        ];
}
