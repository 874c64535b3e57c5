namespace KITRA.Data;

using System.Runtime.CompilerServices;
using KITRA.Common;
using KITRA.Gacha;
using KITRA.Network.Api;
using KITRA.Network.Response;
using KITRA.SceneCardStory.Data;
using KITRA.Tutorial;
using KITRA.Util.PushNofitication;
using static KITRA.Network.Response.ResponseBase;
using FriendStatus = KITRA.Network.Response.FriendStatus;
using Gacha = KITRA.Network.Response.Gacha;
using Hub = KITRA.Util.Ad.Event.Manager;
using Tutorial = KITRA.Network.Response.Tutorial;

/// <summary>
/// What keeps each record of an answer, in the order in which they are stored: a store that looks into another one stands
/// below it. A record that is not named here is read by the caller alone.
/// </summary>
static class Stores
{
    static int lastPlayer;

    [ModuleInitializer]
    internal static void Name()
    {
        NameHeader();
        NameAccount();
        NameThings();
        NameQuests();
        NameShops();
        NameNotices();
        NameTables();
    }

    static void NameHeader()
    {
        StoreIn<ApiResponseBase.Player>(UserManager.Set);
        StoreIn<ApiResponseBase.ServerTime>(time =>
        {
            APRecoveryManager.SetServerTimeParameter(time);
            PushNotificationManager.SetServetTime(time);
        });
        StoreIn<ApiResponseBase.LocalPush>(PushNotificationManager.Reserve);
        StoreIn<ApiResponseBase.CallCollection>(CallCollectionManager.Set);
        StoreIn<ApiResponseBase.Talks>(talks => ChatDataManager.ServerVersion = talks.version);
    }

    static void NameAccount()
    {
        StoreIn<Url>(ServerConfig.Set);
        StoreIn<Cdn>(content => ServerConfig.SetVersion(content.cdn_version));
        StoreIn<AssetPath>(AssetPathManager.Set);
        StoreIn<ServerSetting>(ServerSettingManager.Set);
        StoreIn<Login>(ForgetLastPlayer);
        StoreIn<UserConfig>(TakeSettings);
        StoreIn<Tutorial>(TutorialManager.Set);
        StoreIn<LocalNotification>(notifications =>
        {
            // After a change of language they take the place of those that came with the login.
            if (notifications.list != null)
                ResponseCache.UserLogin?.local_notification = notifications;
        });
        StoreIn<User>(users =>
        {
            UserManager.Set(users);
            // A subscription that went on was paid without a purchase here.
            foreach (var row in users.list ?? [])
                if (row is { is_renew: > 0 })
                    Hub.AfterPurchase(row.renew_yen_price, null);
        });
        StoreIn<FriendStatus>(FriendStatusManager.Set);
    }

    /// <summary>What <see cref="ForgetLastPlayer"/> empties goes with the next login, though the player's number be the same: a transfer has brought another account.</summary>
    public static void ExpectAnotherPlayer() => lastPlayer = 0;

    /// <summary>Calls, boxes, messages and what the post box holds stay through a new start, but not when another player comes.</summary>
    static void ForgetLastPlayer(Login login)
    {
        if (login.id == lastPlayer)
            return;
        lastPlayer = login.id;
        CallCollectionManager.Reset();
        BoxGachaDataManager.Clear();
        PushNotificationManager.Reserve(new());
        EventIconManager.Set(null);
        InfoDataManager.Set(null);
        PresentDataManager.Clear();
        ToastDataManager.SetToast(null);
        ToastDataManager.SetToastSchedule(null);
    }

    /// <summary>Takes language and news switch over into the local save.</summary>
    static void TakeSettings(UserConfig config)
    {
        var user = SaveData.Instance.userData;
        var before = (user.IsNotificationNews, user.LanguageId);
        foreach (var entry in config.list ?? [])
        {
            if (entry.id == (int)ConfigTypeId.PushFlag)
                user.IsNotificationNews = entry.value != 0;
            // A language that does not exist would leave every text empty.
            if (entry.id == (int)ConfigTypeId.Language && Enum.IsDefined((LanguageId)entry.value))
                user.LanguageId = (LanguageId)entry.value;
        }
        if (before != (user.IsNotificationNews, user.LanguageId))
            SaveData.Instance.Save();
    }

