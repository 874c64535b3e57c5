namespace Engine;

using System.Numerics;

/// <summary>
/// Moves a jointed dancer from pose to pose: hips first, arms and head after, feet stepping instead of sliding, and a
/// bounce on each beat.
/// </summary>
public sealed partial class Dancer
{
    readonly DancerModel model;
    readonly JointPose[] from,
        now;
    readonly Matrix3x2[] frames;
    readonly float[] delay;
    readonly Leg left,
        right;
    readonly int hips,
        body,
        head,
        neck;
    DancerPose to,
        last;
    float time,
        start,
        duration = 1,
        beatTime;
    Step stepLeft,
        stepRight;
    IReadOnlyList<string>? dance;
    float danceBeats;
    int danced;

    /// <summary>Joints of one leg.</summary>
    readonly record struct Leg(int Thigh, int Shin, int Foot);

    /// <summary>Where a foot leaves the floor and where it comes down.</summary>
    readonly record struct Step(Stance From, Stance To);

    public Dancer(DancerModel model, string pose = "wait")
    {
        this.model = model;
        var n = model.Joints.Length;
        from = new JointPose[n];
        now = new JointPose[n];
        frames = new Matrix3x2[n];
        delay = new float[n];
        for (var i = 0; i < n; i++)
            delay[i] = Lateness(model.Joints[i].Name);
        left = new(model.Find("thigh_l"), model.Find("shin_l"), model.Find("foot_l"));
        right = new(model.Find("thigh_r"), model.Find("shin_r"), model.Find("foot_r"));
        hips = model.Find("hips");
        body = model.Find("body");
        head = model.Find("head");
        neck = model.Find("neck");
        to = model.Poses.GetValueOrDefault(pose) ?? model.Poses.Values.First();
        last = to;
        to.Joints.CopyTo(from, 0);
        stepLeft = new(to.Left, to.Left);
        stepRight = new(to.Right, to.Right);
        StartDrawing();
        start = -10;
        Advance(0);
    }

    /// <summary>Where a joint is now, in the units of the drawing.</summary>
    public Vector2 Joint(string name) => frames[model.Find(name)].Translation;

    /// <summary>Beats a minute; the body bounces on each.</summary>
    public float Tempo { get; set; } = 120;

    /// <summary>Beats so far; set it to keep time with music or with other dancers.</summary>
    public float Beat
    {
        get => beatTime;
        set => beatTime = value;
    }

    /// <summary>How much it bounces: 0 stands still but for the breath, 1 dances.</summary>
    public float Groove { get; set; } = .4f;

    /// <summary>True until the pose asked for is reached.</summary>
    public bool IsMoving => time < start + duration;

    /// <summary>Begins to move to a pose; an unknown one changes nothing.</summary>
    public void Go(string pose, float seconds, bool mirrored = false)
    {
        dance = null;
        Move(pose, seconds, mirrored);
    }

    void Move(string pose, float seconds, bool mirrored = false)
    {
        if (!(mirrored ? model.MirroredPoses : model.Poses).TryGetValue(pose, out var to))
            return;
        Blend(now);
        now.CopyTo(from, 0);
        last = this.to;
        this.to = to;
        stepLeft = new(Along(stepLeft, 0), to.Left);
        stepRight = new(Along(stepRight, RightDelay), to.Right);
        start = time;
        duration = Math.Max(.01f, seconds);
    }

    /// <summary>Takes these poses one after another, a new one every few beats, until <see cref="Go"/> or another dance.</summary>
    public void Dance(IReadOnlyList<string> poses, float beats = 2)
    {
        dance = poses;
        danceBeats = Math.Max(.25f, beats);
        danced = -1;
        beatTime -= MathF.Floor(beatTime);
    }

    /// <summary>Lets so many seconds pass.</summary>
    public void Advance(float seconds)
    {
        time += seconds;
        beatTime += seconds * Tempo / 60;
        if (this.dance is { Count: > 0 } dance && (int)(beatTime / danceBeats) is var turn && turn != danced)
        {
            // The pose is reached on the beat and held for a moment.
            danced = turn;
            Move(dance[turn % dance.Count], danceBeats * 60 / Tempo * .8f);
        }
        Blend(now);
        Bounce();
        model.Place(now, frames);
        StepFeet();
        Swing(seconds);
        stale = true;
    }

    // Movement runs outwards from the hips, so hands and head arrive last.
    static float Lateness(string joint) =>
        joint switch
        {
            "hips" or "thigh_l" or "thigh_r" or "shin_l" or "shin_r" or "foot_l" or "foot_r" => 0,
            "body" or "neck" => .06f,
            "arm_l" or "arm_r" => .1f,
            "head" or "fore_l" or "fore_r" => .16f,
            "hand_l" or "hand_r" => .22f,
            _ => .1f,
        };

    float Progress(float delay) => Math.Clamp((time - start - delay * duration) / (duration * .78f), 0, 1);

    /// <summary>First a little back, then over the goal and home: 0 to 1 with room on both sides.</summary>
    static float Ease(float t)
    {
        const float Back = 1.1f;
        return t < .5f
            ? 4 * t * t * ((Back + 1) * 2 * t - Back) / 2
            : ((2 * t - 2) * (2 * t - 2) * ((Back + 1) * (2 * t - 2) + Back) + 2) / 2;
    }

    void Blend(JointPose[] result)
    {
        for (var i = 0; i < result.Length; i++)
        {
            float progress = Progress(delay[i]),
                part = Ease(progress);
            ref readonly var a = ref from[i];
            ref readonly var b = ref to.Joints[i];
            result[i] = new(
                a.Turn + (b.Turn - a.Turn) * part,
                a.X + (b.X - a.X) * part,
                a.Y + (b.Y - a.Y) * part,
                progress < .5f ? a.StretchX : b.StretchX,
                a.StretchY + (b.StretchY - a.StretchY) * PuppetSkin.Smooth(progress)
            );
        }
    }

    /// <summary>Down on the beat, up between; the trunk answers, the head answers the trunk.</summary>
    void Bounce()
    {
        float beat = beatTime - MathF.Floor(beatTime),
            down = MathF.Exp(-beat * 4.5f) * MathF.Sin(MathF.Min(1, beat * 5) * MathF.PI / 2);
        float sway = MathF.Sin(beatTime * MathF.PI),
            breath = MathF.Sin(time * 1.6f);
        now[hips].Y += Groove * (16 * down - 3) + 1.5f * breath;
        now[hips].X += Groove * 9 * sway;
        now[hips].Turn += Groove * 2.2f * sway;
        now[body].Turn -= Groove * 3.4f * sway;
        now[body].Y -= Groove * 4 * down;
        now[head].Turn += Groove * (2.5f * sway + 3 * down) + .8f * breath;
        now[head].Y += Groove * 3 * down;
    }
}
