namespace KITRA.SceneQuest;

using KITRA.Common.Loading;
using KITRA.Network.Response;
using KITRA.SceneBattle;
using KITRA.SceneHome.UI.NoticeWid;
using static KITRA.Network.Response.PartSave;
using static KITRA.SceneQuest.SceneQuest;
using ToLoadScene = KITRA.SceneQuest.SceneQuest.SceneOption.ToLoadScene;

/// <summary>Goes on, from home, with a part that was interrupted in its story, its duel or the meeting after it.</summary>
public sealed class QuestPartSaveSystem
{
    public static readonly QuestPartSaveSystem instance = new();

    int partID;
    MasterBattleStage.List? masterBattle;
    Action<bool>? onFailedStartPartSave;

    /// <summary>Tells the caller at once whether a scene change has begun, which then replaces the caller's scene.</summary>
    public void Boot(Action<bool>? onFailedStartPartSave)
    {
        this.onFailedStartPartSave = onFailedStartPartSave;
        SetPartBootStatus();
    }

    /// <summary>The step at which a saved part goes on; NONE when nothing is left of it.</summary>
    public static PartBootStatus BootStatusOf(PartSave save) =>
        save.scenario switch
        {
            [] when save.battle_status == (int)BattleStatus.IN_PROGRESS => PartBootStatus.BATTLE,
            [] when save.IsTouchPending() => PartBootStatus.TOUCH,
            // Behind a won duel lies its first story, even if the server refused the report that it was read.
            [_] or [_, _] when save.scenario[0].IsUnfinished() && !save.IsBattleWon() => PartBootStatus.SCENARIO_1,
            [var first, _] when first.IsRead() && save.IsBattleUnfinished() => PartBootStatus.BATTLE,
            [_, _] when save.IsBattleWon() && save.IsTouchPending() => PartBootStatus.TOUCH,
            [_, var last] when save.IsBattleWon() && last.IsUnfinished() => PartBootStatus.SCENARIO_2,
            _ => PartBootStatus.NONE,
        };

    /// <summary>A step was begun, and the player can go on with it.</summary>
    public static bool IsInterrupted(PartSave save) =>
        BootStatusOf(save) != PartBootStatus.NONE
        && (
            save.scenario.Any(story => story.status == (int)ScenarioAndTouchStatus.IN_PROGRESS)
            || save.battle_status == (int)BattleStatus.IN_PROGRESS
            || save.IsTouchPending()
        );

    void SetPartBootStatus()
    {
        if (PartSaveDataManager.Get() is not { id: not 0 } save)
        {
            FailedStartPartSave();
            return;
        }
        partID = save.id;
        masterBattle = BattleStageDataManager.Get(partID);
        var status = BootStatusOf(save);
        Option.partBootStatus = status;
        if (save.scenario.Length == 2)
        {
            Option.isNowAdvBattle = status != PartBootStatus.SCENARIO_2;
            Option.isNowResumeByBattleClear = status is PartBootStatus.TOUCH or PartBootStatus.SCENARIO_2;
        }
        // The server accepted this part's start, whatever has happened to other starts since.
        ApiManager.Reset();
        BattleSystem.isErrorEnd = false;
        Option.isAdvBattleLoaded = false;
        Option.savedTeamData = null;
        SceneBattle.Option.IsWin = save.IsBattleWon();
        if (BootPartSave(status))
            onFailedStartPartSave?.Invoke(true);
        else
            FailedStartPartSave();
    }

    bool BootPartSave(PartBootStatus status) =>
        status switch
        {
            PartBootStatus.SCENARIO_1 or PartBootStatus.SCENARIO_2 => BootScenario(),
            PartBootStatus.BATTLE => BootBattle(),
            PartBootStatus.TOUCH => BootTouch(),
            _ => false,
        };

    bool BootTouch()
    {
        SceneBattle.Option.resumeMeeting = true;
        return BootBattle();
    }

    bool BootBattle()
    {
        if (masterBattle == null)
            return false;
        InitUseTeamData(masterBattle);
        LoadingManager.SetSimpleLoading(true);
        Option.toLoadScene = PartLaunch.HasStories(partID) ? ToLoadScene.Adv_Battle : ToLoadScene.Battle;
        SaveStateBeforePlay();
        if (Option.partBootStatus == PartBootStatus.BATTLE)
            Option.CacheNotOpenPartIDs(partID);
        MapInfo.MapInfo.SaveLastPlayMapInfo(MapId.OfPart(partID));
        PartLaunch.SetSceneBattleInfo(masterBattle);
        RestoreSkip();
        Option.InitBootInfo();
        PartLaunch.LoadBattle();
        return true;
    }

    bool BootScenario()
    {
        Option.toLoadScene = masterBattle == null ? ToLoadScene.Adv : ToLoadScene.Adv_Battle;
        SaveStateBeforePlay();
        if (Option.isNowAdvBattle)
        {
            Option.CacheNotOpenPartIDs(partID);
            RestoreSkip();
        }
        MapInfo.MapInfo.SaveLastPlayMapInfo(MapId.OfPart(partID));
        LoadingManager.SetSimpleLoading(true);
        if (!PartLaunch.PlayStory(partID))
        {
            LoadingManager.SetSimpleLoading(false);
            return false;
        }
        Option.InitBootInfo();
        NoticeWidManager.EnableNoticeToast = false;
        return true;
    }

    /// <summary>A duel won before the restart is in the records already, but the map has yet to show what it has brought.</summary>
    void SaveStateBeforePlay()
    {
        Option.SaveStateBeforeBattle(partID);
        if (PartSaveDataManager.Get() is not { is_first_clear: 1 })
            return;
        Option.isClearNowPlayPart = false;
        Option.isClearNowPlayChapter = false;
        Option.oldStar = 0;
    }

    static void InitUseTeamData(MasterBattleStage.List stage)
    {
        if (PartLaunch.SavedBattle is not { } save)
            return;
        TeamDataManager.useTeamNo = save.team_no;
        PartLaunch.SetStageRules(stage);
        PartLaunch.RestoreTeam(save)?.ParamCalculation();
    }

    static void RestoreSkip()
    {
        if (PartLaunch.SavedBattle is not { } save)
            return;
        SceneBattle.Option.IsBattleCut = save.battle_cut != 0;
        SceneBattle.Option.SkipType = save.battle_cut;
    }

    void FailedStartPartSave()
    {
        Option.InitPlayAdvBattleInfo();
        Option.Init_ToLoadScene();
        Option.isNowResumeByBattleClear = false;
        SceneBattle.Option.resumeMeeting = false;
        onFailedStartPartSave?.Invoke(false);
    }
}
