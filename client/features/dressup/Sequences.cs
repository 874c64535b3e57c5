namespace KITRA.SceneZevevida.Sequence;

using KITRA.Launcher;
using KITRA.SceneZevevida.Character;
using KITRA.SceneZevevida.UI;
using KITRA.Util.Sequence;

/// <summary>The steps of the dress-up app.</summary>
public enum SequenceType
{
    INIT,
    MAIN,
    INVALID,
}

/// <summary>Runs the steps of the dress-up app.</summary>
public sealed class SequenceManager : SequenceManagerBase<SceneZevevida>
{
    public override void Start(SceneZevevida _scene)
    {
        seqs[(int)SequenceType.INIT] = typeof(InitializeSequence);
        seqs[(int)SequenceType.MAIN] = typeof(MainSequence);
        base.Start(_scene);
    }
}

/// <summary>Builds the first screen under the splash.</summary>
public sealed class InitializeSequence : SequenceBase<SceneZevevida>
{
    public override IEnumerator Execute()
    {
        ZevevidaSystem.Initialize(scene);
        ZevevidaUI.Initialize(LocalizeManager.Get(scene.LocalizeLabel), scene.ReturnPrevApp, scene.ReturnHome);
        // A movie still builds no background, and its own load may be over already.
        yield return Wait.While(static () => Character.IsLoading || !ZevevidaUI.IsBgLoaded && !ZevevidaSystem.IsMovieStill);
        yield return null;
        Launcher.Enable = true;
        scene.IsEndPrepare = true;
        NextSeq((int)SequenceType.MAIN, option);
    }

    public override void Exit() { }
}

/// <summary>Lasts until the app closes; the screen's controls drive everything.</summary>
public sealed class MainSequence : SequenceBase<SceneZevevida>
{
    public override IEnumerator Execute()
    {
        yield return Wait.While(static () => true);
    }

    public override void Exit() { }
}
