namespace KITRA.SceneQuest;

using KITRA.Common.Loading;
using KITRA.Network.Response;
using KITRA.SceneHome.App;
using KITRA.SceneQuest.Coma;
using VemraUtil.Scene;
using Home = KITRA.SceneHome.SceneHome;

public sealed partial class SceneQuest
{
    // What other screens ask of the next load of the quest scene.
    public sealed partial class SceneOption
    {
        const int NormalMap = (int)MasterQuest.MapType.NORMAL;

        /// <summary>Which map, and which part on it, the next load shows.</summary>
        public struct QuestBootInfo
        {
            public bool isBootInfo;
            public string bootQuestCode;
            public int bootChapterNum;
            public int bootModeType;
            public int bootPartID;

            /// <summary>Keep the request when the quest scene that is shown now ends.</summary>
            public bool isInitialize;
        }

        /// <summary>The event whose page opens over the next map.</summary>
        public struct EventTopModalBootInfo
        {
            public int eventID;
            public bool isOpenEventTopModal;
            public bool isFromLauncher;
            public bool isFromHowToGetCard;
            public bool fromPromo;
        }

        /// <summary>The event page that sent the player to this map, and the map that lay below that page.</summary>
        public struct FromEventTopInfo
        {
            public bool isFromEventTop;
            public int eventID;
            public SceneId sceneID;
            public string questCode;
            public int chapterNo;
            public int mode_type;

            /// <summary>Keep the record when the quest scene that is shown now ends.</summary>
            public bool isInitialize;
        }

        /// <summary>False only while a map of the main story is the current scene.</summary>
        public bool IsCanLoadMainQuest =>
            SceneManager.CurrentSceneId != SceneId.SceneQuest || ComaDataManager.QuestCode != MainQuest;

        public void InitBootInfo()
        {
            if (questBootInfo.isInitialize)
                return;
            SetBootInfo(NoQuest, -1, -1, NoPart, false);
            questBootInfo.isBootInfo = false;
            partBootStatus = PartSave.PartBootStatus.NONE;
        }

        public void InitFromEventTopInfo()
        {
            if (!fromEventTopInfo.isInitialize && !IsFromQuest())
                fromEventTopInfo = new() { sceneID = SceneId.Max, questCode = NoQuest };
        }

        public void SetBootInfo(string bootQuestCode, int bootChapterNum, int bootModeType, int bootPartID, bool isInitialize) =>
            questBootInfo = new()
            {
                isBootInfo = true,
                bootQuestCode = bootQuestCode,
                bootChapterNum = bootChapterNum,
                bootModeType = bootModeType,
                bootPartID = bootPartID,
                isInitialize = isInitialize,
            };

        /// <summary>The map of a part; the first map of the game for an unknown one.</summary>
        public void SetBootInfo(int bootPartID)
        {
            if (MasterQuestDataManager.GetPartCode(bootPartID) == "")
                SetBootInfo(NormalMap, 1);
            else
                SetBootPart(bootPartID, questBootInfo.isInitialize);
        }

        /// <summary>A map of the main story.</summary>
        public void SetBootInfo(int bootModeType, int bootChapterNum) =>
            SetBootInfo(MainQuest, bootChapterNum == -1 ? 1 : bootChapterNum, bootModeType, NoPart, questBootInfo.isInitialize);

        /// <summary>The map of the main story that was played last.</summary>
        public void SetBootInfo() =>
            SetBootInfo(
                Math.Max(1, QuestClearDataManager.LastPlayModeType_Main),
                Math.Max(1, QuestClearDataManager.LastPlayChapterNum_Main)
            );

        void SetBootPart(int partID, bool isInitialize)
        {
            var map = MapId.OfPart(partID);
            SetBootInfo(map.QuestCode, map.Chapter, map.Mode, partID, isInitialize);
        }

        public void SetWishItemInfo(int itemID, int requireItemNum, int bootPartID, bool isInitialize)
        {
            SetWishItemInfo_AlreadyHave(bootPartID, isInitialize);
            isItemWish = true;
            wishItemID = itemID;
            requireWishItemNum = requireItemNum;
        }

        public void SetWishItemInfo_AlreadyHave(int bootPartID, bool isInitialize)
        {
            SetBootPart(bootPartID, isInitialize);
            isOpenBattlePrepareModal = true;
            // Whoever went to the cards from a lost duel's advice has not come back from a duel.
            Init_ToLoadScene();
        }

        public void SaveIsFromEventTopInfo(
            int eventID,
            SceneId sceneID,
            string questCode,
            int chapterNo,
            int mode_type,
            bool isInitialize
        ) =>
            fromEventTopInfo = new()
            {
                isFromEventTop = true,
                eventID = eventID,
                sceneID = sceneID,
                questCode = questCode,
                chapterNo = chapterNo,
                mode_type = mode_type,
                isInitialize = isInitialize,
            };

        /// <summary>Opens the event's page over the next map.</summary>
        public void RequestEventTop(int eventID)
        {
            eventTopModalBootInfo.isOpenEventTopModal = true;
            eventTopModalBootInfo.eventID = eventID;
        }

        /// <summary>The player leaves for the event's promotion and comes back to this map and page.</summary>
        public void OnPromoButtonEvent(EventDataManager.EventData? eventData)
        {
            toLoadScene = ToLoadScene.Promo;
            RequestEventTop(eventData?.EventId ?? -1);
            SetBootInfo(ComaDataManager.QuestCode, ComaDataManager.ChapterNum, (int)ComaDataManager.MapTypeInfo, NoPart, true);
        }

        public void LoadSceneQuestFromLauncher_Hant(int eventID) => SetBootEvent(eventID, isFromLauncher: true);

        public void LoadEventTopFromHowToGetCard(int eventID) => SetBootEvent(eventID, isFromLauncher: false);

        void SetBootEvent(int eventID, bool isFromLauncher)
        {
            if (EventDataManager.GetByEventID(eventID)?.Data is not { } row)
                return;
            RequestEventTop(eventID);
            eventTopModalBootInfo.isFromLauncher = isFromLauncher;
            eventTopModalBootInfo.isFromHowToGetCard = !isFromLauncher;
            SetBootInfo(MasterQuestDataManager.GetQuestCode(row.quest_id), 1, NormalMap, NoPart, true);
        }

        /// <summary>Back to the map from an app that was opened from it.</summary>
        public IEnumerator LoadSceneQuest()
        {
            yield return Home.CallGetHomeDataApi();
            AppSceneManager.LoadAppScene(SceneId.SceneQuest, null, AppSceneManager.LoadOption.RemoveAppScene);
        }

        public IEnumerator LoadSceneQuestFromPromo(string eventCode)
        {
            if (EventDataManager.GetByEventCode(eventCode) is not { } found)
                yield break;
            RequestEventTop(found.EventId);
            eventTopModalBootInfo.fromPromo = true;
            yield return ReloadScene();
        }

        /// <summary>Loads the quest scene alone, behind a picture of the present screen.</summary>
        public static IEnumerator ReloadScene()
        {
            yield return LoadingManager.SetScreenCaptureLoading(false);
            SceneManager.LoadAsync(SceneId.SceneQuest, false, false);
        }
    }
}
