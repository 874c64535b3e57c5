using SkiaSharp;

namespace Engine;

public sealed partial class Puppet
{
    const float Degree = MathF.PI / 180;

    Spring _hairX = new(1.5f, .28f),
        _hairY = new(2.1f, .3f),
        _handL = new(2.4f, .35f),
        _handR = new(2.4f, .35f),
        _cloth = new(1.9f, .3f);
    bool _settled;
    float _lean,
        _swell,
        _headTurn,
        _turnX,
        _nodY;
    SKPoint _neck;
    ArmPose _left,
        _right;

    /// <summary>Where a shoulder has gone, and how far upper arm and forearm turn (clockwise).</summary>
    readonly record struct ArmPose(SKPoint Shoulder, float Upper, float Fore)
    {
        public float Turn => Upper + Fore;
    }

    /// <summary>Sets up what all corners share: where neck and shoulders have gone.</summary>
    void Bend()
    {
        _lean = _pose[PuppetChannel.Lean] * Degree;
        _swell = _pose[PuppetChannel.Breath];
        _neck = Bend(Model.Head);
        _left = Arm(Model.Left, true, PuppetChannel.ArmL, PuppetChannel.ForeL);
        _right = Arm(Model.Right, false, PuppetChannel.ArmR, PuppetChannel.ForeR);
        // The head stays nearly upright on a bent back.
        _headTurn = _lean * .35f + _pose[PuppetChannel.Tilt] * Degree;
        _turnX = _pose[PuppetChannel.Turn];
        _nodY = _pose[PuppetChannel.Nod];
    }

    /// <summary>Hair, ribbons and hands come late and swing on.</summary>
    void Swing(float seconds)
    {
        float x = _neck.X + _headTurn * 170 + _turnX * 12,
            y = _neck.Y + _nodY * 6,
            l = _left.Turn,
            r = _right.Turn;
        if (!_settled || seconds > .5f)
        {
            _hairX.Settle(x);
            _hairY.Settle(y);
            _handL.Settle(l);
            _handR.Settle(r);
            _cloth.Settle(_neck.X);
            _settled = true;
            return;
        }
        _hairX.Follow(x, seconds);
        _hairY.Follow(y, seconds);
        _handL.Follow(l, seconds);
        _handR.Follow(r, seconds);
        _cloth.Follow(_neck.X, seconds);
    }

    /// <summary>The trunk: feet fixed, hips and back in a soft curve, the chest filling with air.</summary>
    SKPoint Bend(SKPoint p)
    {
        float span = _mesh.Hips - _mesh.Shoulders,
            up = Math.Clamp((_mesh.Hips - p.Y) / span, 0, 1.4f);
        float legs = PuppetSkin.Smooth((Model.Size.Height - p.Y) / (Model.Size.Height - _mesh.Hips));
        float side = p.X - _mesh.Middle,
            chest = Math.Max(0, 1 - (up - .75f) * (up - .75f) * 5);
        float shrug =
            _pose[PuppetChannel.Shoulders] * PuppetSkin.Smooth((up - .55f) * 2.2f) * PuppetSkin.Smooth(Math.Abs(side) / 130);
        return new(
            p.X
                + _pose[PuppetChannel.X]
                + _pose[PuppetChannel.Sway] * legs
                + _lean * span * up * up / 2
                + side * .012f * _swell * chest,
            p.Y + _pose[PuppetChannel.Y] * legs + side * _lean * up - 5 * _swell * PuppetSkin.Smooth(up) - shrug
        );
    }

    void Deform()
    {
        var skin = _mesh.Skin;
        var rest = _mesh.Rest;
        float hairX = _hairX.Lag(_neck.X + _headTurn * 170 + _turnX * 12),
            hairY = _hairY.Lag(_neck.Y + _nodY * 6),
            cloth = _cloth.Lag(_neck.X);
        float handL = _handL.Lag(_left.Turn),
            handR = _handR.Lag(_right.Turn);
        for (int i = 0; i < rest.Length; i++)
        {
            var p = rest[i];
            var (bone, depth, hang) = skin[i];
            switch (bone)
            {
                case PuppetBone.Body:
                    _vertices[i] = Bend(p);
                    break;
                case PuppetBone.ArmL:
                    _vertices[i] = Move(p, Model.Left, _left, depth, hang, handL);
                    break;
                case PuppetBone.ArmR:
                    _vertices[i] = Move(p, Model.Right, _right, depth, hang, handR);
                    break;
                case PuppetBone.Neck:
                    SKPoint low = Bend(p),
                        high = Turn(p, Model.Head, _neck, _headTurn);
                    _vertices[i] = new(low.X + (high.X - low.X) * depth + cloth * hang, low.Y + (high.Y - low.Y) * depth);
                    break;
                default:
                    // A round head: what stands out moves most when it turns, the outline hardly.
                    p.X += _turnX * (4 + 15 * depth) * (1 - hang * .7f);
                    p.Y += _nodY * (3 + 12 * depth) * (1 - hang * .7f);
                    p = Turn(p, Model.Head, _neck, _headTurn * (1 - .6f * hang));
                    if (hang > 0)
                    {
                        float wind = MathF.Sin((_time + _phase) * 1.6f - p.Y * .011f) * 1.6f;
                        p.X += (hairX + wind) * hang;
                        p.Y += hairY * hang * .7f;
                    }
                    _vertices[i] = p;
                    break;
            }
        }
        for (int i = 0; i < _mesh.Parts.Length; i++)
            ShapeFeature(Model.Parts[i], _mesh.Parts[i]);
    }

    ArmPose Arm(in PuppetArm arm, bool left, PuppetChannel upper, PuppetChannel fore)
    {
        float shoulder = _pose[upper] * Degree * PuppetArms.Outward(arm.Shoulder, arm.Elbow, left);
        float elbow = _pose[fore] * Degree * PuppetArms.Outward(arm.Elbow, arm.Wrist, left);
        // Where the elbow is stiff the whole arm shows some of what it would have done.
        return (left ? _mesh.BendsLeft : _mesh.BendsRight)
            ? new(Bend(arm.Shoulder), _lean + shoulder, elbow)
            : new(Bend(arm.Shoulder), _lean + shoulder + elbow * .4f, 0);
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
            "mouth_open_small" when _mouth > .1f => (.1f, .55f + _mouth, 0f),
            "mouth_open_wide" when _mouth > .1f => (.1f, .45f + .55f * _mouth, 0f),
            "brows_neutral" or "brows_angry" or "brows_worried" => (0f, 1f, -_pose[PuppetChannel.Lift] + 3 * _lids),
            _ => (0f, 1f, 0f),
        };
        if (scale == 1 && shift == 0)
            return;
        float line = part.Place.Top + part.Place.Height * edge;
        for (int i = range.FirstVertex; i < range.EndVertex; i++)
        {
            float move = (_mesh.Rest[i].Y - line) * (scale - 1) + shift;
            _vertices[i].X -= move * _headTurn;
            _vertices[i].Y += move;
        }
    }
}
