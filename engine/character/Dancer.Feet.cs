namespace Engine;

using System.Numerics;

public sealed partial class Dancer
{
    /// <summary>The right foot follows the left one, after this part of the move.</summary>
    const float RightDelay = .12f;

    /// <summary>
    /// Angles alone would let the feet slide and sink. So each ankle gets its own way, flat while it stands and in an
    /// arc while it steps, and the leg bends to reach it.
    /// </summary>
    void StepFeet()
    {
        Reach(left, Along(stepLeft, 0));
        Reach(right, Along(stepRight, RightDelay));
    }

    /// <summary>How a leg stands now on the way of its step.</summary>
    Stance Along(in Step step, float delay)
    {
        float progress = Math.Clamp((time - start - delay * duration) / (duration * .7f), 0, 1),
            part = PuppetSkin.Smooth(progress),
            way = Vector2.Distance(step.From.Ankle, step.To.Ankle);
        var ankle = Vector2.Lerp(step.From.Ankle, step.To.Ankle, part);
        if (way > 12)
            ankle.Y -= MathF.Sin(progress * MathF.PI) * Math.Min(46, way * .3f);
        return new(ankle, float.Lerp(step.From.Knee, step.To.Knee, part));
    }

    /// <summary>A knee that changes its side swings round in front: the leg is then seen shorter, and nothing jumps.</summary>
    void Reach(in Leg leg, in Stance stance)
    {
        Vector2 thigh = frames[leg.Thigh].Translation,
            knee = frames[leg.Shin].Translation,
            ankle = frames[leg.Foot].Translation,
            line = stance.Ankle - thigh,
            ahead = Vector2.Normalize(line);
        float upper = Vector2.Distance(thigh, knee),
            lower = Vector2.Distance(knee, ankle),
            length = Math.Clamp(line.Length(), MathF.Abs(upper - lower) + 1, upper + lower - .5f),
            down = (upper * upper + length * length - lower * lower) / (2 * length),
            aside = MathF.Sqrt(Math.Max(0, upper * upper - down * down)) * stance.Knee;
        var newKnee = thigh + ahead * down + new Vector2(ahead.Y, -ahead.X) * aside;
        var newAnkle = thigh + ahead * length;
        Aim(leg.Thigh, thigh, knee - thigh, newKnee - thigh);
        Aim(leg.Shin, newKnee, ankle - knee, newAnkle - newKnee);
        frames[leg.Foot].Translation = newAnkle;
    }

    /// <summary>Turns a bone from its old direction and length to new ones and puts it in its place.</summary>
    void Aim(int joint, Vector2 place, Vector2 was, Vector2 bone)
    {
        var turn = MathF.Atan2(bone.Y, bone.X) - MathF.Atan2(was.Y, was.X);
        var frame = frames[joint];
        frame.Translation = default;
        frame *= Matrix3x2.CreateRotation(turn);
        frame.Translation = place;
        frames[joint] = frame;
        now[joint].StretchY *= bone.Length() / was.Length();
    }
}
