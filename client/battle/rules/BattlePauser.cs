namespace KITRA.SceneBattle;

/// <summary>Freezes the battle while it is paused: game time, and the tweens and films below its node, which ignore game time.</summary>
public sealed class BattlePauser : BehaviourBase
{
    readonly List<Tween> pausingTweeners = [];
    readonly List<MediaPlayer> pausingMovies = [];
    bool prevPauseState;

    public static bool IsPause { get; set; }

    protected override void OnFrame()
    {
        if (IsPause == prevPauseState)
            return;
        prevPauseState = IsPause;
        if (IsPause)
            Pause();
        else
            Resume();
    }

    /// <summary>A scene left during a pause must not leave the next one frozen.</summary>
    protected override void OnDestroy()
    {
        IsPause = false;
        Clock.TimeScale = 1;
        base.OnDestroy();
    }

    void Pause()
    {
        PauseTweens(Node, Enum.GetValues<TweenKind>());
        Node.GetAll(pausingMovies);
        pausingMovies.RemoveAll(movie => !movie.IsPlaying);
        pausingMovies.ForEach(movie => movie.Pause());
        Clock.TimeScale = 0;
    }

    void PauseTweens(Node node, TweenKind[] kinds)
    {
        if (!node.Active)
            return;
        foreach (var kind in kinds)
        {
            if (Tween.Of(node, kind) is not { IsFinished: false } tween)
                continue;
            tween.Enabled = false;
            pausingTweeners.Add(tween);
        }
        foreach (var child in node.Children)
            PauseTweens(child, kinds);
    }

    void Resume()
    {
        foreach (var tween in pausingTweeners)
            tween.Enabled = true;
        pausingTweeners.Clear();
        pausingMovies.ForEach(movie => movie.Play());
        pausingMovies.Clear();
        Clock.TimeScale = 1;
    }
}
