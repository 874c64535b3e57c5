namespace KITRA.SceneHome.UI.NoticeWid;

using KITRA.App;
using KITRA.Network.Response;
using KITRA.SceneCardStory.Data;
using KITRA.SceneHome.UI.MenuIcon;
using KITRA.SceneMission;
using KITRA.SceneQuest;
using KITRA.SceneQuest.Coma;
using KITRA.SceneWeekQuest;
using VemraUtil.Scene;
using Splash = KITRA.SplashScreen.SplashScreenManager.TextureType;

/// <summary>One notice: what it says, when it is due, and which app a tap opens.</summary>
public sealed class ToastInfo
{
    static int count;

    /// <summary>In the order in which they were raised.</summary>
    readonly int place = count++;

    public string title = "";

    /// <summary>What an announcement says; the game's own notices have a key and a number instead.</summary>
    public string announcement = "";
    public string key = "";
    public int number;
    public AppIconCreator.TexType tex_type = AppIconCreator.TexType.INVALID;
    public HomeIcon app_type;
    public Splash splash_type;

    /// <summary>Max: nothing opens.</summary>
    public SceneId scene_id = SceneId.Max;
    public ToastType toast_type;

    /// <summary>0 unless the notice is an announcement of the server.</summary>
    public int toast_id;
    public DateTime noticeTime,
        deleteTime;

    /// <summary>Announcements of one group share a bar; 0 for none.</summary>
    public int groupNo;

    /// <summary>How long it has been in view.</summary>
    public double SecondsSeen;

    /// <summary>The server is told when its bar is added.</summary>
    public bool callRegistApi;

    /// <summary>What it is about, and the app opens on: an event, chat, call, gacha, product, mission, movie or card.</summary>
    public int optionId;
    public AccessType targetType;

    public bool IsCms => toast_type == ToastType.Cms;

    /// <summary>Sorts the oldest first.</summary>
    public (long Second, int Place) Turn => (SecondOf(noticeTime), place);

    public bool IsDue => SecondOf(noticeTime) <= SecondOf(GameTimer.Now);

    /// <summary>The player has read or opened what it tells of.</summary>
    public bool IsDone =>
        toast_type switch
        {
            ToastType.FreeGacha or ToastType.CountGacha => GachaDataManager.gachaes.Count > 0
                && GachaDataManager.Get(optionId, true) is not { IsFree: true },
            ToastType.Chat => (ChatDataManager.Chat?.timeline_list ?? [])
                .SelectMany(room => room.chat ?? [])
                .Any(chat => chat.id == optionId && (chat.is_clear != 0 || chat.is_skip != 0)),
            ToastType.Phone => (PhoneDataManager.Phone?.history_list ?? []).Any(call =>
                call.id == optionId && call.is_clear != 0
            ),
            ToastType.CardFragment => CardDataManager.GainFragment == null,
            ToastType.NewCardStory => CardStoryData.GetCardData(optionId) is { } card
                && !card.IsAffordable(card.NextStory, CardStoryData.Keys),
            ToastType.Collection => DressupCollectionManager.GetNewViewCollections() == 0,
            ToastType.RevivalEvent => ResponseCache.EventGetRevivalList != null
                && EventMenuUI.GetBadgeCount(EventIconManager.RevaziZivazEventId) == 0,
            ToastType.Chapter => MapChoice.NewlyOpened() == null,
            ToastType.Job => JobDataManager.JobDatas.Count > 0 && JobDataManager.GetFinishedJobs().Count == 0,
            // An older list does not know the reward yet.
            ToastType.Mission => ResponseCache.InfoGetMissionList?.server_time.BaseTime > noticeTime
                && !MissionApiManager.HasClaimableMission(),
            _ => false,
        };

    /// <summary>A new chapter is told at home or on a map of the story: on an event's map it would seem to be the event's.</summary>
    public bool FitsScreen =>
        toast_type != ToastType.Chapter
        || SceneManager.CurrentSceneId == SceneId.SceneHome
        || SceneManager.CurrentSceneId == SceneId.SceneQuest && ComaDataManager.Map.IsMain;

