namespace KITRA.App;

using Engine;

/// <summary>How fine the game is drawn, by the player's performance setting.</summary>
public static class DisplayResolution
{
    public static float CurrentMagnitude { get; set; } = 1;

    public static void ApplyResolution(float mag)
    {
        CurrentMagnitude = mag;
        Screen.RenderScale = mag;
    }
}
