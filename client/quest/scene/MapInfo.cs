namespace KITRA.SceneQuest.MapInfo;

using MapType = KITRA.Network.Response.MasterQuest.MapType;

/// <summary>The map that was shown last, kept until the game is closed.</summary>
public static class MapInfo
{
    public static MapType LastPlayMapType { get; set; }
    public static int LastPlayChapterNum { get; set; }
    public static string? LastPlayQuestCode { get; set; }

    /// <summary>The main map on which the corner was turned last, and the secret map that came up.</summary>
    public static (MapId Main, MapId Secret) Turned { get; set; }

    /// <summary>A scene that ended before it had chosen its map changes nothing.</summary>
    public static void SaveLastPlayMapInfo(MapId map)
    {
        if (map.Chapter > 0 && map.Mode > 0)
            SaveLastPlayMapInfo(map.QuestCode, map.Chapter, map.Type);
    }

    public static void SaveLastPlayMapInfo(string? questCode, int chapterNum, MapType mapType)
    {
        LastPlayQuestCode = questCode;
        LastPlayChapterNum = chapterNum;
        LastPlayMapType = mapType;
    }

    public static void Reset()
    {
        SaveLastPlayMapInfo(null, 0, 0);
        Turned = default;
    }
}
