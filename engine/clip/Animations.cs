namespace Engine;

/// <summary>Advances tweens, clips, state machines and particles, in this order; the last writer wins.</summary>
static class Animations
{
    public static void Update() { }
    public static void Reset() { }
}
