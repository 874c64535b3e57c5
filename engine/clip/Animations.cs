namespace Engine;

/// <summary>Advances tweens, clips, state machines and particles, in this order; the last writer wins.</summary>
static class Animations
{
    public static void Update()
    {
        Adapting.Update();
        Veils.Update();
    }

    public static void Reset()
    {
        Templates.Reset();
    }
}