    /// <summary>Made when it is shown: the player may have changed the language since.</summary>
    public string message =>
        toast_type switch
        {
            ToastType.Cms => announcement,
            ToastType.Chat when ResponseCache.MetaGetData?.GetChat(optionId) is { FirstWriter: { } writer } chat =>
                LocalizeManager.Format("NOTICE_CHAT_FROM", writer, chat.GetDefaultMessage(false, false)),
            ToastType.EventLast when BoxGachaDataManager.Get(optionId)?.GetPayableCount() is > 0 and var letters =>
                LocalizeManager.FormatPlural("NOTICE_EVENT_LETTERS_LEFT", letters),
            ToastType.Phone when Caller is { } caller => LocalizeManager.Format("NOTICE_PHONE_MISSED_CALLER", caller),
            ToastType.CardFragment when CardDataManager.GainFragment is { SkillLevel: > 0 } => LocalizeManager.Get(
                "NOTICE_CONTACTS_RAISE_SKILL"
            ),
            ToastType.CountGacha => LocalizeManager.FormatPlural(key, FreeLettersLeft ?? number),
            _ => key == "" ? "" : LocalizeManager.Get(key),
        };

    string? Caller =>
        ResponseCache.MetaGetData?.GetPhoneByCollectionId(optionId) is { } call
            ? ResponseCache.GetMasterCharacterFromId(call.character_id)?.title
            : null;

    /// <summary>Null while the board is not known.</summary>
    int? FreeLettersLeft => GachaDataManager.Get(optionId, true)?.Data?.mode.Sum(mode => mode.FreeLettersLeft);

    /// <summary>Null for announcements, which need their schedule.</summary>
    public static ToastInfo? CreateInGameNoticeInfo(
        ToastType toast_type,
        DateTime startTime,
        DateTime deleteTime,
        bool isRegistToast,
        int optionId,
        int max_count
    )
    {
        if (toast_type == ToastType.Cms)
            return null;
        var info = new ToastInfo
        {
            toast_type = toast_type,
            noticeTime = startTime,
            deleteTime = deleteTime,
            callRegistApi = isRegistToast,
            optionId = optionId,
        };
        (var key, var app) = toast_type switch
        {
            ToastType.Chapter => ("NOTICE_QUEST_NEW_CHAPTER", HomeIcon.Quest),
            ToastType.Card or ToastType.CardFragment => ("NOTICE_CONTACTS_CREATE_CARD", HomeIcon.Card),
            ToastType.NewCardStory => ("NOTICE_CARDSTORY_NEW_LIBERATION_CARDSTORY", HomeIcon.Cardstory),
            ToastType.AddCardStory => ("NOTICE_CARDSTORY_NEW_CARDSTORY", HomeIcon.Cardstory),
            ToastType.Chat => ("NOTICE_CHAT_NEW_CHATSTORY", HomeIcon.Chat),
            ToastType.Phone => ("NOTICE_PHONE_UNREAD_PHONESTORY", HomeIcon.Phone),
            ToastType.FreeGacha => ("NOTICE_GACHA_REVIVED_FREEGACHA", HomeIcon.Gacha),
            ToastType.EventLast => ("NOTICE_EVENT_CLOSEEND", HomeIcon.Event),
            ToastType.Job => ("NOTICE_JOBS_END_PARTTIME", HomeIcon.Jobs),
            ToastType.JobColumns => ("NOTICE_JOBS_UNLOCKED_COLUMN", HomeIcon.Jobs),
            ToastType.Collection => ("NOTICE_ZEVEVIDA_GET_ITEM", HomeIcon.Zevevida),
            ToastType.Mission => ("NOTICE_TODO_COMPLETE_MISSION", HomeIcon.Todo),
            ToastType.RevivalEvent => ("NOTICE_ADD_RECIVAL_EVENT", HomeIcon.Revazizivaz),
            ToastType.CountGacha => ("NOTICE_GACHA_START_COUNTGACHA", HomeIcon.Gacha),
            ToastType.Zuderirir => ("NOTICE_ADD_ZUDERIRIR", HomeIcon.Zuderirir),
            ToastType.WeekQuest => ("NOTICE_ADD_WEEKQUEST", HomeIcon.Weekquest),
            _ => (null, default),
        };
        if (key == null)
            return info;
        info.SetApp(app);
        info.key = key;
        info.number = max_count * LettersADraw(optionId);
        if (toast_type == ToastType.WeekQuest)
            SceneWeekQuest.IsNeedApi = true;
        return info;
    }

