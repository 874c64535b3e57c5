namespace KITRA.SceneHome.Sequence;

using KITRA.Common.Loading;
using KITRA.SceneHome.App;
using KITRA.SceneHome.UI;
using KITRA.Util.Sequence;

/// <summary>The steps of the home scene.</summary>
public enum SequenceType
{
    BEGIN,
    LOCK_SCREEN,
    MAIN,
    SKINSHIP,
    APP_SCREEN,
    TUTORIAL,
    INVALID,
}

/// <summary>Runs home's steps until the scene goes.</summary>
public sealed class SequenceManager : SequenceManagerBase<SceneHome>
{
    bool isStopped;

    public override void Start(SceneHome _scene)
    {
        seqs[(int)SequenceType.BEGIN] = typeof(BeginSequence);
        seqs[(int)SequenceType.LOCK_SCREEN] = typeof(LockScreenSequence);
        seqs[(int)SequenceType.MAIN] = typeof(MainSequence);
        seqs[(int)SequenceType.SKINSHIP] = typeof(SkinShipSequence);
        seqs[(int)SequenceType.APP_SCREEN] = typeof(AppScreenSequence);
        seqs[(int)SequenceType.TUTORIAL] = typeof(TutorialSequence);
        base.Start(_scene);
    }

    public override void Execute(int seq, SequenceOptionBase? _option)
    {
        if (!isStopped)
            base.Execute(seq, _option);
    }

    /// <summary>Steps run on the scene loader, so they would outlive the scene; callbacks that they left behind do nothing afterwards.</summary>
    public void Stop()
    {
        Execute((int)SequenceType.INVALID, null);
        isStopped = true;
    }
}

/// <summary>What home's steps share.</summary>
public abstract class HomeSequenceBase : SequenceBase<SceneHome>
{
    public override void Exit() { }

    protected void Next(SequenceType step) => NextSeq((int)step, option);

    protected static void SetPhoneRenderType(PhoneUIManager.RenderType type)
    {
        if (PhoneUIManager.Instance is { } frame)
            frame.CurrentRenderType = type;
    }

    protected static void SetActiveCanvases(bool active, params HomeUI.CanvasNumber[] canvases)
    {
        foreach (var canvas in canvases)
            HomeUI.SetActiveCanvas(canvas, active);
    }

    /// <summary>Stops the voice, and the music unless it is home's.</summary>
    protected static void StopOtherSounds() =>
        AppSceneManager.StopBgmAndVoice(AppSceneManager.IsStopBgm(DressupSetManager.GetBgmPathByHomeChara()), true);

    protected static void SetProgressText(string key) => LoadingManager.SetProgressText(LocalizeManager.Get(key));

    /// <summary>Starts the step counter for a return from an app or a visit.</summary>
    protected static void StartReturnProgress()
    {
        LoadingManager.SetProgressCurrent(0);
        LoadingManager.SetProgressMax(3);
        SetProgressText("LOADING_TEXT_GETHOMEDATA");
    }
}
