namespace KITRA.SceneBattle.UI;

/// <summary>The beat of the stage's music, which dancers, lights and audience all follow.</summary>
public sealed class StageBeat : Component
{
    /// <summary>Beats a minute of each temper's music, from pride to sloth.</summary>
    static readonly int[] tempos = [126, 135, 125, 144, 112, 150, 140];

    /// <summary>Beats since the scene began. It never jumps back, also not when the music starts anew.</summary>
    public static float Beat { get; private set; }

    /// <summary>The length of a beat.</summary>
    public static float Seconds { get; private set; } = .5f;

    /// <summary>1 on the beat, dying away before the next.</summary>
    public static float Pulse => MathF.Exp(-4 * (Beat % 1));

    /// <summary>From side to side, at the far end on each beat.</summary>
    public static float Sway => MathF.Cos(Beat * MathF.PI);

    protected override void OnCreate() => Beat = 0;

    protected override void OnFrame()
    {
        Seconds = 60f / tempos[Math.Clamp(BattleSystem.stageData.mainSins, 1, tempos.Length) - 1];
        var step = Clock.Delta / Seconds;
        // Running a little fast or slow catches up with the music within a bar.
        if (!BattleSystem.IsBattleFinish && Sound.Manager.CurrentBgmSource is { IsPlaying: true } music)
            step *= 1 + (float)Math.IEEERemainder(music.Time / Seconds - Beat, 1);
        Beat += step;
    }
}
