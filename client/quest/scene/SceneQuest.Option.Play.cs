namespace KITRA.SceneQuest;

using KITRA.Common.Loading;
using KITRA.Network.Response;
using KITRA.SceneHome.App;
using KITRA.Tutorial;
using Analytics = KITRA.Util.Ad.Event.Manager;
using StoryPlayer = KITRA.Adv.Manager;

public sealed partial class SceneQuest
{
    // What is noted when a part begins, and done when it ends.
    public sealed partial class SceneOption
    {
        public void SavePlayBattleInfo(int nowPlayPartID, bool isBoss)
        {
            SaveStateBeforeBattle(nowPlayPartID);
            useTeamNo = TeamDataManager.useTeamNo;
            savedTeamData = isBoss ? PartLaunch.TeamNumbered(TeamDataManager.useTeamNo) : null;
            isAdvBattleLoaded = false;
        }

        /// <summary>Notes stars and clear marks as they are now, so that the map can show what the duel changed.</summary>
        public void SaveStateBeforeBattle(int partID)
        {
            SavePlayScenaroInfo(partID);
            oldGetStar = MapId.OfPart(partID).Stars;
            oldStar = QuestClearDataManager.GetPartClearInfo(partID)?.star ?? 0;
            oldHantPoint = EventDataManager.GetByQuestCode(MapId.OfPart(partID).QuestCode)?.NowHantPoint;
        }

        public void SavePlayScenaroInfo(int nowPlayPartID) =>
            SavePlayScenaroInfo(nowPlayPartID, MasterQuestDataManager.GetPartCode(nowPlayPartID));

        public void SavePlayScenaroInfo(int nowPlayPartID, string nowPlayPartCode)
        {
            this.nowPlayPartID = nowPlayPartID;
            var record = QuestClearDataManager.GetPartClearInfo(nowPlayPartID, nowPlayPartCode);
            isClearNowPlayPart = record is { is_clear: 1 };
            isClearNowPlayChapter = record != null && MapId.OfCode(nowPlayPartCode).Normal.IsCleared;
        }

        /// <summary>Plays the story that follows the tutorial's first duel, from wherever the player is.</summary>
        public IEnumerator StartPart_Tutorial23_18()
        {
            LoadingManager.SetSimpleLoading(true);
            var partID = MasterQuestDataManager.GetPartID_Tutorial23_18();
            SavePlayScenaroInfo(partID);
            toLoadScene = ToLoadScene.Adv;
            yield return ApiManager.QuestStartPart(partID, 0, 0, bAsync: true, isDrawLoading: false, isBattle: false);
            if (MasterQuestDataManager.GetPartScenario(partID) is not [var story, ..])
            {
                LoadingManager.SetSimpleLoading(false);
                yield break;
            }
            AppSceneManager.ResetStackScenes();
            StoryPlayer.PlayFromQuest(story.id, SceneId.SceneQuest);
        }

        /// <summary>A duel has ended. A part with stories around it ends only after the last of them.</summary>
        public IEnumerator EndPart_Battle()
        {
            if (
                TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.Touch)
                || TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.CardStory)
            )
                toLoadScene = ToLoadScene.Adv;
            // A story that was read before is not told again.
            if (
                IsFromAdvAndBattle()
                && PartSaveDataManager.Get() is { } save
                && QuestPartSaveSystem.BootStatusOf(save) != PartSave.PartBootStatus.SCENARIO_2
            )
            {
                toLoadScene = ToLoadScene.Battle;
                isNowAdvBattle = false;
                isNowResumeByBattleClear = false;
            }
            if (IsFromBattle())
                yield return ApiManager.QuestEndPart(nowPlayPartID, 0, 0);
            if (IsFromAllBattle() && !isClearNowPlayPart)
                ChapterClearEventTracking();
        }

        /// <summary>A story of a part has ended.</summary>
        public IEnumerator EndPart_Scenario(int tutorialType, int tutorialStep)
        {
            if (IsFromScenario())
            {
                // A story can be skipped faster than a slow server answers its start.
                yield return Wait.While(() => ApiManager.isNowConnecting);
                if (ApiManager.HasStartFailed)
                    yield break;
                QuestClearDataManager.UpdatePartInfo_Local(nowPlayPartID, true, false, -1);
                yield return ApiManager.QuestEndPart(nowPlayPartID, tutorialType, tutorialStep);
                Analytics.CompleteQuest(nowPlayPartID);
                if (!isClearNowPlayPart)
                    ChapterClearEventTracking();
            }
            else if (IsFromAdvAndBattle())
            {
                isNowResumeByBattleClear = false;
                if (PartSaveDataManager.Get()?.battle_status == (int)PartSave.BattleStatus.END_WIN)
                    yield return ApiManager.QuestEndPart(nowPlayPartID, 0, 0);
            }
        }

        public void ChapterClearEventTracking()
        {
            var map = MapId.OfPart(nowPlayPartID);
            var chapterID = QuestClearDataManager.GetChapterID(map.QuestCode, map.Chapter);
            if (map.IsMain && map.EndsWith(nowPlayPartID) && chapterID != 0)
                Analytics.ChapterClear(map.Mode, map.Chapter, chapterID);
        }

        /// <summary>Keeps which nodes are closed before a play, so that the map can show them open afterwards.</summary>
        public void CacheNotOpenPartIDs(int partID) =>
            notOpenPartIDs = QuestClearDataManager.GetNotOpenPartIDs(partID) is { Length: > 0 } closed ? closed : null;

        /// <summary>The event that a part belongs to, or -1.</summary>
        public int GetNowBattleEventID(int partID) =>
            EventDataManager.GetByQuestCode(MapId.OfPart(partID).QuestCode)?.EventId ?? -1;
    }
}
