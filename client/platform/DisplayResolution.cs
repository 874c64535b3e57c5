namespace KITRA.App;

/// <summary>How fine the game is drawn, by the player's performance setting.</summary>
public static class DisplayResolution
{
    public static float CurrentMagnitude { get; set; } = 1;

    static DisplayResolution() =>
        Network.NetworkManager.AddNetworkLog(
            $"currentReso w={Screen.PixelWidth} h={Screen.PixelHeight}. screen w={Screen.Width} h={Screen.Height}. dpi={Screen.PixelsPerUnit * 96:0}"
        );

    public static void ApplyResolution(float mag)
    {
        CurrentMagnitude = mag;
        Screen.RenderScale = mag;
    }
}