    /// <summary>
    /// The server tells its time in whole seconds, from which each answer makes the game count anew: within one second it is not
    /// the time that says which came first.
    /// </summary>
    static long SecondOf(DateTime time) => time.Ticks / TimeSpan.TicksPerSecond;

    static int LettersADraw(int gachaId) =>
        ResponseCache.GetMasterGacha(gachaId) is { } board
        && board.mode.Any(mode => mode is { is_free: 1, max_count: > 1, mode_type: (int)GachaModeType.Single })
            ? 1
            : 10;

    /// <summary>Null for a target that no notice can lead to.</summary>
    public static ToastInfo? CreateInCmsNoticeInfo(ToastSchedule.List schedule, bool isRegistToast)
    {
        var target = (AccessType)schedule.target_type;
        HomeIcon? app = target switch
        {
            AccessType.Gacha => HomeIcon.Gacha,
            AccessType.Part => HomeIcon.Quest,
            AccessType.ShopLineup => HomeIcon.Shop,
            AccessType.Event or AccessType.EventGroup => HomeIcon.Event,
            AccessType.Mission => HomeIcon.Todo,
            AccessType.WeekQuest => HomeIcon.Weekquest,
            _ => null,
        };
        if (app == null)
            return null;
        var info = new ToastInfo
        {
            title = schedule.title,
            announcement = schedule.message,
            toast_id = schedule.id,
            toast_type = ToastType.Cms,
            optionId = schedule.target_id,
            targetType = target,
            noticeTime = schedule.NoticeTime,
            deleteTime = schedule.LimitTime,
            groupNo = schedule.grouping_no,
            callRegistApi = isRegistToast,
        };
        info.SetApp(app.Value);
        if (target == AccessType.EventGroup)
            info.scene_id = SceneId.SceneHome;
        if (target is AccessType.EventGroup or AccessType.WeekQuest)
            info.splash_type = Splash.NONE;
        return info;
    }

    void SetApp(HomeIcon app)
    {
        app_type = app;
        tex_type = AppIconCreator.HomeIconToTexType(app);
        (scene_id, splash_type) = app switch
        {
            HomeIcon.Quest => (SceneId.SceneQuest, Splash.QUEST),
            HomeIcon.Card => (SceneId.SceneContacts, Splash.CARD),
            HomeIcon.Cardstory => (SceneId.SceneCardStory, Splash.CARD_STORY),
            HomeIcon.Chat => (SceneId.SceneChat, Splash.NONE),
            HomeIcon.Phone => (SceneId.ScenePhone, Splash.NONE),
            HomeIcon.Gacha => (SceneId.SceneGacha, Splash.GACHA),
            HomeIcon.Event => (SceneId.SceneQuest, Splash.EVENT),
            HomeIcon.Jobs => (SceneId.SceneJOBS, Splash.JOBS),
            HomeIcon.Zevevida => (SceneId.SceneZevevida, Splash.NONE),
            HomeIcon.Todo => (SceneId.SceneMission, Splash.MISSION),
            HomeIcon.Revazizivaz => (SceneId.SceneRevaziZivaz, Splash.REVAZIZIVAZ),
            HomeIcon.Zuderirir => (SceneId.SceneZuderIrir, Splash.ZUDERIRIR),
            HomeIcon.Weekquest => (SceneId.SceneDailyQuest, Splash.WEEKQUEST),
            HomeIcon.Shop => (SceneId.SceneShop, Splash.SHOP),
            _ => (SceneId.Max, Splash.NONE),
        };
    }
}
