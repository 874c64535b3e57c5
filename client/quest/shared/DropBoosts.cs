namespace KITRA.SceneQuest.UI;

using KITRA.App;
using KITRA.SceneQuest.Coma;
using Campaign = KITRA.Network.Response.Quest.List.Chapter.Mode.Campaign;

/// <summary>Which campaigns and event boosts raise the rewards of the map that is shown.</summary>
static class DropBoosts
{
    /// <summary>Boost marks would only confuse a player who is still in the tutorial.</summary>
    public static bool AreShown =>
        QuestClearDataManager.GetPartClearInfo(MasterQuestDataManager.GetPartID_Tutorial23_20()) is { is_clear: 1 };

    public static Campaign? Running(CampaignType type) =>
        QuestClearDataManager.GetCampaignInfo(
            ComaDataManager.QuestCode,
            ComaDataManager.ChapterNum,
            (int)ComaDataManager.MapTypeInfo,
            (int)type
        )
            is { IsCampaign: true } campaign
            ? campaign
            : null;

    public static bool IsMarked(CampaignType type) => AreShown && Running(type) != null;

    public static bool IsHuntTimeBoost(EventDataManager.EventData? eventData) =>
        IsOpen(eventData)
        && eventData!.HantLimitedTimeRate > 1
        && eventData.Data!.hunt.boost.Start <= GameTimer.Now
        && GameTimer.Now < eventData.Data.hunt.boost.End;

    public static bool IsHuntCardBoost(EventDataManager.EventData? eventData) =>
        IsOpen(eventData) && eventData!.HantSpecialRate > 1;

    public static bool IsHantBoost(EventDataManager.EventData? eventData) =>
        AreShown && (IsHuntTimeBoost(eventData) || IsHuntCardBoost(eventData));

    static bool IsOpen(EventDataManager.EventData? eventData) =>
        eventData?.Data != null && eventData.EventStatus != (int)EventStatus.Close;
}
