namespace KITRA.SceneQuest.Coma;

using KITRA.App;
using KITRA.SceneQuest.UI;
using Analytics = KITRA.Util.Ad.Event.Manager;
using MapType = KITRA.Network.Response.MasterQuest.MapType;
using PartType = KITRA.Network.Response.MasterQuest.PartType;

/// <summary>The sign at either end of the rope, which leads to the neighbouring chapter or says why it cannot.</summary>
public sealed class ChapterChangeComa : BaseComa
{
    protected override void OnButton()
    {
        var map = ComaDataManager.Map;
        if (comaType == PartType.CHAPTER_BACK)
            QuestSystem.RequestTravel(map.Previous);
        else if (map.Next.MasterChapter == null)
            SayMoreIsComing(map);
        else if (map.Next.IsOpen)
            QuestSystem.RequestTravel(map.Next);
        else if (map.Type == MapType.SECRET)
            Say("QUEST_NEXT_OPEN_REQUIRE_MODAL_CHAPTER_TEXT_SECRET", map.Next.Chapter);
        else
            SayLevelIsNeeded(map);
    }

    static void SayMoreIsComing(MapId map)
    {
        if (
            MasterQuestDataManager.GetEventID(map.QuestCode) == 0
            && ServerSettingManager.GetDateTime(ServerSettingType.StoreModalRelease, out var date)
            && GameTimer.Now >= date
        )
            NextOpenRequireModalSetting.StartCoroutineByInstance(NextOpenRequireModalSetting.CreateQuestNextOpenModal());
        else
            Say("QUEST_NEXT_OPEN_REQUIRE_MODAL_CHAPTER_UNDELIVERED");
    }

    static void SayLevelIsNeeded(MapId map)
    {
        var needLevel = MasterQuestDataManager.GetChapterOpenNeedLevel(map.QuestCode, map.Next.Chapter);
        Say("QUEST_NEXT_OPEN_REQUIRE_MODAL_CHAPTER_TEXT_NORMAL", needLevel, UserManager.GetCurrentUser()?.level ?? 0);
        if (needLevel > 0)
            return;
        QuestClearDataManager.LogIsClearMode(map.QuestCode, map.Chapter, map.Mode, needLevel);
        Analytics.CrashlyticsLogException(new InvalidDataException("needLevel <= 0"));
    }

    static void Say(string key, params object[] values) =>
        NextOpenRequireModalSetting.CreateNextOpenRequireModal(LocalizeManager.Format(key, values));
}
