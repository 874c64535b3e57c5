namespace KITRA.Common;

/// <summary>Lets the rows of a list arrive one after another.</summary>
public static class ListEntrance
{
    const float StepSeconds = .04f,
        RiseSeconds = .32f,
        Rise = 16;
    const int MaxSteps = 8;

    /// <summary>Shows the row, rising and fading in after those before it.</summary>
    public static void Show(Node row, int index)
    {
        var group = row.Need<Group>();
        void Pose(float share)
        {
            group.Alpha = share;
            row.Shift = new(0, (share - 1) * Rise);
        }
        row.Active = true;
        Pose(0);
        Tween.Run(row, Pose, RiseSeconds, Curve.Names["out"], Math.Min(index, MaxSteps) * StepSeconds);
    }
}
