namespace Engine;

/// <summary>A value that hangs on another by a spring: it comes late, swings over and settles.</summary>
public struct Spring(float beats, float damping)
{
    const float Step = 1 / 120f;
    readonly float k = beats * beats * MathF.Tau * MathF.Tau,
        c = 2 * damping * beats * MathF.Tau;
    float speed,
        rest;

    public float Value { get; private set; }

    /// <summary>How far it trails behind.</summary>
    public readonly float Lag(float target) => Value - target;

    public void Settle(float target)
    {
        Value = target;
        speed = 0;
        rest = 0;
    }

    public void Follow(float target, float seconds)
    {
        // Steps of one length keep it stable, and alike at every frame rate.
        for (rest += seconds; rest >= Step; rest -= Step)
        {
            speed += (k * (target - Value) - c * speed) * Step;
            Value += speed * Step;
        }
    }
}
