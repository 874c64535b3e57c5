namespace Engine;

using System.Numerics;
using SkiaSharp;

/// <summary>One drawing of an arm, "" that at rest. In one that does not bend forearm and upper arm touch.</summary>
sealed record PuppetArmDrawing(string Name, PuppetArm Joints, bool Bends)
{
    /// <summary>Where upper arm and forearm point (clockwise from the right), and how long they look.</summary>
    public readonly Vector4 Bones = BonesOf(Joints);

    static Vector4 BonesOf(in PuppetArm arm)
    {
        SKPoint upper = arm.Elbow - arm.Shoulder,
            fore = arm.Wrist - arm.Elbow;
        return new(MathF.Atan2(upper.Y, upper.X), MathF.Atan2(fore.Y, fore.X), upper.Length, fore.Length);
    }
}

/// <summary>
/// One arm of a living person, which shows one of its drawings. On the way to another the bones swing from where they are to
/// where that one has them; halfway, where they are fastest, the new drawing takes over just as the old one stands.
/// </summary>
sealed partial class PuppetLimb
{
    // The first springs let the arm start gently, the second ones swing it a little too far; the forearm comes later.
    readonly Spring[] started = [new(4, 1), new(3.7f, 1), new(4, 1), new(3.7f, 1)],
        swung = [new(2.4f, .63f), new(2.2f, .58f), new(2.4f, .63f), new(2.2f, .58f)];
    readonly PuppetArmDrawing[] drawings;
    readonly bool isLeft;
    PuppetArmDrawing wanted;

    // The bones of the drawings that are shown and wanted; their angles may be whole turns further.
    Vector4 from,
        to;

    public PuppetLimb(PuppetArmDrawing[] drawings, bool isLeft)
    {
        this.drawings = drawings;
        this.isLeft = isLeft;
        Shown = wanted = drawings[0];
        to = Shown.Bones;
        Arrive();
    }

    public PuppetArmDrawing Shown { get; private set; }

    Vector4 Bones => new(swung[0].Value, swung[1].Value, swung[2].Value, swung[3].Value);

    /// <summary>The drawing of this name, or the arm at rest for whoever has none.</summary>
    public PuppetArmDrawing Find(string name)
    {
        foreach (var drawing in drawings)
            if (drawing.Name == name)
                return drawing;
        return drawings[0];
    }

    /// <summary>Swings on towards a drawing, or stands there at once.</summary>
    public void Advance(PuppetArmDrawing drawing, float seconds, bool atOnce)
    {
        if (drawing != wanted)
        {
            wanted = drawing;
            to = drawing.Bones;
            to.X = Near(to.X, swung[0].Value);
            to.Y = Near(to.Y, swung[1].Value);
        }
        if (atOnce)
        {
            Arrive();
            return;
        }
        for (var i = 0; i < swung.Length; i++)
        {
            started[i].Follow(to[i], seconds);
            swung[i].Follow(started[i].Value, seconds);
        }
        if (Shown != wanted && Way(to) <= Way(from))
        {
            Shown = wanted;
            from = to;
        }
    }

    void Arrive()
    {
        Shown = wanted;
        from = to;
        for (var i = 0; i < swung.Length; i++)
        {
            started[i].Settle(to[i]);
            swung[i].Settle(to[i]);
        }
    }

    /// <summary>Far from where the shown drawing has it.</summary>
    public bool IsSwinging => Way(from) > .2f;

    /// <summary>How far the bones have to turn to lie like these.</summary>
    float Way(Vector4 bones) => MathF.Abs(bones.X - swung[0].Value) + MathF.Abs(bones.Y - swung[1].Value);

    /// <summary>The same direction, by the shorter way from another.</summary>
    static float Near(float angle, float other) => other + MathF.IEEERemainder(angle - other, MathF.Tau);
}
