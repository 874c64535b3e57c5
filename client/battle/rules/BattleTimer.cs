namespace KITRA.SceneBattle;

/// <summary>The countdown of a battle. It runs on game time, so a pause holds it too.</summary>
public sealed class BattleTimer : BehaviourBase
{
    float nowSec;
    float oldSec;
    bool isMove;
    IEnumerator? timerCountProc;
    Action<float>?[] updateEvts = [];
    Action<bool>? finishEvt;

    /// <summary>The full length of the current battle, in seconds.</summary>
    public static float battleFirstTime { get; private set; } = BattleSystem.battleTimeCon;

    public float GetTime() => nowSec;

    public bool IsMove() => isMove;

    /// <summary>Sets the time and reports it once, without starting to count.</summary>
    public void Init(float limitSec, Action<float>?[] updateEvts, Action<bool>? finishEvt)
    {
        nowSec = limitSec;
        oldSec = limitSec;
        battleFirstTime = limitSec;
        this.updateEvts = updateEvts;
        this.finishEvt = finishEvt;
        timerCountProc = Count();
        Report();
    }

    public void StartTimer()
    {
        if (timerCountProc == null || isMove)
            return;
        isMove = true;
        timerCountProc.MoveNext();
    }

    public void StopTimer() => isMove = false;

    protected override void OnEnable() => StartTimer();

    protected override void OnDisable() => StopTimer();

    protected override void OnFrame()
    {
        if (isMove)
            timerCountProc?.MoveNext();
    }

    IEnumerator Count()
    {
        while (!BattleSystem.IsBattleFinish)
        {
            nowSec -= Clock.Delta;
            if (nowSec != oldSec)
                Report();
            oldSec = nowSec;
            if (nowSec <= 0)
            {
                nowSec = 0;
                oldSec = 0;
                finishEvt?.Invoke(true);
                yield break;
            }
            yield return null;
        }
    }

    void Report()
    {
        foreach (var update in updateEvts)
            update?.Invoke(nowSec);
    }
}
