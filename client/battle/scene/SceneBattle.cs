namespace KITRA.SceneBattle;

using global::Common.Modal;
using KITRA.App;
using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.SceneBattle.Character;
using KITRA.SceneBattle.Result;
using KITRA.SceneBattle.Sequence;
using KITRA.SceneHome.UI.NoticeWid;
using VemraUtil.Scene;
using Launcher = KITRA.Launcher.Launcher;
using TouchScene = KITRA.SceneTouch.SceneTouch;

/// <summary>The scene of a duel: runs its sequences, from loading to leaving.</summary>
public sealed partial class SceneBattle : SceneBase
{
    public enum BattleState
    {
        None = -1,
        BattleSetting,
        BattleStart,
        BattleMain,
        BattleEnd,
        BattleResult,
        BattleMeeting,
        BattleToScene,
        BattleGameOver,
        BattleResumeMeeting,
    }

    /// <summary>Dialogs before the way out: their blur and veil stay until the next scene is there.</summary>
    public DialogSeries? LastDialogs { private get; set; }

    Dictionary<BattleState, IBattleSequence> battleSeqs = [];
    Routine? sequenceProc;
    Routine? nextSequenceProc;
    IBattleSequence? currentSeq;
    bool isNextSequence;

    protected override void OnCreate()
    {
        base.OnCreate();
        Device.KeepAwake = true;
        battleSeqs = new()
        {
            [BattleState.BattleSetting] = new BattleSettingSequence(this),
            [BattleState.BattleStart] = new BattleStartSequence(this),
            [BattleState.BattleMain] = new BattleMainSequence(this),
            [BattleState.BattleEnd] = new BattleEndSequence(this),
            [BattleState.BattleResult] = new BattleResultSequence(this),
            [BattleState.BattleMeeting] = new BattleMeetingSequence(this),
            [BattleState.BattleToScene] = new BattleToSceneSequence(),
            [BattleState.BattleGameOver] = new BattleGameOverSequence(this),
            [BattleState.BattleResumeMeeting] = new BattleResumeMeetingSequence(this),
        };
    }

    protected override IEnumerator? OnFirstFrame() => Rescue.Need(Begin());

    IEnumerator Begin()
    {
        AssetBundles.Manager.UnloadAssetAll(false);
        yield return null;
        // Better now than in the middle of a dance.
        Assets.ReleaseUnreferenced();
        Launcher.Enable = false;
        NoticeWidManager.Enable = false;
        NoticeWidManager.SetEnableNoticeToastImmediate(false, false);
        sequenceProc = this.StartRoutine(Rescue.Need(SequenceProc()));
        if (!Option.resumeMeeting)
        {
            NextSequence(BattleState.BattleSetting);
            yield break;
        }
        Option.WinSceneId = SceneId.SceneQuest;
        Option.LoseSceneId = SceneId.SceneQuest;
        Option.resumeMeeting = false;
        // An earlier duel's ending must not decide what becomes of this part.
        BattleSystem.Reset();
        BattleSystem.IsBattleFinish = true;
        NextSequence(BattleState.BattleResumeMeeting);
    }

    protected override void OnDestroy()
    {
        LastDialogs?.Dispose();
        sequenceProc?.Stop();
        BattleSystem.DestroySingleton();
        ResultSystem.DestroySingleton();
        CharacterGenerator.DestroySingleton();
        ModalManager.DestroySingleton();
        if (MovieSystem.IsExistInstance)
            MovieSystem.Dispose();
        MovieSystem.DestroySingleton();
        Device.KeepAwake = false;
        base.OnDestroy();
    }

    /// <summary>Leaves the present sequence and enters the next; a switch in progress is abandoned.</summary>
    public void NextSequence(BattleState next)
    {
        nextSequenceProc?.Stop();
        nextSequenceProc = this.StartRoutine(Rescue.Need(_NextSequence(next)));
    }

    IEnumerator _NextSequence(BattleState next)
    {
        isNextSequence = true;
        if (currentSeq != null)
            yield return currentSeq.UpdateLeave();
        currentSeq = null;
        if (battleSeqs.TryGetValue(next, out var sequence))
        {
            yield return sequence.UpdateEnter();
            currentSeq = sequence;
        }
        isNextSequence = false;
    }

    IEnumerator SequenceProc()
    {
        while (true)
        {
            if (currentSeq != null && !isNextSequence)
                yield return currentSeq.UpdateMain();
            yield return null;
        }
    }

    public void ToTouchScene() => TouchScene.PlayTouchScene(SceneId.SceneBattle);

    /// <summary>Keeps the last picture of the duel up until the next scene is there.</summary>
    public static IEnumerator SceneLoadingDisplay() => LoadingManager.SetScreenCaptureLoading(false);
}
