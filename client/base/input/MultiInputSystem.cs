namespace WholeInput;

using System.Numerics;

/// <summary>The player's finger, or the mouse: its state, its place and what lies under it.</summary>
public static class MultiInputSystem
{
    public enum MultiTouchInfo
    {
        NONE = -1,
        BEGAN,
        MOVED,
        HOLD_DOWN,
        ENDED,
        CANCELED,
    }

    /// <summary>Squared distance in a frame below which a held finger stands still.</summary>
    const float Stillness = 10;

    /// <summary>The same for all who ask in one frame.</summary>
    public static MultiTouchInfo GetTouchInfo() =>
        Primary is not { } touch
            ? MultiTouchInfo.NONE
            : touch.Phase switch
            {
                TouchPhase.Began => MultiTouchInfo.BEGAN,
                TouchPhase.Moved => touch.Delta.LengthSquared() > Stillness ? MultiTouchInfo.MOVED : MultiTouchInfo.HOLD_DOWN,
                TouchPhase.Ended => MultiTouchInfo.ENDED,
                TouchPhase.Cancelled => MultiTouchInfo.CANCELED,
                _ => MultiTouchInfo.HOLD_DOWN,
            };

    static Touch? Primary => Input.Touches.Count > 0 ? Input.Touches[0] : null;

    public static Vector3 GetTouchPosition() => Primary is { } touch ? new(touch.Position, 0) : default;
}
