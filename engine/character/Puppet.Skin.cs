namespace Engine;

using SkiaSharp;

public sealed partial class Puppet
{
    const float Degree = MathF.PI / 180;

    Spring hairX = new(1.5f, .28f),
        hairY = new(2.1f, .3f),
        handL = new(2.4f, .35f),
        handR = new(2.4f, .35f),
        cloth = new(1.9f, .3f);
    bool settled;
    float lean,
        swell,
        headTurn,
        turnX,
        nodY;
    SKPoint neck;
    ArmPose left,
        right;

    /// <summary>Where a shoulder has gone, and how far upper arm and forearm turn (clockwise).</summary>
    readonly record struct ArmPose(SKPoint Shoulder, float Upper, float Fore)
    {
        public float Turn => Upper + Fore;
    }

    /// <summary>Sets up what all corners share: where neck and shoulders have gone.</summary>
    void Bend()
    {
        lean = pose[PuppetChannel.Lean] * Degree;
        swell = pose[PuppetChannel.Breath];
        neck = Bend(Model.Head);
        left = Arm(Model.Left, true, PuppetChannel.ArmL, PuppetChannel.ForeL);
        right = Arm(Model.Right, false, PuppetChannel.ArmR, PuppetChannel.ForeR);
        // The head stays nearly upright on a bent back.
        headTurn = lean * .35f + pose[PuppetChannel.Tilt] * Degree;
        turnX = pose[PuppetChannel.Turn];
        nodY = pose[PuppetChannel.Nod];
    }

    /// <summary>Hair, ribbons and hands come late and swing on.</summary>
    void Swing(float seconds)
    {
        float x = neck.X + headTurn * 170 + turnX * 12,
            y = neck.Y + nodY * 6,
            l = left.Turn,
            r = right.Turn;
        if (!settled || seconds > .5f)
        {
            hairX.Settle(x);
            hairY.Settle(y);
            handL.Settle(l);
            handR.Settle(r);
            cloth.Settle(neck.X);
            settled = true;
            return;
        }
        hairX.Follow(x, seconds);
        hairY.Follow(y, seconds);
        handL.Follow(l, seconds);
        handR.Follow(r, seconds);
        cloth.Follow(neck.X, seconds);
    }

    /// <summary>The trunk: feet fixed, hips and back in a soft curve, the chest filling with air.</summary>
    SKPoint Bend(SKPoint p)
    {
        float span = mesh.Hips - mesh.Shoulders,
            up = Math.Clamp((mesh.Hips - p.Y) / span, 0, 1.4f);
        float legs = PuppetSkin.Smooth((Model.Size.Height - p.Y) / (Model.Size.Height - mesh.Hips));
        float side = p.X - mesh.Middle,
            chest = Math.Max(0, 1 - (up - .75f) * (up - .75f) * 5);
        float shrug =
            pose[PuppetChannel.Shoulders] * PuppetSkin.Smooth((up - .55f) * 2.2f) * PuppetSkin.Smooth(Math.Abs(side) / 130);
        return new(
            p.X
                + pose[PuppetChannel.X]
                + pose[PuppetChannel.Sway] * legs
                + lean * span * up * up / 2
                + side * .012f * swell * chest,
            p.Y + pose[PuppetChannel.Y] * legs + side * lean * up - 5 * swell * PuppetSkin.Smooth(up) - shrug
        );
    }

