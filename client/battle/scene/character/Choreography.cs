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

/// <summary>
/// What is danced on each temper's stage, one step to a beat: two figures of the temper, in which all dancers agree, between
/// steps of their own.
/// </summary>
public static class Choreography
{
    static readonly Pose step = Pose.Step;
    static readonly Pose lunge = Pose.Lunge;

    /// <summary>From pride to sloth.</summary>
    static readonly Pose[][] dances =
    [
        Dance("pride", (tall, bow) => [tall, tall, step, step.Mirror, bow, bow, lunge.Mirror, lunge]),
        Dance("greed", (reach, hug) => [reach, hug, reach.Mirror, hug.Mirror, step, lunge, step.Mirror, lunge.Mirror]),
        Dance("envy", (peek, mirror) => [peek, step, peek.Mirror, step.Mirror, mirror, lunge, mirror.Mirror, lunge.Mirror]),
        Dance("wrath", (stamp, roar) => [stamp, stamp.Mirror, roar, roar, lunge, lunge.Mirror, stamp, roar]),
        Dance("lust", (sway, kiss) => [sway, sway.Mirror, kiss, kiss, step, step.Mirror, kiss.Mirror, kiss.Mirror]),
        Dance("gluttony", (belly, feast) => [belly, feast, belly, feast.Mirror, step, lunge, step.Mirror, lunge.Mirror]),
        Dance("sloth", (hang, yawn) => [hang, hang, yawn, yawn, hang.Mirror, hang.Mirror, lunge, lunge]),
    ];

    static readonly Pose[][] grooves =
    [
        .. dances.Select(dance =>
            (Pose[])[dance[0], Pose.Win, lunge, Pose.Skill, dance[0].Mirror, Pose.Win.Mirror, lunge.Mirror, Pose.Skill.Mirror]
        ),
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

    /// <summary>A troupe that is far ahead shows off.</summary>
    public static Pose[] GrooveOf(int temper) => grooves[Math.Clamp(temper, 1, grooves.Length) - 1];

    static Pose[] Dance(string temper, Func<Pose, Pose, Pose[]> steps) => steps(new(temper + "_1"), new(temper + "_2"));
}
