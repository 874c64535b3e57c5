namespace Engine;

using SkiaSharp;

/// <summary>
/// A living person: breathes, blinks, shifts its weight, and plays motions in slots on top. Everything follows
/// <see cref="Advance"/>; drawing changes nothing.
/// </summary>
public sealed partial class Puppet
{
    /// <summary>Main slots come first, then those for differences.</summary>
    public const int MainSlots = 3,
        DifferenceSlots = 6;

    readonly PuppetMesh mesh;
    readonly Dictionary<string, PuppetMotion> motions;
    readonly Slot[] slots = new Slot[MainSlots + DifferenceSlots];
    readonly PuppetLimb left,
        right;
    readonly Random random;
    readonly float phase;
    PuppetPose pose;
    float time;

    /// <summary>A motion that plays, and the pose it took over from.</summary>
    struct Slot
    {
        public PuppetMotion? Motion;
        public float Start;
        public PuppetPose Before;

        /// <summary>Whether a gesture is made with the other hand than it is written for; null until it begins.</summary>
        public bool? IsMirrored;
    }

    public Puppet(PuppetModel model, Texture texture, Dictionary<string, PuppetMotion> motions, int seed = 0)
        : this(new PuppetMesh(model, texture), motions, seed) { }

    internal Puppet(PuppetMesh mesh, Dictionary<string, PuppetMotion> motions, int seed)
    {
        this.mesh = mesh;
        this.motions = motions;
        random = new(seed);
        phase = random.NextSingle() * 100;
        left = new(mesh.LeftArm, true);
        right = new(mesh.RightArm, false);
        for (var i = 0; i < slots.Length; i++)
            slots[i].Start = -10;
        vertices = new SKPoint[mesh.Rest.Length];
        drawn = new (float, bool)[mesh.Parts.Length];
        StartFace();
        Advance(0);
    }

    public PuppetModel Model => mesh.Model;

    /// <summary>Where a corner of the net was drawn last.</summary>
    internal SKPoint Corner(int index) => vertices[index];

    /// <summary>How long a motion takes to come out of the one before.</summary>
    public float BlendTime { get; set; } = .28f;

    /// <summary>Plays a motion from its start in a slot (0 to 8); null ends what plays there.</summary>
    public void Play(int slot, string? motion)
    {
        ref var s = ref slots[slot];
        PuppetPose now = default;
        Sample(s, ref now);
        s = new()
        {
            Motion = motion != null ? motions.GetValueOrDefault(motion) : null,
            Start = time,
            Before = now,
        };
    }

    /// <summary>True until a motion that does not loop has reached its end.</summary>
    public bool IsPlaying(int slot) =>
        slots[slot] is { Motion: { } motion } s && (motion.Loops || time - s.Start < motion.Length);

    /// <summary>Lets so many seconds pass.</summary>
    public void Advance(float seconds)
    {
        // Who has not been seen yet stands there as wished; all others move.
        var appears = time == 0 || seconds > .5f;
        time += seconds;
        pose = default;
        Live();
        foreach (ref var slot in slots.AsSpan())
        {
            slot.IsMirrored ??= slot.Motion?.IsLeftHanded is { } hand && hand != LeadsLeft;
            Sample(slot, ref pose);
        }
        AdvanceFace(seconds);
        left.Advance(left.Find(Wanted(PuppetFeature.Left)), seconds, appears);
        right.Advance(right.Find(Wanted(PuppetFeature.Right)), seconds, appears);
        Bend();
        Swing(seconds, appears);
        stale = true;
    }

    void Sample(in Slot slot, ref PuppetPose pose)
    {
        float time = this.time - slot.Start,
            part = PuppetSkin.Smooth(time / BlendTime);
        if (part < 1)
            pose.Add(slot.Before, 1 - part);
        if (slot.Motion == null)
            return;
        PuppetPose now = default;
        slot.Motion.Sample(time, ref now);
        if (slot.IsMirrored == true)
            now.Mirror();
        pose.Add(now, part);
    }

    /// <summary>Whether the left hand is the free one: not pinned, else already in use, else raised higher than the other.</summary>
    bool LeadsLeft
    {
        get
        {
            var l = left.Find(Wanted(PuppetFeature.Left, MainSlots));
            var r = right.Find(Wanted(PuppetFeature.Right, MainSlots));
            return l.Joints.Pinned || r.Joints.Pinned ? !l.Joints.Pinned
                : (l.Name == "") != (r.Name == "") ? l.Name != ""
                : l.Joints.Wrist.Y - l.Joints.Elbow.Y < r.Joints.Wrist.Y - r.Joints.Elbow.Y;
        }
    }

    // Nobody stands still: a breath every four seconds, and slow waves that never meet again.
    void Live()
    {
        var t = time + phase;
        var breath = .5f - .5f * MathF.Cos(t * MathF.Tau / 4.1f);
        pose[PuppetChannel.Breath] = breath * breath * (3 - 2 * breath);
        pose[PuppetChannel.Sway] = 3 * MathF.Sin(t * .61f) + 1.5f * MathF.Sin(t * 1.13f);
        pose[PuppetChannel.Lean] = -.35f * MathF.Sin(t * .61f - .4f);
        pose[PuppetChannel.Tilt] = .6f * MathF.Sin(t * .47f + 1) + .3f * MathF.Sin(t * 1.31f);
        pose[PuppetChannel.Turn] = .12f * MathF.Sin(t * .39f + 2);
        pose[PuppetChannel.Nod] = .08f * MathF.Sin(t * .53f) - .06f * breath;
        pose[PuppetChannel.ArmL] = .5f * breath;
        pose[PuppetChannel.ArmR] = .5f * breath;
        pose[PuppetChannel.ForeL] = 1.2f * MathF.Sin(t * .71f) + .5f * breath;
        pose[PuppetChannel.ForeR] = 1.2f * MathF.Sin(t * .57f + 2) + .5f * breath;
    }
}
