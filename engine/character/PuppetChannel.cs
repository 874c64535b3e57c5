namespace Engine;

/// <summary>What a motion can move on a person. Pixels are those of the drawing, angles degrees, right is right on the screen.</summary>
public enum PuppetChannel
{
    /// <summary>The whole figure, in pixels.</summary>
    X,
    Y,

    /// <summary>Weight on one leg: the hips go aside, the feet stay.</summary>
    Sway,

    /// <summary>The back bends to the right.</summary>
    Lean,

    /// <summary>The head bends to the right.</summary>
    Tilt,

    /// <summary>The face turns right (1) or left (-1).</summary>
    Turn,

    /// <summary>The face turns down (1) or up (-1).</summary>
    Nod,

    /// <summary>Both shoulders rise, in pixels.</summary>
    Shoulders,

    /// <summary>The upper arm, and below it the forearm, moves up and away from the body.</summary>
    ArmL,
    ArmR,
    ForeL,
    ForeR,

    /// <summary>The brows rise, in pixels.</summary>
    Lift,

    /// <summary>How far the lids hang: 0 not at all, 1 shut.</summary>
    Lids,

    /// <summary>The chest fills, 1 is a calm breath.</summary>
    Breath,

    /// <summary>How much taller a silent open mouth is: 1 twice as tall.</summary>
    Gape,
}

/// <summary>A value for each <see cref="PuppetChannel"/>.</summary>
[System.Runtime.CompilerServices.InlineArray(Count)]
public struct PuppetPose
{
    public const int Count = (int)PuppetChannel.Gape + 1;
    float first;

    public float this[PuppetChannel channel]
    {
        readonly get => this[(int)channel];
        set => this[(int)channel] = value;
    }

    /// <summary>The same movement to the other side, with the other arm.</summary>
    public void Mirror()
    {
        foreach (
            var side in (ReadOnlySpan<PuppetChannel>)
                [PuppetChannel.X, PuppetChannel.Sway, PuppetChannel.Lean, PuppetChannel.Tilt, PuppetChannel.Turn]
        )
            this[side] = -this[side];
        (this[PuppetChannel.ArmL], this[PuppetChannel.ArmR]) = (this[PuppetChannel.ArmR], this[PuppetChannel.ArmL]);
        (this[PuppetChannel.ForeL], this[PuppetChannel.ForeR]) = (this[PuppetChannel.ForeR], this[PuppetChannel.ForeL]);
    }

    public void Add(in PuppetPose other, float part = 1)
    {
        for (var i = 0; i < Count; i++)
            this[i] += other[i] * part;
    }
}