    void Deform()
    {
        var skin = mesh.Skin;
        var rest = mesh.Rest;
        float hairX = this.hairX.Lag(neck.X + headTurn * 170 + turnX * 12),
            hairY = this.hairY.Lag(neck.Y + nodY * 6),
            cloth = this.cloth.Lag(neck.X);
        float handL = this.handL.Lag(left.Turn),
            handR = this.handR.Lag(right.Turn);
        for (int i = 0; i < rest.Length; i++)
        {
            var p = rest[i];
            var (bone, depth, hang) = skin[i];
            switch (bone)
            {
                case PuppetBone.Body:
                    vertices[i] = Bend(p);
                    break;
                case PuppetBone.ArmL:
                    vertices[i] = Move(p, Model.Left, left, depth, hang, handL);
                    break;
                case PuppetBone.ArmR:
                    vertices[i] = Move(p, Model.Right, right, depth, hang, handR);
                    break;
                case PuppetBone.Neck:
                    SKPoint low = Bend(p),
                        high = Turn(p, Model.Head, neck, headTurn);
                    vertices[i] = new(low.X + (high.X - low.X) * depth + cloth * hang, low.Y + (high.Y - low.Y) * depth);
                    break;
                default:
                    // A round head: what stands out moves most when it turns, the outline hardly.
                    p.X += turnX * (4 + 15 * depth) * (1 - hang * .7f);
                    p.Y += nodY * (3 + 12 * depth) * (1 - hang * .7f);
                    p = Turn(p, Model.Head, neck, headTurn * (1 - .6f * hang));
                    if (hang > 0)
                    {
                        float wind = MathF.Sin((time + phase) * 1.6f - p.Y * .011f) * 1.6f;
                        p.X += (hairX + wind) * hang;
                        p.Y += hairY * hang * .7f;
                    }
                    vertices[i] = p;
                    break;
            }
        }
        for (int i = 0; i < mesh.Parts.Length; i++)
            ShapeFeature(Model.Parts[i], mesh.Parts[i]);
    }

    ArmPose Arm(in PuppetArm arm, bool left, PuppetChannel upper, PuppetChannel fore)
    {
        float shoulder = pose[upper] * Degree * PuppetArms.Outward(arm.Shoulder, arm.Elbow, left);
        float elbow = pose[fore] * Degree * PuppetArms.Outward(arm.Elbow, arm.Wrist, left);
        // Where the elbow is stiff the whole arm shows some of what it would have done.
        return (left ? mesh.BendsLeft : mesh.BendsRight)
            ? new(Bend(arm.Shoulder), lean + shoulder, elbow)
            : new(Bend(arm.Shoulder), lean + shoulder + elbow * .4f, 0);
    }

    SKPoint Move(SKPoint p, in PuppetArm arm, in ArmPose pose, float forearm, float hand, float lag)
    {
        var held = hand < 0 ? Bend(p) : default;
        if (hand > 0)
            p = Turn(p, arm.Wrist, arm.Wrist, hand * lag);
        if (forearm > 0 && !arm.Pinned)
            p = Turn(p, arm.Elbow, arm.Elbow, pose.Fore * forearm);
        p = Turn(p, arm.Shoulder, pose.Shoulder, pose.Upper);
        return hand < 0 ? new(p.X + (p.X - held.X) * hand, p.Y + (p.Y - held.Y) * hand) : p;
    }

    // Angles are small, so the first terms of sine and cosine do.
    static SKPoint Turn(SKPoint p, SKPoint joint, SKPoint place, float angle)
    {
        float x = p.X - joint.X,
            y = p.Y - joint.Y,
            sin = angle - angle * angle * angle / 6,
            cos = 1 - angle * angle / 2;
        return new(place.X + x * cos - y * sin, place.Y + x * sin + y * cos);
    }

    /// <summary>Lids fall, lips open, brows rise: a feature is squeezed towards one of its edges.</summary>
    void ShapeFeature(PuppetPart part, PuppetMesh.Range range)
    {
        (float edge, float scale, float shift) = part.Name switch
        {
            "eyes_open" => (.72f, 1 - .85f * Math.Min(1, Lids / .72f), 0f),
            "mouth_open_small" when mouth > .1f => (.1f, .55f + mouth, 0f),
            "mouth_open_wide" when mouth > .1f => (.1f, .45f + .55f * mouth, 0f),
            "mouth_open_small" => (.1f, 1 + pose[PuppetChannel.Gape], 0f),
            "brows_neutral" or "brows_angry" or "brows_worried" => (0f, 1f, -pose[PuppetChannel.Lift] + 3 * lids),
            _ => (0f, 1f, 0f),
        };
        if (scale == 1 && shift == 0)
            return;
        float line = part.Place.Top + part.Place.Height * edge;
        for (int i = range.FirstVertex; i < range.EndVertex; i++)
        {
            float move = (mesh.Rest[i].Y - line) * (scale - 1) + shift;
            vertices[i].X -= move * headTurn;
            vertices[i].Y += move;
        }
    }
}
