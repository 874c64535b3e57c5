namespace KITRA.SceneQuest;

using KITRA.Network.Response;
using MapType = KITRA.Network.Response.MasterQuest.MapType;

/// <summary>Names one map: the quest, its chapter, and the main or the secret side of it.</summary>
public readonly record struct MapId(string QuestCode, int Chapter, MapType Type)
{
    /// <summary>The first map of the game, shown when no other can be.</summary>
    public static readonly MapId First = new(SceneQuest.MainQuest, 1, MapType.NORMAL);

    public static MapId OfCode(string code) => new(PartCode.Quest(code), PartCode.Chapter(code), (MapType)PartCode.Mode(code));

    public static MapId OfPart(int partID) => OfCode(MasterQuestDataManager.GetPartCode(partID));

    /// <summary>The type as the tables number it.</summary>
    public int Mode => (int)Type;
    public bool IsMain => QuestCode == SceneQuest.MainQuest;
    public MapId Normal => this with { Type = MapType.NORMAL };
    public MapId Secret => this with { Type = MapType.SECRET };
    public MapId Previous => this with { Chapter = Chapter - 1 };
    public MapId Next => this with { Chapter = Chapter + 1 };

    /// <summary>Whether the server has listed it for this player.</summary>
    public bool Exists => QuestClearDataManager.isExistModeData(QuestCode, Chapter, Mode);
    public bool IsCleared => QuestClearDataManager.GetIsClearMode(QuestCode, Chapter, Mode);

    /// <summary>The stars that the player has won on it.</summary>
    public int Stars => QuestClearDataManager.GetAllGetStar(QuestCode, Chapter, Mode);
    public MasterQuest.List.Chapter? MasterChapter => MasterQuestDataManager.GetChapter(QuestCode, Chapter);
    public MasterQuest.List.Chapter.Mode? MasterMode => MasterQuestDataManager.GetMode(QuestCode, Chapter, Mode);

    /// <summary>Its scenery's name among the downloads, such as "001005_01".</summary>
    public string AssetName => $"{QuestCode}{Chapter:000}_{Mode:00}";

    /// <summary>Chapters open one after the other and by level; a secret map follows its main map and the secret map before it.</summary>
    public bool IsOpen
    {
        get
        {
            if (IsMain && Type == MapType.SECRET)
                return Normal.IsCleared && (Chapter == 1 || Previous.IsCleared);
            return Chapter == 1
                || (Previous.Normal.IsCleared && MasterQuestDataManager.IsClearRequirement_OpenChapter(QuestCode, Chapter, null));
        }
    }

    // The generated one would print Previous and Next, and theirs, without end.
    public override string ToString() => AssetName;

    /// <summary>Whether clearing this part clears the map.</summary>
    public bool EndsWith(int partID) => MasterQuestDataManager.IsLastPartID(QuestCode, Chapter, Mode, partID);
}
