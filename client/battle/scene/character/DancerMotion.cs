namespace KITRA.SceneBattle.Character;

using System.Numerics;
using KITRA.SceneBattle.UI;

/// <summary>Keeps a jointed dancer on the music's beat: it dances a row of steps, or holds a pose and bounces.</summary>
public sealed class DancerMotion : Component
{
    /// <summary>A step begins so many beats early, so that it lands on the beat.</summary>
    const float Lead = .7f;

    public required DancingFigure figure;

    /// <summary>A picture that may stand in for the dancer; it can only rock and hop.</summary>
    public Node? flatFigure;

    /// <summary>Follows the dancer's face while something is shown on it.</summary>
    public Node? head;

    Pose[]? steps;
    Pose held;
    int danced;
    float groove;
    DancerModel? model;

    /// <summary>-1 for who dances on the left of the others, 1 on the right, 0 between them.</summary>
    int side;

    /// <summary>No new step is begun, as while another dancer has the stage.</summary>
    public bool IsHeld { get; set; }

    /// <summary>With fright.</summary>
    public bool IsTrembling { get; set; }

    /// <param name="model">Who dances; null for an empty place.</param>
    /// <param name="slot">The place in the troupe: centre, left, right.</param>
    public void Load(DancerModel? model, int slot)
    {
        this.model = model;
        side = slot switch
        {
            1 => -1,
            2 => 1,
            _ => 0,
        };
        figure.Load(model);
        if (figure.Dancer is { } dancer)
            dancer.Tempo = 0;
        Hold(Pose.Wait, .01f);
    }

    public void Dance(Pose[] dance)
    {
        if (steps == dance)
            return;
        steps = dance;
        danced = int.MinValue;
        groove = 1;
    }

    /// <summary>Takes a pose and keeps it, leaning away from the others, so that no arm or hair covers a face.</summary>
    public void Hold(Pose pose, float seconds, float bounce = .4f)
    {
        steps = null;
        held = pose;
        groove = bounce;
        if (model?.LeanOf(pose.Name) * side < 0)
            pose = pose.Mirror;
        figure.Dancer?.Go(pose.Name, seconds, pose.IsMirrored);
    }

    /// <summary>Who is in the air comes down, for a stop may last as long as a film.</summary>
    public void Land()
    {
        if (steps == null && held == Pose.Great)
            Hold(Pose.Nice, .25f);
    }

    protected override void OnFrame()
    {
        if (figure.Dancer is not { } dancer || Clock.Delta == 0)
            return;
        dancer.Beat = StageBeat.Beat;
        dancer.Groove = float.Lerp(dancer.Groove, IsHeld ? .2f : groove, Math.Min(1, Clock.Delta * 8));
        figure.Node.Shift = IsTrembling ? new(2.5f * (float)Math.Sin(Clock.Time * 70), 0) : default;
        if (flatFigure is { Active: true })
            Hop(flatFigure, steps == null ? 0 : dancer.Groove);
        var due = (int)(StageBeat.Beat + Lead);
        if (steps != null && !IsHeld && due != danced)
        {
            danced = due;
            var pose = steps[due % steps.Length];
            dancer.Go(pose.Name, StageBeat.Seconds * .85f, pose.IsMirrored);
        }
        if (IsHeadInUse())
        {
            var face = dancer.Joint("head") - new Vector2(DancerModel.Middle, DancerModel.Floor + 95);
            head!.AnchoredPosition = new Vector2(face.X, -face.Y) * figure.Node.Height / 1100;
        }
    }

    /// <summary>Off the floor between two beats; it gives way as it lands.</summary>
    static void Hop(Node picture, float strength)
    {
        var give = .1f * strength * StageBeat.Pulse;
        picture.Rotation = 6 * strength * StageBeat.Sway;
        picture.Shift = new(0, 16 * strength * MathF.Sin(StageBeat.Beat % 1 * MathF.PI));
        picture.Scale = new(1 + give, 1 - give);
    }

    bool IsHeadInUse()
    {
        for (var i = 0; i < head?.Children.Count; i++)
            if (head.Children[i].Active)
                return true;
        return false;
    }
}
