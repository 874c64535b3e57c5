namespace KITRA.SceneHome.UI.MenuIcon;

using KITRA.SceneCardStory.Data;
using KITRA.SceneMission;
using KITRA.SceneQuest;
using KITRA.SceneQuest.UI.Event;
using KITRA.Tutorial;
using VemraUtil.Scene;
using Splash = KITRA.SplashScreen.SplashScreenManager.TextureType;

/// <summary>The icon of an app that is always the same scene.</summary>
public abstract class AppMenuIcon : MenuIconBase
{
    /// <param name="refreshesItself">Its badge can change while the player idles.</param>
    protected AppMenuIcon(HomeIcon app, SceneId scene, Splash splash, bool refreshesItself = false)
    {
        AppType = app;
        loadSceneId = scene;
        splashTexType = splash;
        isAutoUpdatePlayableInfo = refreshesItself;
    }

    public override HomeIcon AppType { get; }

    protected void Mark(bool isOn) => BadgeCount = isOn ? 1 : 0;
}

/// <summary>Shop: marked while something new is on the shelves.</summary>
public sealed class ShopMenuUI() : AppMenuIcon(HomeIcon.Shop, SceneId.SceneShop, Splash.SHOP)
{
    protected override bool DrawsMark => true;

    protected override void _UpdatePlayableInfo() => Mark(ShopDataManager.IsExistNewLineup());
}

/// <summary>Chat: counts unread messages.</summary>
public sealed class ChatMenuUI() : AppMenuIcon(HomeIcon.Chat, SceneId.SceneChat, Splash.NONE)
{
    public static int UnreadCount => ChatDataManager.Chat?.timeline_list?.Sum(timeline => timeline.GetUnreadNum()) ?? 0;

    protected override void _UpdatePlayableInfo() =>
        BadgeCount = TutorialManager.IsTutorialLess(TutorialType.Prologue, TutorialStep.Adv1_2) ? 0 : UnreadCount;
}

/// <summary>Cards: counts new cards and those that fragments would make.</summary>
public sealed class CardMenuUI() : AppMenuIcon(HomeIcon.Card, SceneId.SceneContacts, Splash.CARD)
{
    protected override void _UpdatePlayableInfo() =>
        BadgeCount =
            CardDataManager.memory.Count(card => card.memoryCard.new_flag == 1)
            + CardDataManager.chara.Count(card => card.charaCard.new_flag == 1)
            + CardDataManager.fragment.Count(fragment => fragment.IsGain);
}

/// <summary>Card stories: marked while one can be opened.</summary>
public sealed class CardStroyMenuUI() : AppMenuIcon(HomeIcon.Cardstory, SceneId.SceneCardStory, Splash.CARD_STORY)
{
    protected override bool DrawsMark => true;

    protected override void _UpdatePlayableInfo() => Mark(CardStoryData.IsBadge());
}

/// <summary>Gacha: counts free draws.</summary>
public sealed class GachaMenuUI() : AppMenuIcon(HomeIcon.Gacha, SceneId.SceneGacha, Splash.GACHA, refreshesItself: true)
{
    protected override void _UpdatePlayableInfo()
    {
        int count;
        if (TutorialManager.IsTutorialLess(TutorialType.Prologue, TutorialStep.Home2))
            count = 1;
        else if (TutorialManager.IsQuestFinished)
            GachaDataManager.GetFreeGachaCount(out count);
        else
            GachaDataManager.GetQuestTutorialFreeGachaCount(out count);
        BadgeCount = count;
        // Only events give a number of letters, and their boards open when the quest tutorial is over.
        ShowOffer(TutorialManager.IsQuestFinished && GachaDataManager.HasCountedFree, "HOME_COUNTGACHA_BADGE");
    }
}

/// <summary>Jobs: counts those that are done.</summary>
public sealed class PartTimeMenuUI() : AppMenuIcon(HomeIcon.Jobs, SceneId.SceneJOBS, Splash.JOBS, refreshesItself: true)
{
    protected override void _UpdatePlayableInfo() => BadgeCount = JobDataManager.GetFinishedJobs().Count;
}

/// <summary>Post: marked while presents or news wait.</summary>
public sealed class PostMenuUI() : AppMenuIcon(HomeIcon.Mail, SceneId.ScenePost, Splash.NONE, refreshesItself: true)
{
    protected override bool DrawsMark => true;

    protected override void _UpdatePlayableInfo() =>
        BadgeCount = PresentDataManager.GetsByUnGetPresent().Count + (InfoDataManager.IsUnreadInfo ? 1 : 0);
}

