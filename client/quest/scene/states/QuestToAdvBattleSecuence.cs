namespace KITRA.SceneQuest.Sequence;

using KITRA.Common.Loading;
using KITRA.Network.Response;
using KITRA.SceneBattle;
using KITRA.SceneQuest.MapInfo;
using static KITRA.Network.Response.PartSave;
using static KITRA.SceneQuest.SceneQuest;
using ToLoadScene = KITRA.SceneQuest.SceneQuest.SceneOption.ToLoadScene;

/// <summary>Passes a part on from its first story to its duel, and from the duel to its last story; failing that, shows the map.</summary>
public sealed class QuestToAdvBattleSecuence(SceneQuest scene) : QuestSequence(scene)
{
    bool isFailedToAdvBattle;

    public override IEnumerator Enter()
    {
        LoadingManager.SetSimpleLoading(true);
        var partID = PartSaveDataManager.Get()?.id ?? 0;
        isFailedToAdvBattle = Option.partBootStatus switch
        {
            PartBootStatus.SCENARIO_1 or PartBootStatus.SCENARIO_2 => !BootScenario(partID),
            PartBootStatus.BATTLE => !BootBattle(partID),
            _ => true,
        };
        yield break;
    }

    public override void Update()
    {
        if (!isFailedToAdvBattle)
            return;
        Option.InitPlayAdvBattleInfo();
        mainScene.NextSequence(QuestState.BEGIN);
    }

    static bool BootBattle(int partID)
    {
        // A duel that could not be started or reported would send the player here again and again.
        if (Option.isAdvBattleLoaded || BattleSystem.isErrorEnd)
            return false;
        if (BattleStageDataManager.Get(partID) is not { } masterBattle || !InitUseTeamData(masterBattle))
            return false;
        Option.toLoadScene = ToLoadScene.Adv_Battle;
        Option.SaveStateBeforeBattle(partID);
        Option.CacheNotOpenPartIDs(partID);
        MapInfo.SaveLastPlayMapInfo(MapId.OfPart(partID));
        PartLaunch.SetSceneBattleInfo(masterBattle);
        PartLaunch.LoadBattle();
        return true;
    }

    /// <summary>The team that the player chose before the story; after a restart, the one that the server saved.</summary>
    static bool InitUseTeamData(MasterBattleStage.List stage)
    {
        var team = Option.savedTeamData ?? (PartLaunch.SavedBattle is { } save ? PartLaunch.RestoreTeam(save) : null);
        if (team == null)
            return false;
        TeamDataManager.useTeamNo = team.team.no;
        PartLaunch.SetStageRules(stage);
        team.ParamCalculation();
        return true;
    }

    static bool BootScenario(int partID)
    {
        Option.toLoadScene = ToLoadScene.Adv_Battle;
        // In an unbroken play the marks from before the duel must stay: the win has cleared the part since.
        if (Option.isNowResumeByBattleClear)
            Option.SavePlayScenaroInfo(partID);
        Option.nowPlayPartID = partID;
        MapInfo.SaveLastPlayMapInfo(MapId.OfPart(partID));
        Option.isNowAdvBattle = false;
        return PartLaunch.PlayStory(partID);
    }
}
