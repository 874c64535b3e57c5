namespace KITRA.SceneBattle;

/// <summary>
/// The countdown of a battle. It stands still while anybody holds it: <c>using (timer.Hold()) yield return lesson;</c>.
/// It runs on game time, so a pause stops it too.
/// </summary>
public sealed class BattleTimer : BehaviourBase
{
    readonly List<Holder> holders = [];
    float nowSec;
    bool isStarted;
    Action<float>?[] updateEvts = [];
    Action<bool>? finishEvt;

    /// <summary>The full length of the current battle, in seconds.</summary>
    public static float battleFirstTime { get; private set; } = BattleSystem.battleTimeCon;

    public float GetTime() => nowSec;

    public bool IsMove() => isStarted && holders.Count == 0;

    /// <summary>Sets the time and reports it once, without starting to count.</summary>
    public void Init(float limitSec, Action<float>?[] updateEvts, Action<bool>? finishEvt)
    {
        nowSec = limitSec;
        battleFirstTime = limitSec;
        this.updateEvts = updateEvts;
        this.finishEvt = finishEvt;
        Report();
    }

    public void StartTimer() => isStarted = true;

    /// <summary>For good: the battle is decided, or its start was refused.</summary>
    public void StopTimer() => isStarted = false;

    /// <summary>Keeps the time from passing until the result is disposed.</summary>
    public IDisposable Hold() => new Holder(holders);

    protected override void OnFrame()
    {
        if (!IsMove() || BattleSystem.IsBattleFinish || Clock.Delta == 0)
            return;
        nowSec = Math.Max(0, nowSec - Clock.Delta);
        Report();
        if (nowSec == 0)
            finishEvt?.Invoke(true);
    }

    void Report()
    {
        foreach (var update in updateEvts)
            update?.Invoke(nowSec);
    }

    sealed class Holder : IDisposable
    {
        readonly List<Holder> all;

        public Holder(List<Holder> all)
        {
            this.all = all;
            all.Add(this);
        }

        public void Dispose() => all.Remove(this);
    }
}