/// <summary>Dress-up: marked while something in the wardrobe has not been seen.</summary>
public sealed class ZevevidaMenuUI() : AppMenuIcon(HomeIcon.Zevevida, SceneId.SceneZevevida, Splash.ZEVEVIDA)
{
    protected override bool DrawsMark => true;

    protected override void _UpdatePlayableInfo() => BadgeCount = DressupCollectionManager.GetNewViewCollections();
}

/// <summary>Phone: counts unheard calls, and what friends have sent or asked.</summary>
public sealed class PhoneMenuUI() : AppMenuIcon(HomeIcon.Phone, SceneId.ScenePhone, Splash.NONE)
{
    public static int UnheardCount => PhoneDataManager.Phone?.history_list?.Count(call => call.status == 0) ?? 0;

    protected override void _UpdatePlayableInfo()
    {
        if (PhoneDataManager.Phone == null)
            return;
        BadgeCount = UnheardCount;
        Ring(UnheardCount > 0);
        BadgeFriendCount = FriendStatusManager.BadgeNum != 0 ? FriendStatusManager.BadgeNum : FriendStatusManager.RequestCount;
    }

    void Ring(bool isRinging)
    {
        if (Parts.ring is not { } ring || isRinging && ring.IsPlaying)
            return;
        // Also where it stands still: a screen that opened in the middle of a ring leaves it crooked.
        ring.Play("Ring");
        if (isRinging)
            return;
        // Its first frame stands upright.
        ring.Sample();
        ring.Stop();
    }
}

/// <summary>Missions: counts rewards to collect.</summary>
public sealed class MissionMenuUI() : AppMenuIcon(HomeIcon.Todo, SceneId.SceneMission, Splash.NONE, refreshesItself: true)
{
    protected override void _UpdatePlayableInfo() => BadgeCount = MissionApiManager.GetMissionbadgeNum();
}

/// <summary>Videos: marked while a new one waits.</summary>
public sealed class ZuderIrirMenuUI() : AppMenuIcon(HomeIcon.Zuderirir, SceneId.SceneZuderIrir, Splash.ZUDERIRIR)
{
    protected override bool DrawsMark => true;

    protected override void _UpdatePlayableInfo() =>
        Mark(TutorialManager.IsQuestFinished && ResponseCache.InfoGetHomeData is { movie_save.is_new: 1 });
}

/// <summary>Weekly quest: marked when a new one has opened.</summary>
public sealed class WeekQuestMenuUI() : AppMenuIcon(HomeIcon.Weekquest, SceneId.SceneDailyQuest, Splash.WEEKQUEST)
{
    protected override bool DrawsMark => true;

    protected override void _UpdatePlayableInfo()
    {
        var save = ResponseCache.InfoGetHomeData?.week_quest_save;
        Mark(save is { is_new_open: 1 });
        ShowOffer(save is { is_full_open: 1 }, "HOME_APP_WEEKQUEST_ALLOPEN");
    }
}

/// <summary>Quest: the lit icon, which points newcomers to the story until its first chapter is over.</summary>
public sealed class QuestMenuUI() : AppMenuIcon(HomeIcon.Quest, SceneId.SceneQuest, Splash.QUEST, refreshesItself: true)
{
    protected override void OnEnable()
    {
        base.OnEnable();
        SetActive(Parts.questPen, true);
        UpdatePlayableInfo();
    }

    protected override void _UpdatePlayableInfo()
    {
        ShowOffer(QuestClearDataManager.IsAPZeroCampaign(), "HOME_APP_QUEST_BADGE");
        var lastPart = QuestClearDataManager.GetPartClearInfo(MasterQuestDataManager.GetPartID_Tutorial27_Battle_1_8());
        var hasNextScene = lastPart is { is_clear: not 1 } || MapChoice.NewlyOpened() != null;
        // While the first evening's road leads elsewhere, it would contradict the lessons.
        var leadsOn = TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.End);
        SetActive(Parts.questLamp, leadsOn && !IsLauncher);
        // Further on it would hang over the phone's edge, or over the names of the row above.
        var hasRoom = layoutData is { layoutNumber: <= 3 };
        SetActive(Parts.questBubble, hasNextScene && leadsOn && hasRoom);
        SetText(Parts.textQuestBubble, LocalizeManager.Get("HOME_APP_QUEST_MAINSTORY"));
    }

    protected override bool LoadScene()
    {
        SceneQuest.Option.isFromHomeOrLauncher = true;
        // From an event's map or page, the icon leads back to the main story.
        var leadsToMainStory =
            SceneManager.CurrentSceneId == SceneId.SceneQuest
            && (EventTopModalSetting.IsOpenEventTopModal || SceneQuest.Option.IsCanLoadMainQuest);
        return leadsToMainStory ? OpenApp(loadSceneId, splashTexType) : base.LoadScene();
    }
}
