namespace KITRA.Data;

using KITRA.Network.Response;

/// <summary>The player's way through all quests: what is played, cleared and won on each map.</summary>
public static partial class QuestClearDataManager
{
    const int NormalMap = (int)MapType.Normal,
        SecretMap = (int)MapType.Secret;

    static Quest? questData;
    static readonly EntryList<Quest.List> quests = new(x => x.id);

    public static int LastPlayChapterNum_Main => questData?.lastPlayChapterNum_Main ?? 0;
    public static int LastPlayModeType_Main => questData?.lastPlayModeType_Main ?? 0;

    public static void Set(Quest? quest)
    {
        if (quest?.list == null)
            return;
        quest.AllQuestCalcAllGetStar();
        quest.CalcLastPlayInfo();
        quests.PutAll(quest.list);
        questData = quest;
    }

    /// <summary>Takes over how often the part may still be played.</summary>
    public static void SetTries(Quest.List.Chapter.Mode.Part counted)
    {
        if (GetPartClearInfo(counted.id) is not { } part)
            return;
        part.play_count = counted.play_count;
        part.add_play_count = counted.add_play_count;
        part.tries_left = counted.tries_left;
        part.tries_end = counted.tries_end;
        part.tries_next_day = counted.tries_next_day;
    }

    public static void Reset()
    {
        quests.Clear();
        questData = null;
    }

    // ---- rows; null where the player has nothing yet

    static Quest.List? Find(int questId) => quests.Get(questId);

    public static Quest.List? GetQuest(string questCode) => Find(MasterQuestDataManager.GetQuestID(questCode));

    static Quest.List.Chapter.Mode? GetMode(string questCode, int chapterNo, int mode_type) =>
        GetQuest(questCode)?.GetChapterByChapterNo(chapterNo)?.Get(mode_type);

    public static Quest.List.Chapter.Mode? GetModeClearInfo(int partID, string partCode) =>
        GetMode(PartCode.Quest(partCode), PartCode.Chapter(partCode), PartCode.Mode(partCode));

    public static Quest.List.Chapter.Mode.Part? GetPartClearInfo(int partID, string partCode) =>
        GetModeClearInfo(partID, partCode)?.Get(partID);

    public static Quest.List.Chapter.Mode.Part? GetPartClearInfo(int partID) =>
        GetPartClearInfo(partID, MasterQuestDataManager.GetPartCode(partID));

    public static Quest.List.Chapter.Mode.Part? GetNowModeClearInfo(int partID) => GetPartClearInfo(partID);

    public static Quest.List.Chapter.Mode.Campaign? GetCampaignInfo(
        string questCode,
        int chapterNo,
        int mode_type,
        int campaign_type
    ) => GetMode(questCode, chapterNo, mode_type)?.campaign.FirstOrDefault(x => x.campaign_type == campaign_type);

    public static bool isExistChapterData(string questCode, int chapterNo) =>
        GetQuest(questCode)?.GetChapterByChapterNo(chapterNo) != null;

    public static bool isExistModeData(string questCode, int chapterNo, int mode_type) =>
        GetMode(questCode, chapterNo, mode_type) != null;

    // ---- numbers

    public static int GetChapterMaxNum(string questCode) => GetQuest(questCode)?.chapterMaxNum_Normal ?? 0;

    public static int GetChapterID(string questCode, int chapterNo) =>
        GetQuest(questCode)?.GetChapterByChapterNo(chapterNo)?.id ?? 0;

    public static int GetAllGetStar(string questCode, int chapterNo, int mode_type) =>
        GetMode(questCode, chapterNo, mode_type)?.allGetStar ?? 0;

    public static int GetLastPlayPartID(string questCode, int chapterNo, int mode_type) =>
        GetMode(questCode, chapterNo, mode_type)?.last_part_id ?? -1;

    // ---- what is cleared and open

    /// <summary>One cleared final part clears the map; one that the player does not have ends the search.</summary>
    public static bool GetIsClearMode(string questCode, int chapterNo, int mode_type)
    {
        if (GetMode(questCode, chapterNo, mode_type) is not { } map)
            return false;
        foreach (var id in MasterQuestDataManager.GetLastPartIDs(questCode, chapterNo, mode_type) ?? [])
        {
            if (map.Get(id) is not { } part)
                return false;
            if (part.is_clear == 1)
                return true;
        }
        return false;
    }

    /// <summary>Whether no battle is left on the map.</summary>
    public static bool GetIsAllClearMode(string questCode, int chapterNo, int mode_type) =>
        GetMode(questCode, chapterNo, mode_type) is { } map
        && !(MasterQuestDataManager.GetMode(questCode, chapterNo, mode_type)?.part ?? []).Any(x =>
            x.id > 0
            && (MasterQuest.PartType)x.part_type is MasterQuest.PartType.BATTLE_NORMAL or MasterQuest.PartType.BATTLE_BOSS
            && map.Get(x.id) is { is_clear: not 1 }
        );

    public static bool IsClearChapter1_Tutorial23_24() => GetIsClearMode(MasterQuestDataManager.MainQuest, 1, NormalMap);

    public static int GetIsOpenChapterPartClearNum(string questCode) =>
        HighestChapter(questCode, no => GetIsClearMode(questCode, no, NormalMap));

    public static int GetIsOpenChapterLevelNum(string questCode, User.List? user) =>
        HighestChapter(questCode, no => MasterQuestDataManager.IsClearRequirement_OpenChapter(questCode, no, user));

    static int HighestChapter(string questCode, Func<int, bool> fits)
    {
        for (var no = GetChapterMaxNum(questCode); no > 1; no--)
            if (fits(no))
                return no;
        return 1;
    }

    /// <summary>The chapter whose secret map can be shown; -1 for a quest that the player does not have.</summary>
    public static int GetLatestClearChapterNum_Secret(string questCode)
    {
        if (quests.Count == 0)
            return 1;
        if (GetQuest(questCode) is not { } quest)
            return -1;
        foreach (var chapter in quest.chapter.Reverse())
        {
            if (chapter.no == 1)
                return 1;
            if (
                GetIsClearMode(questCode, Math.Max(chapter.no - 1, 1), SecretMap)
                && GetIsClearMode(questCode, chapter.no, NormalMap)
            )
                return chapter.no;
        }
        return 1;
    }

    /// <summary>Whether battles without AP are to be had now on a map that is not done yet.</summary>
    public static bool IsAPZeroCampaign()
    {
        foreach (var quest in quests)
        {
            var code = MasterQuestDataManager.GetQuestCode(quest.id);
            foreach (var chapter in quest.chapter)
            foreach (var map in chapter.mode)
                if (
                    map.campaign.Any(x => x is { campaign_type: (int)CampaignType.ZeroAp, IsCampaign: true })
                    && !GetIsAllClearMode(code, chapter.no, map.mode_type)
                )
                    return true;
        }
        return false;
    }
}
