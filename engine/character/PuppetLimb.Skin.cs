namespace Engine;

using SkiaSharp;

sealed partial class PuppetLimb
{
    const float Degree = MathF.PI / 180;

    /// <summary>As far as a hand trails behind a fast arm.</summary>
    const float MostLag = 28 * Degree;

    Spring hand = new(2.4f, .35f),
        tilt = new(2.4f, .6f);
    SKPoint shoulder,
        upperGrowth,
        foreGrowth;
    float upper,
        fore,
        wave,
        lag,
        grip,
        level;

    /// <summary>Takes up a pose: where the shoulder has gone, how the body leans, and how far the arm moves up and away (degrees).</summary>
    public void Pose(SKPoint shoulder, float lean, float upper, float fore)
    {
        var arm = Shown.Joints;
        upper *= Degree * PuppetArms.Outward(arm.Shoulder, arm.Elbow, isLeft);
        fore *= Degree * PuppetArms.Outward(arm.Elbow, arm.Wrist, isLeft);
        // Where the elbow is stiff, the whole arm and the hand show what it would have done.
        wave = Shown.Bends ? 0 : fore * .7f;
        if (!Shown.Bends)
            upper += fore * .4f;
        if (!Shown.Bends || arm.Pinned)
            fore = 0;
        var swing = Bones - from;
        this.shoulder = shoulder;
        this.upper = lean + upper + swing.X;
        this.fore = fore + swing.Y - swing.X;
        upperGrowth = Scaled(arm.Elbow - arm.Shoulder, swing.Z / from.Z);
        foreGrowth = Scaled(arm.Wrist - arm.Elbow, swing.W / from.W);
        // A hand lets go of what it lies on as soon as the arm leaves.
        grip = arm.Pinned ? 1 - PuppetSkin.Smooth((MathF.Abs(swing.X) + MathF.Abs(swing.Y)) / (16 * Degree)) : 0;
    }

    /// <summary>The hand comes late and swings on.</summary>
    public void Swing(float seconds, bool settles)
    {
        var turn = from.Y + upper + fore;
        level = 0;
        if (Shown.Joints.Tilt * Degree is { } drawn)
        {
            // The swing to another drawing leaves a thing in the hand upright; it leans as that one has it when it is there.
            if (settles)
                tilt.Settle(drawn);
            else
                tilt.Follow(drawn, seconds);
            level = tilt.Lag(drawn) - (Bones.Y - from.Y);
            turn -= Bones.Y;
        }
        if (settles)
            hand.Settle(turn);
        else
            hand.Follow(turn, seconds);
        lag = hand.Lag(turn);
        lag /= 1 + MathF.Abs(lag) / MostLag;
    }

    /// <summary>Where a corner of the shown drawing goes; <paramref name="held"/> is its place if it stayed on the body.</summary>
    public SKPoint Move(SKPoint p, in PuppetSkin skin, SKPoint held)
    {
        var (from, elbow, wrist, _) = Shown.Joints;
        var forearm = skin.Depth;
        if (upperGrowth != default || foreGrowth != default)
        {
            p += Scaled(upperGrowth, Math.Max(forearm, PuppetArms.Along(p, from, elbow)));
            elbow += upperGrowth;
            p += Scaled(foreGrowth, forearm * PuppetArms.Along(p, elbow, wrist + upperGrowth));
            wrist += upperGrowth + foreGrowth;
        }
        if (skin.Hang > 0)
            p = Turn(p, wrist, wrist, skin.Hang * (wave + lag));
        if (level != 0)
            p = Turn(p, wrist, wrist, MathF.Abs(skin.Hang) * level);
        if (forearm > 0)
            p = Turn(p, elbow, elbow, fore * forearm);
        p = Turn(p, from, shoulder, upper);
        var hold = skin.Hang < 0 ? -skin.Hang * grip : 0;
        return hold > 0 ? p + Scaled(held - p, hold) : p;
    }

    static SKPoint Scaled(SKPoint p, float by) => new(p.X * by, p.Y * by);

    /// <summary>Turns a point about a joint, which has gone to another place.</summary>
    public static SKPoint Turn(SKPoint p, SKPoint joint, SKPoint place, float angle)
    {
        var (sin, cos) = MathF.SinCos(angle);
        float x = p.X - joint.X,
            y = p.Y - joint.Y;
        return new(place.X + x * cos - y * sin, place.Y + x * sin + y * cos);
    }
}
