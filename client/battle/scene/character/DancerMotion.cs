namespace KITRA.SceneBattle.Character;

using System.Numerics;
using Engine;
using KITRA.SceneBattle.UI;

/// <summary>Keeps a jointed dancer on the music's beat: it dances a row of steps, or holds a pose and bounces.</summary>
public sealed class DancerMotion : Component
{
    /// <summary>A step begins so many beats early, so that it lands on the beat.</summary>
    const float Lead = .7f;

    public DancingFigure? figure;

    /// <summary>A picture that may stand in for the dancer; it can only rock.</summary>
    public Node? flatFigure;

    /// <summary>Follows the dancer's face while something is shown on it.</summary>
    public Node? head;

    Pose[]? steps;
    int danced;
    float groove;

    /// <summary>No new step is begun, as while another dancer has the stage.</summary>
    public bool IsHeld { get; set; }

    public void Load(DancerModel? model)
    {
        figure?.Load(model);
        if (figure?.Dancer is { } dancer)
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

    public void Hold(Pose pose, float seconds, float bounce = .4f)
    {
        steps = null;
        groove = bounce;
        figure?.Dancer?.Go(pose.Name, seconds, pose.IsMirrored);
    }

    protected override void OnFrame()
    {
        if (figure?.Dancer is not { } dancer || Clock.Delta == 0)
            return;
        dancer.Beat = StageBeat.Beat;
        dancer.Groove = float.Lerp(dancer.Groove, IsHeld ? .2f : groove, Math.Min(1, Clock.Delta * 8));
        if (flatFigure is { Active: true })
            flatFigure.Rotation = steps == null ? 0 : 6 * dancer.Groove * StageBeat.Sway;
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

    bool IsHeadInUse()
    {
        for (var i = 0; i < head?.Children.Count; i++)
            if (head.Children[i].Active)
                return true;
        return false;
    }
}
