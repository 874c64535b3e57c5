namespace KITRA.SceneQuest;

using KITRA.Network.Response;
using KITRA.SceneBattle;
using KITRA.SceneHome.UI.NoticeWid;
using VemraUtil.Scene;
using static KITRA.SceneQuest.SceneQuest;
using StoryPlayer = KITRA.Adv.Manager;

/// <summary>Steps shared by everyone who sends the player into a part's story or duel without the preparation dialog.</summary>
static class PartLaunch
{
    /// <summary>The team and glow sticks of the duel that the server has saved; the team stays after the duel.</summary>
    public static BattleSave? SavedBattle => ResponseCache.InfoGetHomeData?.battle_save;

    public static bool HasStories(int partID) => FirstStoryOf(partID) != null;

    public static MasterQuest.List.Chapter.Mode.Part.Scenario? FirstStoryOf(int partID) =>
        MasterQuestDataManager.GetPartScenario(partID)?.FirstOrDefault();

    public static TeamDataManager.TeamData? TeamNumbered(int no) =>
        no is 0 or -1 ? TeamDataManager.saveRecommendedTeam : TeamDataManager.teamList.Find(team => team.team.no == no);

    /// <summary>The saved duel's team, holding the glow sticks that were paid for it.</summary>
    public static TeamDataManager.TeamData? RestoreTeam(BattleSave save)
    {
        var team = TeamNumbered(save.team_no);
        for (var slot = 0; slot < team?.setCyalumes.Length; slot++)
            team.setCyalumes[slot] = Math.Max(0, save.used_item.ElementAtOrDefault(slot)?.id ?? 0);
        return team;
    }

    /// <summary>Sets everything that the power of a team depends on; after a restart none of it is known.</summary>
    public static void SetStageRules(MasterBattleStage.List stage)
    {
        var sins = stage.sins_list.list;
        TeamDataManager.mainSin = sins.FirstOrDefault()?.sin ?? 0;
        TeamDataManager.subSin = [.. sins.Skip(1).Select(entry => entry.sin)];
        TeamDataManager.battleType = MasterQuestDataManager.GetMode(stage.id)?.battle_type ?? 0;
        if (TeamDataManager.isNewLogic)
            TeamDataManager.isBossAverage = stage.is_boss == 1;
    }

    public static void SetSceneBattleInfo(MasterBattleStage.List stage)
    {
        var battle = SceneBattle.Option;
        battle.isBoss = stage.is_boss == 1;
        battle.stageId = stage.id;
        battle.mode_type = MapId.OfPart(stage.id).Mode;
    }

    public static void LoadBattle()
    {
        SceneBattle.Option.WinSceneId = SceneId.SceneQuest;
        SceneBattle.Option.LoseSceneId = SceneId.SceneQuest;
        Option.isAdvBattleLoaded = true;
        NoticeWidManager.EnableNoticeToast = false;
        SceneManager.LoadAsync(SceneId.SceneBattle, false, false);
    }

    /// <summary>The story that the boot status points at, or 0.</summary>
    public static int StoryOf(int partID)
    {
        var index = Option.partBootStatus switch
        {
            PartSave.PartBootStatus.NONE or PartSave.PartBootStatus.SCENARIO_1 => 0,
            PartSave.PartBootStatus.SCENARIO_2 => 1,
            _ => -1,
        };
        return MasterQuestDataManager.GetPartScenario(partID)?.ElementAtOrDefault(index)?.id ?? 0;
    }

    /// <summary>False when the story player does not know the story.</summary>
    public static bool PlayStory(int partID) => StoryPlayer.PlayFromQuest(StoryOf(partID), SceneId.SceneQuest);
}
