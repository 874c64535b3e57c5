using System.Numerics;

namespace Engine;

/// <summary>
/// Moves a jointed dancer from pose to pose: hips first, arms and head after, feet stepping instead of sliding, and a
/// bounce on each beat.
/// </summary>
public sealed partial class Dancer
{
    readonly DancerModel _model;
    readonly JointPose[] _from,
        _now;
    readonly Matrix3x2[] _frames;
    readonly float[] _delay;
    readonly Leg _left,
        _right;
    readonly int _hips,
        _body,
        _head,
        _neck;
    DancerPose _to,
        _last;
    float _time,
        _start,
        _duration = 1,
        _beatTime;
    Step _stepLeft,
        _stepRight;
    IReadOnlyList<string>? _dance;
    float _danceBeats;
    int _danced;

    /// <summary>Joints of one leg.</summary>
    readonly record struct Leg(int Thigh, int Shin, int Foot);

    /// <summary>Where a foot leaves the floor and where it comes down.</summary>
    record struct Step(Vector2 From, Vector2 To);

    public Dancer(DancerModel model, string pose = "wait")
    {
        _model = model;
        int n = model.Joints.Length;
        _from = new JointPose[n];
        _now = new JointPose[n];
        _frames = new Matrix3x2[n];
        _delay = new float[n];
        for (int i = 0; i < n; i++)
            _delay[i] = Lateness(model.Joints[i].Name);
        _left = new(model.Find("thigh_l"), model.Find("shin_l"), model.Find("foot_l"));
        _right = new(model.Find("thigh_r"), model.Find("shin_r"), model.Find("foot_r"));
        _hips = model.Find("hips");
        _body = model.Find("body");
        _head = model.Find("head");
        _neck = model.Find("neck");
        _to = model.Poses.GetValueOrDefault(pose) ?? model.Poses.Values.First();
        _last = _to;
        _to.Joints.CopyTo(_from, 0);
        _stepLeft = new(_to.Left, _to.Left);
        _stepRight = new(_to.Right, _to.Right);
        StartDrawing();
        _start = -10;
        Advance(0);
    }

    /// <summary>Where a joint is now, in the units of the drawing.</summary>
    public Vector2 Joint(string name) => _frames[_model.Find(name)].Translation;

    /// <summary>Beats a minute; the body bounces on each.</summary>
    public float Tempo { get; set; } = 120;

    /// <summary>Beats so far; set it to keep time with music or with other dancers.</summary>
    public float Beat
    {
        get => _beatTime;
        set => _beatTime = value;
    }

    /// <summary>How much it bounces: 0 stands still but for the breath, 1 dances.</summary>
    public float Groove { get; set; } = .4f;

    /// <summary>True until the pose asked for is reached.</summary>
    public bool IsMoving => _time < _start + _duration;

    /// <summary>Begins to move to a pose; an unknown one changes nothing.</summary>
    public void Go(string pose, float seconds, bool mirrored = false)
    {
        _dance = null;
        Move(pose, seconds, mirrored);
    }

    void Move(string pose, float seconds, bool mirrored = false)
    {
        if (!(mirrored ? _model.MirroredPoses : _model.Poses).TryGetValue(pose, out var to))
            return;
        Vector2 left = Ankle(_left),
            right = Ankle(_right);
        Blend(_now);
        _now.CopyTo(_from, 0);
        _last = _to;
        _to = to;
        _stepLeft = new(left, to.Left);
        _stepRight = new(right, to.Right);
        _start = _time;
        _duration = Math.Max(.01f, seconds);
    }

    /// <summary>Takes these poses one after another, a new one every few beats, until <see cref="Go"/> or another dance.</summary>
    public void Dance(IReadOnlyList<string> poses, float beats = 2)
    {
        _dance = poses;
        _danceBeats = Math.Max(.25f, beats);
        _danced = -1;
        _beatTime -= MathF.Floor(_beatTime);
    }

    /// <summary>Lets so many seconds pass.</summary>
    public void Advance(float seconds)
    {
        _time += seconds;
        _beatTime += seconds * Tempo / 60;
        if (_dance is { Count: > 0 } dance && (int)(_beatTime / _danceBeats) is var turn && turn != _danced)
        {
            // The pose is reached on the beat and held for a moment.
            _danced = turn;
            Move(dance[turn % dance.Count], _danceBeats * 60 / Tempo * .8f);
        }
        Blend(_now);
        Bounce();
        _model.Place(_now, _frames);
        StepFeet();
        Swing(seconds);
        _stale = true;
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

    float Progress(float delay) => Math.Clamp((_time - _start - delay * _duration) / (_duration * .78f), 0, 1);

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
        for (int i = 0; i < result.Length; i++)
        {
            float progress = Progress(_delay[i]),
                part = Ease(progress);
            ref readonly var a = ref _from[i];
            ref readonly var b = ref _to.Joints[i];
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
        float beat = _beatTime - MathF.Floor(_beatTime),
            down = MathF.Exp(-beat * 4.5f) * MathF.Sin(MathF.Min(1, beat * 5) * MathF.PI / 2);
        float sway = MathF.Sin(_beatTime * MathF.PI),
            breath = MathF.Sin(_time * 1.6f);
        _now[_hips].Y += Groove * (16 * down - 3) + 1.5f * breath;
        _now[_hips].X += Groove * 9 * sway;
        _now[_hips].Turn += Groove * 2.2f * sway;
        _now[_body].Turn -= Groove * 3.4f * sway;
        _now[_body].Y -= Groove * 4 * down;
        _now[_head].Turn += Groove * (2.5f * sway + 3 * down) + .8f * breath;
        _now[_head].Y += Groove * 3 * down;
    }
}
