namespace VemraUtil.Tween;

public static class TweenFunc
{
    /// <summary>Calls with the share of the way, 0 to 1, each frame. Without a duration it is there at once.</summary>
    public static Engine.Tween Begin(Node go, float duration, Action<float> onUpdate, Curve? curve = null) =>
        Engine.Tween.Run(go, onUpdate, duration, curve);
}
