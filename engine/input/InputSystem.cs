namespace Engine;

/// <summary>Turns what the devices did into pointer events, once a frame.</summary>
public static class InputSystem
{
    internal static void Update() { }
    internal static void Reset() { }
}
