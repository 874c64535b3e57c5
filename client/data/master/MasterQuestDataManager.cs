namespace KITRA.Data;

using KITRA.Network.Response;

/// <summary>Finds chapters, maps and parts by code and id.</summary>
public static partial class MasterQuestDataManager
{
    static MasterQuest table = new();

    public static void Set(MasterQuest? quest)
    {
        if (quest?.list != null)
            table = quest;
    }

    static MasterQuest.List? Find(string questCode) => table.list?.FirstOrDefault(x => x.quest_code == questCode);

    static MasterQuest.List.Chapter? Find(string questCode, int chapterNo) => Find(questCode)?.Get(chapterNo);

    static MasterQuest.List.Chapter.Mode? Find(string questCode, int chapterNo, int mode_type) =>
        Find(questCode, chapterNo)?.Get(mode_type);

    public static int GetQuestID(string questCode) => Find(questCode)?.quest_id ?? 0;

    public static int GetEventID(string questCode) => Find(questCode)?.event_id ?? 0;

    public static string GetQuestCode(int questID) => table.Get(questID)?.quest_code ?? "";

    public static string GetPartCode(int partID) => table.partCodes.GetValueOrDefault(partID, "");

    /// <summary>The stories of a part; null for an unknown quest.</summary>
    public static MasterQuest.List.Chapter.Mode.Part.Scenario[]? GetPartScenario(int partID) =>
        Find(PartCode.Quest(GetPartCode(partID))) is { } quest
            ? quest.partScenarios.GetValueOrDefault(partID) ?? [new(), new()]
            : null;

    public static string? GetPartName(int partID) => table.IsNullOrEmpty() ? null : GetMode(partID)?.Get(partID)?.part_name ?? "";

    // These three know only what the player's progress knows.
    public static MasterQuest.List.Chapter? GetChapter(string questCode, int chapterNo) =>
        QuestClearDataManager.isExistChapterData(questCode, chapterNo) ? Find(questCode, chapterNo) : null;

    public static MasterQuest.List.Chapter.Mode? GetMode(string questCode, int chapterNo, int mode_type) =>
        QuestClearDataManager.isExistModeData(questCode, chapterNo, mode_type) ? Find(questCode, chapterNo, mode_type) : null;

    public static MasterQuest.List.Chapter.Mode? GetMode(int partID) =>
        GetPartCode(partID) is var code ? GetMode(PartCode.Quest(code), PartCode.Chapter(code), PartCode.Mode(code)) : null;

    public static int GetCanGetStar(string questCode, int chapterNo, int mode_type) =>
        GetMode(questCode, chapterNo, mode_type)?.canGetStar ?? 0;

    public static bool IsClearRequirement_OpenChapter(string questCode, int chapterNo, User.List? user) =>
        GetChapter(questCode, chapterNo) is { } chapter && (user ?? UserManager.GetCurrentUser())?.level >= chapter.need_level;

    public static int GetChapterOpenNeedLevel(string questCode, int chapterNo) => Find(questCode, chapterNo)?.need_level ?? -1;

    public static int GetFirstPartID(string questCode, int chapterNo, int mode_type) =>
        Find(questCode, chapterNo, mode_type)?.part.FirstOrDefault()?.id ?? -1;

    public static int[]? GetLastPartIDs(string questCode, int chapterNo, int mode_type) =>
        Find(questCode, chapterNo, mode_type)?.lastPartIDs;

    public static bool IsLastPartID(string questCode, int chapterNo, int mode_type, int partID) =>
        GetLastPartIDs(questCode, chapterNo, mode_type)?.Contains(partID) ?? false;
}
