namespace KITRA.SceneRoot;

using KITRA.Data;
using KITRA.Network.Response;
using KITRA.Notice;
using KITRA.SceneLoginBonus;

public static partial class ResetList
{
    /// <summary>Quests, events and all that is on offer. News, presents, event icons and box gachas stay until the next answer.</summary>
    static Action[] Offers =>
    [
        EventNoticeManager.Reset,
        GachaNoticeManager.Reset,
        QuestClearDataManager.Reset,
        ScenarioSaveDataManager.Clear,
        ShopDataManager.Reset,
        SaleDataManager.Reset,
        GuerillaSaleDataManager.Reset,
        GachaDataManager.Reset,
        EventDataManager.Reset,
        FriendStatus.Clear,
        TargetAccessManager.Reset,
        SceneLoginBonus.ResetLastLoginBonusTime,
        UserBirthdayEventDataManager.Reset,
        PopupDataManager.Reset,
        PromotionTalkManager.Reset,
        WeekQuestMapDataManager.Reset,
    ];
}