    static void NameThings()
    {
        StoreIn<Item>(items =>
        {
            ItemDataManager.Set(items);
            CardStoryNotice.NoticeByItem();
        });
        StoreIn<CharaCard>(cards =>
        {
            CardDataManager.SetCard(cards);
            CardStoryData.UpdateCardIsGet();
            CardStoryNotice.Notice1stStory();
        });
        StoreIn<MemoryCard>(cards =>
        {
            CardDataManager.SetMemory(cards);
            CardStoryData.UpdateCardIsGet();
            CardStoryNotice.Notice1stStory();
        });
        // Whether scraps still make a card hangs on the cards that the player has.
        StoreIn<Fragment>(CardDataManager.SetFragment);
        StoreIn<Character>(bonds =>
        {
            CharacterManager.Set(bonds);
            CardStoryNotice.Notice1stStory();
        });
        StoreIn<Collection>(DressupCollectionManager.SetData);
        StoreIn<CollectionSet>(DressupSetManager.SetData);
        // Without the new bonds and keys, stories that were open all along would be announced as new.
        StoreIn<CardStory>(CardStoryData.Init);
        StoreIn<Movie>(MovieDataManager.Set);
        StoreIn<ScenarioSave>(ScenarioSaveDataManager.Set);
        StoreIn<SuggestionSave>(SuggestionSaveDataManager.Set);
        StoreIn<StartSuggestion>(next => SuggestionSaveDataManager.StartSuggestionID = next.id);
        StoreIn<Job>(JobDataManager.Set);
        StoreIn<JobResult>(JobDataManager.SetResult);
    }

    static void NameQuests()
    {
        StoreIn<Quest>(quests =>
        {
            QuestClearDataManager.Set(quests);
            quests.SetAllQuestMaxNum();
        });
        StoreIn<PartSave>(save =>
        {
            PartSaveDataManager.Set(save);
            save.CalcLastPlayInfo();
        });
        StoreIn<PartResult>(result => QuestClearDataManager.SetTries(result.part));
        // Only counts on: where the answer tells the event too, that has the last word.
        StoreIn<BattleResult>(EventDataManager.AddHuntPoint);
        StoreIn<Team>(TeamDataManager.SetTeam);
        StoreIn<Ad>(AdDataManager.Set);
        StoreIn<WeekQuestMap>(WeekQuestMapDataManager.Set);
    }

    static void NameShops()
    {
        StoreIn<Shop>(ShopDataManager.Set);
        StoreIn<Sale>(SaleDataManager.Set);
        StoreIn<GuerillaSale>(GuerillaSaleDataManager.Set);
        StoreIn<Gacha>(gachas =>
        {
            GachaDataManager.Set(gachas);
            FreeGachaNoticeManager.Set(gachas);
        });
    }

    static void NameNotices()
    {
        StoreIn<ReleaseEvent>(events =>
        {
            EventDataManager.Set(events);
            foreach (var row in events.list ?? [])
                BoxGachaDataManager.Set(row.id, row.box_gacha);
        });
        StoreIn<EventIcon>(EventIconManager.Set);
        StoreIn<EventBirthDay>(UserBirthdayEventDataManager.Set);
        StoreIn<Info>(InfoDataManager.Set);
        StoreIn<Present>(PresentDataManager.Set);
        StoreIn<Popup>(PopupDataManager.Set);
        StoreIn<PromotionTalk>(PromotionTalkManager.Set);
        StoreIn<Toast>(ToastDataManager.SetToast);
        StoreIn<ToastSchedule>(ToastDataManager.SetToastSchedule);
        StoreIn<Chat>(ChatDataManager.Set);
        StoreIn<Phone>(PhoneDataManager.Set);
    }

    static void NameTables()
    {
        StoreIn<MasterBattleStage>(BattleStageDataManager.Set);
        StoreIn<MasterSuggestion>(MasterSuggestionDataManager.Set);
        StoreIn<MasterQuest>(quests =>
        {
            MasterQuestDataManager.Set(quests);
            quests.Derive();
        });
    }
}
