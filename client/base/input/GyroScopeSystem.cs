namespace WholeInput;

using System.Numerics;

/// <summary>Notices when the player shakes the device: quick turns of direction, each within a second of the last.</summary>
public sealed class GyroScopeSystem
{
    const float ShakeInterval = 1,
        Weakest = 1;
    const int ShakeRequiredCount = 2;

    Vector3 acceleration,
        prevAcceleration,
        lowPassFilteredAcc,
        highPassFilteredAcc;
    int shakeCounter;
    float nowTimer;

    /// <summary>Once a frame: takes gravity and posture out.</summary>
    public void UpdateAcc()
    {
        lowPassFilteredAcc = .9f * lowPassFilteredAcc + .1f * Input.Acceleration;
        highPassFilteredAcc = Input.Acceleration - lowPassFilteredAcc;
    }

    /// <summary>Once a frame, after that.</summary>
    public bool IsShake()
    {
        if (highPassFilteredAcc.LengthSquared() < Weakest)
            return false;
        prevAcceleration = acceleration;
        acceleration = highPassFilteredAcc;
        if (Vector3.Dot(prevAcceleration, acceleration) >= 0)
            return false;
        var prevTimer = nowTimer;
        nowTimer = (float)Clock.Time;
        if (nowTimer - prevTimer > ShakeInterval)
        {
            shakeCounter = 0;
            return false;
        }
        if (++shakeCounter < ShakeRequiredCount)
            return false;
        InitShakeParameter();
        return true;
    }

    public void InitShakeParameter()
    {
        shakeCounter = 0;
        nowTimer = 0;
        acceleration = default;
        prevAcceleration = default;
    }
}
