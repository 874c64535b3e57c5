namespace KITRA.SceneQuest.UI;

using KITRA.App;
using KITRA.Common.Loading;
using KITRA.Network.Api;
using KITRA.SceneBattle;
using KITRA.SceneHome.UI.NoticeWid;
using KITRA.Tutorial;
using VemraUtil;
using VemraUtil.Scene;
using Analytics = KITRA.Util.Ad.Event.Manager;
using MasterQuest = KITRA.Network.Response.MasterQuest;
using Sounds = global::Sound.Manager;

// Handing the duel over to the battle scene, or to the story that comes before it.
public sealed partial class BattlePrepareModalUI
{
    /// <summary>Ticked, the part's stories are told once more. Shown only to who has read the first.</summary>
    public required Toggle retellsStories;

    void InitializeStories() =>
        retellsStories.Node.Active = PartLaunch.FirstStoryOf(comaFixedInfo.stageID) is { } story && IsRead(story);

    static bool IsRead(MasterQuest.List.Chapter.Mode.Part.Scenario story) =>
        ResponseCache.QuestGetBattleInfo?.battle_stage.read_scenario.Any(read => read.id == story.id) == true;

    /// <summary>True once the next scene is on its way; false if the story is unknown, and then nothing was started.</summary>
    IEnumerator BootBattle(SkipType skipType)
    {
        var partID = comaFixedInfo.stageID;
        var hasStories = PartLaunch.HasStories(partID);
        var story = PartLaunch.FirstStoryOf(partID);
        // Another try starts at once.
        if (story != null && IsRead(story) && !retellsStories.Value)
            story = null;
        if (story != null && ResponseCache.GetMasterScenario(story.id) == null)
        {
            Log.Error($"part {partID} begins with story {story.id}, which does not exist");
            yield return Outcome.False;
            yield break;
        }

        EventSystemInstance.Enabled = false;
        yield return LoadingManager.SetScreenCaptureLoading(false);
        FillBattleOption(skipType);
        SceneQuest.Option.SavePlayBattleInfo(partID, comaFixedInfo.isBoss);
        SceneQuest.Option.CacheNotOpenPartIDs(partID);
        EventTracking();
        PlayBattleStartVoice();
        SceneManager.StartCoroutineByInstance(
            SendStart(partID, isBattle: story == null, retellsStories.Value, PrepareStartBattle(skipType))
        );
        NoticeWidManager.EnableNoticeToast = false;

        SceneQuest.Option.isNowAdvBattle = hasStories;
        SceneQuest.Option.toLoadScene = hasStories
            ? SceneQuest.SceneOption.ToLoadScene.Adv_Battle
            : SceneQuest.SceneOption.ToLoadScene.Battle;
        if (story != null)
            KITRA.Adv.Manager.PlayFromQuest(story.id, SceneId.SceneQuest);
        else
            PartLaunch.LoadBattle();
        yield return Outcome.True;
    }

    void EventTracking()
    {
        if (comaFixedInfo.comaType == MasterQuest.PartType.BATTLE_NORMAL || comaFixedInfo.isBoss)
            Analytics.StartBattle(comaFixedInfo.stageID);
    }

    void FillBattleOption(SkipType skipType)
    {
        PartLaunch.SetSceneBattleInfo(masterBattle!);
        SceneBattle.Option.IsBattleCut = skipType != SkipType.None;
        SceneBattle.Option.SkipType = (int)skipType;
    }

    /// <summary>The startBattle call, not yet running. Its values are read now, because the dialog is gone when it is sent.</summary>
    IEnumerator PrepareStartBattle(SkipType skipType)
    {
        var team = GetNowTeamData()!;
        var (tutorialType, tutorialStep) =
            PrepareTutorials.IsFirstTour ? ((int)TutorialType.Prologue, (int)TutorialStep.Battle)
            : PrepareTutorials.IsStickTour ? ((int)TutorialType.Quest, (int)TutorialStep.End)
            : (0, 0);
        return ApiManager.QuestStartBattle(
            comaFixedInfo.stageID,
            TeamDataManager.useTeamNo,
            [.. team.setCyalumes.Select(id => new QuestStartBattleRequest.Item { item_id = id, count = 1 })],
            SceneQuest.Option.isEditedRecommendTeam,
            unitTotalPowerValue,
            TeamDataManager.useTeamNo == 0 ? [team.team] : [],
            tutorialType,
            tutorialStep,
            true,
            (int)skipType,
            zeroAPCampaignID is { } campaign ? [new() { campaign_id = campaign }] : []
        );
    }

    static IEnumerator SendStart(int partID, bool isBattle, bool isRetold, IEnumerator startBattle)
    {
        yield return ApiManager.QuestStartPart(partID, 0, 0, bAsync: true, isDrawLoading: false, isBattle, isRetold);
        if (ApiManager.LastQuestStartStatus == Status.Success)
            yield return startBattle;
    }

    /// <summary>One of the dancers calls out; those who hold a glow stick come first.</summary>
    void PlayBattleStartVoice()
    {
        var team = GetNowTeamData()!;
        var dancers = (team.chara ?? [])
            .Select(
                (card, slot) =>
                    (Person: CharacterManager.GetById(card?.master_charaCard?.chara_id ?? 0), Stick: team.setCyalumes[slot])
            )
            .Where(dancer => dancer.Person != null)
            .ToList();
        if (dancers.Exists(dancer => dancer.Stick > 0))
            dancers.RemoveAll(dancer => dancer.Stick <= 0);
        Sounds.StopVoice();
        if (dancers.Count > 0)
            Sounds.PlayVoice($"VO{dancers[Luck.Range(0, dancers.Count)].Person!.CharaNo:000}_menu002", false);
    }
}
