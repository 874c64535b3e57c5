namespace Engine;

/// <summary>A value that hangs on another by a spring: it comes late, swings over and settles.</summary>
public struct Spring(float beats, float damping)
{
    const float Step = 1 / 120f;
    readonly float _k = beats * beats * MathF.Tau * MathF.Tau,
        _c = 2 * damping * beats * MathF.Tau;
    float _speed,
        _rest;

    public float Value { get; private set; }

    /// <summary>How far it trails behind.</summary>
    public readonly float Lag(float target) => Value - target;

    public void Settle(float target)
    {
        Value = target;
        _speed = 0;
        _rest = 0;
    }

    public void Follow(float target, float seconds)
    {
        // Steps of one length keep it stable, and alike at every frame rate.
        for (_rest += seconds; _rest >= Step; _rest -= Step)
        {
            _speed += (_k * (target - Value) - _c * _speed) * Step;
            Value += _speed * Step;
        }
    }
}
