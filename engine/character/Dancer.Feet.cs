namespace Engine;

using System.Numerics;

public sealed partial class Dancer
{
    Vector2 Ankle(in Leg leg) => frames[leg.Foot].Translation;

    /// <summary>
    /// Angles alone would let the feet slide and sink. So each ankle gets its own way, flat while it stands and in an
    /// arc while it steps, and the leg bends to reach it.
    /// </summary>
    void StepFeet()
    {
        Reach(left, stepLeft, 0);
        Reach(right, stepRight, .12f);
    }

    void Reach(in Leg leg, in Step step, float delay)
    {
        float progress = Math.Clamp((time - start - delay * duration) / (duration * .7f), 0, 1),
            way = Vector2.Distance(step.From, step.To);
        var goal = Vector2.Lerp(step.From, step.To, PuppetSkin.Smooth(progress));
        if (way > 12)
            goal.Y -= MathF.Sin(progress * MathF.PI) * Math.Min(46, way * .3f);

        var thigh = frames[leg.Thigh].Translation;
        var knee = frames[leg.Shin].Translation;
        float upper = Vector2.Distance(thigh, knee),
            lower = Vector2.Distance(knee, Ankle(leg));
        float side = Cross(knee - thigh, Ankle(leg) - knee);
        // A nearly straight leg changes the side its knee bends to; there the angles of the pose decide.
        float bend = Math.Clamp(MathF.Abs(side) / (upper * lower) * 5, 0, 1);
        goal = Vector2.Lerp(Ankle(leg), goal, bend);
        var line = goal - thigh;
        float length = Math.Clamp(line.Length(), MathF.Abs(upper - lower) + 1, upper + lower - .5f);
        float inner = MathF.Acos(Math.Clamp((upper * upper + length * length - lower * lower) / (2 * upper * length), -1, 1));
        float angle = MathF.Atan2(line.Y, line.X) - MathF.Sign(side) * inner;
        var newKnee = thigh + new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * upper;
        var newAnkle = thigh + Vector2.Normalize(line) * length;
        Aim(leg.Thigh, thigh, knee - thigh, newKnee - thigh);
        Aim(leg.Shin, newKnee, Ankle(leg) - knee, newAnkle - newKnee);
        frames[leg.Foot].Translation = newAnkle;
    }

    /// <summary>Turns a bone from its old direction to a new one and puts it in its place.</summary>
    void Aim(int joint, Vector2 place, Vector2 was, Vector2 now)
    {
        float turn = MathF.Atan2(now.Y, now.X) - MathF.Atan2(was.Y, was.X);
        var frame = frames[joint];
        frame.Translation = default;
        frame *= Matrix3x2.CreateRotation(turn);
        frame.Translation = place;
        frames[joint] = frame;
    }

    static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
