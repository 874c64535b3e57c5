namespace KITRA.SceneQuest.SupportItemInfo;

/// <summary>The glow sticks chosen for the team that battle preparation shows; slot n is at index n - 1.</summary>
public static class SupportItemInfo
{
    /// <summary>The character whose stick is being chosen.</summary>
    public static int SelectCharaID { get; set; }

    public static Texture?[] SupportItemIcon { get; } = new Texture?[TeamDataManager.TeamData.Slots];

    /// <summary>0 for no stick.</summary>
    public static int[] SupportItemIDList { get; } = new int[TeamDataManager.TeamData.Slots];

    /// <summary>The entry of the open dialog that the tutorial points at.</summary>
    public static Node? SupportItemRect { get; set; }

    public static void InitAllInfo()
    {
        SelectCharaID = 0;
        Array.Clear(SupportItemIcon);
        Array.Clear(SupportItemIDList);
    }
}
