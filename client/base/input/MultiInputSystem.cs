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

    public static Vector3[] GetMultiTouchPosition() => [.. Input.Touches.Select(touch => new Vector3(touch.Position, 0))];

    public static int GetTouchCount() => Input.Touches.Count;

    /// <summary>The hit area under the finger; the place given back is the finger's on the screen.</summary>
    public static Node? Ray2D(out Vector3 hitPos, Camera? camera, int layer, float distance = 0)
    {
        hitPos = camera.Exists() ? GetTouchPosition() : default;
        return camera.Exists() ? HitAreas.First(camera, new(hitPos.X, hitPos.Y), layer)?.Node : null;
    }

    /// <summary>All of them, front first; null where there is none.</summary>
    public static Node[]? Ray2DAll(Camera? camera, int layer, float distance = 0)
    {
        if (!camera.Exists())
            return null;
        var found = new List<HitArea>();
        var at = GetTouchPosition();
        HitAreas.Find(camera, new(at.X, at.Y), layer, found);
        return found.Count == 0 ? null : [.. found.Select(area => area.Node)];
    }

    /// <summary>The game has no solid bodies.</summary>
    public static Node? Ray3D(Camera? camera, int layer, float distance) => null;

    public static Node[]? Ray3DAll(Camera? camera, int layer, float distance) => camera.Exists() ? [] : null;
}

/// <summary>Hands a touch or a swipe straight on.</summary>
public sealed class CommonInputControl : BehaviourSingleton<CommonInputControl>
{
    public static void Touch(Action? onTouch) => onTouch?.Invoke();

    public static void Swipe(Action? onSwipe) => onSwipe?.Invoke();
}
