namespace KITRA.SceneWeekQuest.Game.Sequence;

using KITRA.Util.Sequence;

/// <summary>The steps of a game.</summary>
public enum Sequence
{
    Init,
    BeginChallenge,
    Gamemain,
    Pause,
    Timeout,
    Gameover = 6,
}

/// <summary>Leads a game from step to step.</summary>
public sealed class MinigameSeqManager : SequenceManagerBase<MinigameMain>
{
    public override void Start(MinigameMain _scene)
    {
        seqs = new()
        {
            [(int)Sequence.Init] = typeof(SequenceInit),
            [(int)Sequence.BeginChallenge] = typeof(SequenceBeginChallenge),
            [(int)Sequence.Gamemain] = typeof(SequenceGamemain),
            [(int)Sequence.Pause] = typeof(SequencePause),
            [(int)Sequence.Timeout] = typeof(SequenceTimeout),
            [(int)Sequence.Gameover] = typeof(SequenceGameover),
        };
        base.Start(_scene);
    }
}

/// <summary>A step of the game.</summary>
public abstract class MinigameStep : SequenceBase<MinigameMain>
{
    protected MinigameData Data => scene.Data;

    public override void Exit() { }

    protected void Go(Sequence step) => NextSeq((int)step);
}

sealed class SequenceInit : MinigameStep
{
    public override IEnumerator Execute()
    {
        scene.InitGame();
        Go(Sequence.BeginChallenge);
        yield break;
    }
}

sealed class SequenceBeginChallenge : MinigameStep
{
    public override IEnumerator Execute()
    {
        scene.InitChallenge();
        Go(Sequence.Gamemain);
        yield break;
    }
}

/// <summary>The clock runs and touches are judged.</summary>
sealed class SequenceGamemain : MinigameStep
{
    const float HurrySeconds = 4;

    Routine? coTimer;

    public override IEnumerator Execute()
    {
        if (!Data.IsStarted)
        {
            using (new Hold(Off.Taps))
                yield return scene.PlayStart();
            Data.IsStarted = true;
        }
        scene.TakesBackKey = true;
        scene.ResetAnimator();
        scene.SetPauseButtonEnable(true);
        coTimer = scene.StartRoutine(Timer());
        while (scene.Exists())
        {
            if (Data.CurrentChallengeRemainingTime <= 0 || Data.IsPause)
            {
                Go(Data.CurrentChallengeRemainingTime <= 0 ? Sequence.Timeout : Sequence.Pause);
                yield break;
            }
            var touch = scene.CheckTouchSpell();
            if (touch == MinigameMain.TouchState.Failure)
                yield return scene.FailuerOrder(false);
            if (touch == MinigameMain.TouchState.Failure && Data.CurrentLife <= 0)
            {
                Go(Sequence.Gameover);
                yield break;
            }
            if (touch == MinigameMain.TouchState.Success)
            {
                var completesOrder = Data.CurrentSpellOrder >= Data.SpellOrders.Length - 1;
                if (completesOrder)
                    coTimer.Stop();
                yield return scene.SuccessOrder();
                if (completesOrder)
                {
                    Go(scene.NextChallenge() ? Sequence.BeginChallenge : Sequence.Gameover);
                    yield break;
                }
            }
            yield return null;
        }
    }

    public override void Exit()
    {
        scene.TakesBackKey = false;
        scene.SetPauseButtonEnable(false);
        coTimer?.Stop();
        SePlayer.FadeSE(SeId.WeekQuest_Hurryup, 0, 0);
    }

    IEnumerator Timer()
    {
        for (var isHurrying = false; ; )
        {
            if (!isHurrying && Data.CurrentChallengeRemainingTime <= HurrySeconds)
            {
                isHurrying = true;
                scene.PlayCountFrame();
            }
            Data.CurrentChallengeRemainingTime = Math.Max(0, Data.CurrentChallengeRemainingTime - Clock.Delta);
            scene.SetTimer();
            yield return null;
        }
    }
}

/// <summary>Costs a life, and the round begins anew with another order.</summary>
sealed class SequenceTimeout : MinigameStep
{
    public override IEnumerator Execute()
    {
        yield return scene.FailuerOrder(true);
        Go(Data.CurrentLife < 1 ? Sequence.Gameover : Sequence.BeginChallenge);
    }
}
