namespace KITRA.SceneQuest;

using static KITRA.SceneQuest.SceneQuest;
using LastMap = KITRA.SceneQuest.MapInfo.MapInfo;
using MapType = KITRA.Network.Response.MasterQuest.MapType;

/// <summary>Decides which map a new load of the quest scene shows. Music, event watch and map builder all ask here.</summary>
public static class MapChoice
{
    /// <summary>The map that was asked for, or else the one that was seen or played last.</summary>
    public static MapId Wanted()
    {
        var boot = Option.questBootInfo;
        var asked = Valid(boot.bootQuestCode, boot.bootChapterNum, boot.bootModeType);
        if (boot.isBootInfo && (asked.IsOpen || !asked.IsMain))
            return asked;
        // The way to a chapter that is still closed leads over the one that the player is at.
        if (boot.isBootInfo || Option.isFromHomeOrLauncher)
            return NewlyOpened()
                ?? Valid(MainQuest, QuestClearDataManager.LastPlayChapterNum_Main, QuestClearDataManager.LastPlayModeType_Main);
        // Known before the first map is shown if the player has gone on with an interrupted part.
        if (LastMap.LastPlayQuestCode is { } lastQuest)
            return Valid(lastQuest, LastMap.LastPlayChapterNum, (int)LastMap.LastPlayMapType);
        return PartSaveDataManager.Get() is { } save
            ? Valid(save.lastPlayQuestCode, save.lastPlayChapterNum, save.lastPlayModeType)
            : MapId.First;
    }

    /// <summary>The chapter that has opened and of which no scene was played: the story goes on there. Null if there is none.</summary>
    public static MapId? NewlyOpened()
    {
        if (WithNextScene() is not { } map)
            return null;
        var firstPart = MasterQuestDataManager.GetFirstPartID(MainQuest, map.Chapter, map.Mode);
        return QuestClearDataManager.GetPartClearInfo(firstPart) is { is_clear: not 1 } ? map : null;
    }

    /// <summary>The chapter after the last finished one, if it is open: the story goes on there.</summary>
    public static MapId? WithNextScene()
    {
        var map = MapId.First with { Chapter = QuestClearDataManager.GetIsOpenChapterPartClearNum(MainQuest) + 1 };
        return map.Exists && map.IsOpen ? map : null;
    }

    /// <summary>The secret map after the last finished one, if it is open.</summary>
    public static MapId? WithNextSecretScene()
    {
        var map = MapId.First.Secret;
        while (map.IsCleared)
            map = map.Next;
        return map.Exists && map.IsOpen ? map : null;
    }

    /// <summary>The next scene is in another chapter than this one of the main story.</summary>
    public static bool GoesOnElsewhere(MapId map) => map.IsMain && WithNextScene() is { } next && next.Chapter != map.Chapter;

    /// <summary>The wanted map, or the first one of the game when its event is unknown or over.</summary>
    public static MapId Shown() => Wanted() is var map && IsAvailable(map.QuestCode) ? map : MapId.First;

    public static bool IsAvailable(string questCode) =>
        questCode == MainQuest
        || EventDataManager.GetByQuestCode(questCode) is { Data: not null, EventStatus: not (int)EventStatus.Close };

    static MapId Valid(string? questCode, int chapter, int mode)
    {
        if (questCode is null or "" or NoQuest)
            return MapId.First;
        if (chapter < 1)
            return MapId.First with { QuestCode = questCode };
        return new(questCode, chapter, mode >= (int)MapType.SECRET ? MapType.SECRET : MapType.NORMAL);
    }
}
