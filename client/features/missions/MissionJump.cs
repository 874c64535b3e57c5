namespace KITRA.SceneMission;

using KITRA.Common;
using KITRA.Modal;
using KITRA.SceneHome;
using KITRA.SceneHome.App;
using KITRA.Tutorial;
using PartCode = KITRA.Network.Response.PartCode;
using Phone = KITRA.ScenePhone.ScenePhone;
using Quest = KITRA.SceneQuest.SceneQuest;
using Splash = KITRA.SplashScreen.SplashScreenManager.TextureType;

/// <summary>Leads to the place where an order is worked on.</summary>
static class MissionJump
{
    const int NormalMode = 1,
        HardMode = 2,
        FirstChapter = -1;

    public static void Go(MissionDataController.MissionData order, Action? returnHome)
    {
        if (order.master_mission.access is not [var access, ..])
            return;
        if (order.mission.lock_status == (int)MissionLockStatus.HardQuestlock)
            ToastCommonManager.SetToastCommon(LocalizeManager.Get("MISSION_NO_OPEN"));
        else
            Go(order.mission_id, (MissionTargetType)access.access_type, access.id, order.mission.is_access_able == 1, returnHome);
    }

    /// <summary>Leaves once no claim is in flight; <paramref name="isPartOpen"/> says whether a named part can be played yet.</summary>
    public static void Go(int missionId, MissionTargetType target, int id, bool isPartOpen, Action? returnHome)
    {
        SePlayer.PlaySE(SeId.DecideBig, false);
        ModalManager.StartCoroutineByInstance(
            SceneMission.WaitApi(() =>
            {
                if (!SceneMission.isActive)
                    return;
                SceneMission.option.back_mission_Id = missionId;
                Open(target, id, isPartOpen, returnHome);
            })
        );
    }

    static void Open(MissionTargetType target, int id, bool isPartOpen, Action? returnHome)
    {
        switch (target)
        {
            case MissionTargetType.Gacha:
                Load(SceneId.SceneGacha, new(id) { IsFromMission = true });
                break;
            case MissionTargetType.Shop when id > 0:
                Load(SceneId.SceneShop, new(id) { IsFromMission = true });
                break;
            case MissionTargetType.Shop:
                Load(SceneId.SceneShop, new SceneShop.SceneShop.SceneOption { Type = ShopType.RurerEdev, IsFromMission = true });
                break;
            case MissionTargetType.PartOrEvent
                when EventOf(id) is > 0 and var eventId && EventDataManager.GetByEventID(eventId) is { } data:
                if (data.EventStatus == (int)EventStatus.Release && isPartOpen)
                    Quest.Option.SetBootInfo(id);
                else
                    Quest.Option.LoadEventTopFromHowToGetCard(eventId);
                Load(SceneId.SceneQuest);
                break;
            case MissionTargetType.Part
            or MissionTargetType.PartOrEvent
                when id > 0 && isPartOpen && TutorialManager.IsTutorial(TutorialType.Quest, TutorialStep.End):
                Quest.Option.SetBootInfo(id);
                Load(SceneId.SceneQuest);
                break;
            case MissionTargetType.Part or MissionTargetType.PartOrEvent or MissionTargetType.Quest:
                Quest.Option.SetBootInfo();
                Load(SceneId.SceneQuest);
                break;
            case MissionTargetType.NormalQuest:
                Quest.Option.SetBootInfo(NormalMode, FirstChapter);
                Load(SceneId.SceneQuest);
                break;
            case MissionTargetType.HardQuest:
                // The latest that is open: on those before it few stars are left to win.
                Quest.Option.SetBootInfo(HardMode, QuestClearDataManager.GetLatestClearChapterNum_Secret(Quest.MainQuest));
                Load(SceneId.SceneQuest);
                break;
            case MissionTargetType.Home:
                returnHome?.Invoke();
                break;
            case MissionTargetType.Card
                when id > 0
                    && CardDataManager.GetCharaCardByCardID(id) == null
                    && CardDataManager.GetMemoryCardByCardID(id) == null:
                SceneMission.Instance?.OpenHowToGetCardModal(id);
                break;
            case MissionTargetType.Card:
                AppSceneManager.LoadAppScene(SceneId.SceneContacts, Splash.CARD, opening: new(id));
                break;
            case MissionTargetType.Job:
                Load(SceneId.SceneJOBS);
                break;
            case MissionTargetType.Costume:
                Load(SceneId.SceneZevevida);
                break;
            case MissionTargetType.CardStory:
                Load(SceneId.SceneCardStory);
                break;
            case MissionTargetType.FriendList:
                Phone.PlayStartFriendList();
                break;
            case MissionTargetType.FriendSearch:
                Phone.PlayStartFriendSearch();
                break;
            case MissionTargetType.WeekQuest:
                Load(SceneId.SceneDailyQuest);
                break;
        }
    }

    static int EventOf(int partId) =>
        MasterQuestDataManager.GetEventID(PartCode.Quest(MasterQuestDataManager.GetPartCode(partId)));

    static void Load(SceneId app, AppOpening? opening = null) => AppSceneManager.LoadAppScene(app, Splash.NONE, opening: opening);
}
