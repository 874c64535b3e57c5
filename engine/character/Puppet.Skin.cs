namespace Engine;

using SkiaSharp;

public sealed partial class Puppet
{
    const float Degree = MathF.PI / 180;

    Spring hairX = new(1.5f, .28f),
        hairY = new(2.1f, .3f),
        cloth = new(1.9f, .3f);
    float lean,
        swell,
        headTurn,
        turnX,
        nodY;
    SKPoint neck,
        hairLag;

    /// <summary>Sets up what all corners share: where neck and shoulders have gone.</summary>
    void Bend()
    {
        lean = pose[PuppetChannel.Lean] * Degree;
        swell = pose[PuppetChannel.Breath];
        neck = Bend(Model.Head);
        left.Pose(Bend(Model.Left.Shoulder), lean, pose[PuppetChannel.ArmL], pose[PuppetChannel.ForeL]);
        right.Pose(Bend(Model.Right.Shoulder), lean, pose[PuppetChannel.ArmR], pose[PuppetChannel.ForeR]);
        // The head stays nearly upright on a bent back.
        headTurn = lean * .35f + pose[PuppetChannel.Tilt] * Degree;
        turnX = pose[PuppetChannel.Turn];
        nodY = pose[PuppetChannel.Nod];
    }

    /// <summary>Hair, ribbons and hands come late and swing on.</summary>
    void Swing(float seconds, bool settles)
    {
        float x = neck.X + headTurn * 170 + turnX * 12,
            y = neck.Y + nodY * 6;
        left.Swing(seconds, settles);
        right.Swing(seconds, settles);
        if (settles)
        {
            hairX.Settle(x);
            hairY.Settle(y);
            cloth.Settle(neck.X);
            return;
        }
        hairX.Follow(x, seconds);
        hairY.Follow(y, seconds);
        cloth.Follow(neck.X, seconds);
    }

    /// <summary>The trunk: feet fixed, hips and back in a soft curve, the chest filling with air.</summary>
    SKPoint Bend(SKPoint p)
    {
        float span = mesh.Hips - mesh.Shoulders,
            up = Math.Clamp((mesh.Hips - p.Y) / span, 0, 1.4f);
        var legs = PuppetSkin.Smooth((Model.Size.Height - p.Y) / (Model.Size.Height - mesh.Hips));
        float side = p.X - mesh.Middle,
            chest = Math.Max(0, 1 - (up - .75f) * (up - .75f) * 5);
        var shrug =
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
        hairLag = new(hairX.Lag(neck.X + headTurn * 170 + turnX * 12), hairY.Lag(neck.Y + nodY * 6));
        for (var i = 0; i < mesh.Parts.Length; i++)
        {
            var part = mesh.Parts[i];
            if (drawn[i].Shown == 0)
                continue;
            for (var corner = part.FirstVertex; corner < part.EndVertex; corner++)
                vertices[corner] = Deform(mesh.Rest[corner], mesh.Skin[corner]);
            ShapeFeature(Model.Parts[i], part);
        }
    }

    SKPoint Deform(SKPoint p, PuppetSkin skin)
    {
        var (bone, depth, hang) = skin;
        switch (bone)
        {
            case PuppetBone.Body:
                return Bend(p);
            case PuppetBone.ArmL:
                return left.Move(p, skin, hang < 0 ? Bend(p) : default);
            case PuppetBone.ArmR:
                return right.Move(p, skin, hang < 0 ? Bend(p) : default);
            case PuppetBone.Neck:
                SKPoint low = Bend(p),
                    high = PuppetLimb.Turn(p, Model.Head, neck, headTurn);
                return new(low.X + (high.X - low.X) * depth + cloth.Lag(neck.X) * hang, low.Y + (high.Y - low.Y) * depth);
        }
        // A round head: what stands out moves most when it turns, the outline hardly.
        p.X += turnX * (4 + 15 * depth) * (1 - hang * .7f);
        p.Y += nodY * (3 + 12 * depth) * (1 - hang * .7f);
        p = PuppetLimb.Turn(p, Model.Head, neck, headTurn * (1 - .6f * hang));
        if (hang > 0)
        {
            var wind = MathF.Sin((time + phase) * 1.6f - p.Y * .011f) * 1.6f;
            p.X += (hairLag.X + wind) * hang;
            p.Y += hairLag.Y * hang * .7f;
        }
        return p;
    }

    /// <summary>Lids fall, lips open, brows rise: a feature is squeezed towards one of its edges.</summary>
    void ShapeFeature(PuppetPart part, PuppetMesh.Range range)
    {
        (var edge, var scale, var shift) = part.Name switch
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
        var line = part.Place.Top + part.Place.Height * edge;
        for (var i = range.FirstVertex; i < range.EndVertex; i++)
        {
            var move = (mesh.Rest[i].Y - line) * (scale - 1) + shift;
            vertices[i].X -= move * headTurn;
            vertices[i].Y += move;
        }
    }
}
