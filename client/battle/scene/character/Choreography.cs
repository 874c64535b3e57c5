namespace KITRA.SceneBattle.Character;

/// <summary>A pose of the jointed dancers, to their own side or to the other.</summary>
public readonly record struct Pose(string Name, bool IsMirrored = false)
{
    public static readonly Pose Wait = new("wait");
    public static readonly Pose Step = new("dance011_1");
    public static readonly Pose Lunge = new("dance011_2");
    public static readonly Pose Nice = new("critical1");
    public static readonly Pose Great = new("critical2");
    public static readonly Pose Skill = new("critical3");
    public static readonly Pose Win = new("win");
    public static readonly Pose Lose = new("lose");

    public Pose Mirror => this with { IsMirrored = !IsMirrored };
}

/// <summary>The steps danced on each temper's stage, one to a beat.</summary>
public static class Choreography
{
    static readonly Pose step = Pose.Step;
    static readonly Pose lunge = Pose.Lunge;
    static readonly Pose stand = Pose.Wait;
    static readonly Pose accent = Pose.Nice;

    /// <summary>From pride to sloth.</summary>
    static readonly Pose[][] dances =
    [
        [step, stand, step.Mirror, stand.Mirror, lunge, step, lunge.Mirror, step.Mirror],
        [step, lunge, step, lunge, step.Mirror, lunge.Mirror, step.Mirror, lunge.Mirror],
        [step, step.Mirror, lunge, lunge.Mirror],
        [lunge, accent, lunge.Mirror, accent.Mirror, step, step.Mirror, step, lunge],
        [lunge, step, lunge.Mirror, step.Mirror],
        [step, step.Mirror, step, step.Mirror, lunge, accent, lunge.Mirror, accent.Mirror],
        [lunge, lunge, step, step, lunge.Mirror, lunge.Mirror, step.Mirror, step.Mirror],
    ];

    /// <summary>A troupe that is far ahead shows off.</summary>
    public static readonly Pose[] Groove =
    [
        step,
        Pose.Win,
        lunge,
        Pose.Skill,
        step.Mirror,
        Pose.Win.Mirror,
        lunge.Mirror,
        Pose.Skill.Mirror,
    ];

    public static readonly Pose[] Cheer =
    [
        Pose.Win,
        Pose.Win,
        Pose.Win,
        Pose.Win,
        Pose.Win.Mirror,
        Pose.Win.Mirror,
        Pose.Win.Mirror,
        Pose.Win.Mirror,
    ];

    public static Pose[] Of(int temper) => dances[Math.Clamp(temper, 1, dances.Length) - 1];
}
