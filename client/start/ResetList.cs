namespace KITRA.SceneRoot;

using KITRA.Adv.Data;
using KITRA.App;
using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.Notice;
using KITRA.SceneHome;
using KITRA.SceneHome.App;
using KITRA.SceneHome.UI;
using KITRA.SceneHome.UI.NoticeWid;
using KITRA.SplashScreen;
using KITRA.Tutorial;
using Launcher = KITRA.Launcher.Launcher;
using LoginBonus = KITRA.SceneLoginBonus.SceneLoginBonus;
using Sounds = Sound.Manager;

/// <summary>
/// Every static store and lasting singleton that a new start empties, in order. The root scene runs it, and each test.
/// What only another player's login empties stays (<see cref="Stores"/>), and so does what is kept on the device.
/// </summary>
public static class ResetList
{
    static readonly Action[] all =
    [
        PlayerLanguage.Apply,
        () => Sounds.StopBGM(0, true),
        Sounds.StopVoice,
        NetworkManager.Reset,
        ResponseCache.Reset,
        UserManager.Clear,
        CharacterManager.Reset,
        ScenarioSaveDataManager.Clear,
        KITRA.Adv.Manager.Reset,
        SplashScreenManager.DestroySingleton,
        AppSceneManager.DestroySingleton,
        NoticeWidManager.DestroySingleton,
        PartSaveDataManager.Reset,
        SuggestionSaveDataManager.Reset,
        AdDataManager.Reset,
        () => KITRA.LoginBonus.Animation.LineRootAnimation.OnFinishedLineInOneShot = null,
        () => AssetBundles.Manager.IsEnableCrashlyticsLog = false,
        () => AssetBundles.Manager.UnloadAssetAll(false),
        CallName.Clear,
        TutorialManager.Reset,
        KITRA.ScenePrologue.ScenePrologue.Reset,
        CardDataManager.AllReset,
        ItemDataManager.Reset,
        DressupCollectionManager.Reset,
        DressupSetManager.Reset,
        JobDataManager.Reset,
        EventNoticeManager.Reset,
        JobNoticeManager.Reset,
        GachaNoticeManager.Reset,
        ServerSettingManager.Reset,
        QuestClearDataManager.Reset,
        KITRA.SceneQuest.SceneQuest.ResetOption,
        ShopDataManager.Reset,
        SaleDataManager.Reset,
        GuerillaSaleDataManager.Reset,
        GachaDataManager.Reset,
        SceneGacha.SceneGacha.Reset,
        SceneBoxGacha.SceneBoxGacha.Reset,
        SceneRevaziZivaz.SceneRevaziZivaz.Reset,
        Gacha.Modal.Manager.DestroySingleton,
        MetaDataManager.Reset,
        EventDataManager.Reset,
        MovieDataManager.Clear,
        KITRA.SceneCardStory.Data.CardStoryData.Reset,
        () => KITRA.SceneCardStory.Data.ResumeData.data = null,
        KITRA.SceneCardStory.Data.CardStoryNotice.Reset,
        LoadingManager.Reset,
        FriendStatusManager.Clear,
        TargetAccessManager.Reset,
        HomeSystem.ResetViewEvent,
        Offers.Reset,
        AppScrollRect.ResetValue,
        TeamDataManager.Clear,
        KITRA.SceneBattle.BattleSystem.Reset,
        SceneBattle.SceneBattle.ResetOption,
        LoginBonus.ResetLastLoginBonusTime,
        UserBirthdayEventDataManager.Reset,
        PopupDataManager.Reset,
        PromotionTalkManager.Reset,
        PhoneDataManager.Reset,
        ChatDataManager.Reset,
        CustomDataManager.Reset,
        WeekQuestMapDataManager.Reset,
        KITRA.SceneWeekQuest.SceneWeekQuest.ResetOption,
        AssetPathManager.Reset,
        KITRA.Shop.PurchaseInitializer.Reset,
        KITRA.Shop.ShopBuyController.Reset,
        KITRA.Shop.Modal.Manager.DestroySingleton,
        () => KITRA.SceneShop.SceneShop.IsFromEvent = false,
        KITRA.SceneContacts.EnhanceTreeCsvManager.Reset,
        () => KITRA.SceneOption.SceneOption.IsReleaseIcon = false,
        KITRA.SceneMission.SceneMission.ResetOption,
        KITRA.SceneMission.MissionApiManager.Reset,
        Relation.RelationInfoUI.Reset,
        ModalManager.RemoveAllModalObjects,
        BackButtonManager.Init,
        Hold.Reset,
        global::Common.Modal.DialogSeries.Reset,
        Launcher.DestroySingleton,
    ];

    public static void Run()
    {
        foreach (var reset in all)
            try
            {
                reset();
            }
            catch (Exception e)
            {
                Engine.Log.Error($"reset {reset.Method.DeclaringType?.Name}.{reset.Method.Name}", e);
            }
    }
}
