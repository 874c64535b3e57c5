namespace KITRA.Debug;

using System.Globalization;
using KITRA.Network.Api;
using KITRA.SceneBattle;
using KITRA.SceneBattle.UI;
using KITRA.SceneQuest;
using QuestScene = KITRA.SceneQuest.SceneQuest;

public sealed partial class Drive
{
    static readonly int[] GlowSticks = [35, 31, 33];

    /// <summary>Starts a part's duel without the map and the preparation.</summary>
    static IEnumerator Duel(DriveStep s)
    {
        var partId = (int)s.Number(0);
        var teamNo = (int)s.Number(1, 1);
        var stage = ResponseCache.GetBattleStage(partId) ?? throw new DriveException("that part has no duel");
        var team = PartLaunch.TeamNumbered(teamNo) ?? throw new DriveException("there is no such team");
        yield return ApiManager.QuestGetChapter(true, QueueType.Sync);
        if (s.Args.Contains("sticks"))
            GlowSticks.CopyTo(team.setCyalumes, 0);
        TeamDataManager.useTeamNo = teamNo;
        PartLaunch.SetStageRules(stage);
        PartLaunch.SetSceneBattleInfo(stage);
        SceneBattle.Option.IsBattleCut = s.Args.Contains("skip");
        QuestScene.Option.SavePlayBattleInfo(partId, stage.is_boss == 1);
        QuestScene.Option.toLoadScene = QuestScene.SceneOption.ToLoadScene.Battle;
        QuestScene.Option.CacheNotOpenPartIDs(partId);
        yield return ApiManager.QuestStartPart(partId, 0, 0, true, false, true);
        if (ApiManager.HasStartFailed)
            throw new DriveException("the server refused the part");
        QuestStartBattleRequest.Item[] items =
        [
            .. team.setCyalumes.Select(id => new QuestStartBattleRequest.Item { item_id = id, count = 1 }),
        ];
        PartLaunch.LoadBattle();
        yield return ApiManager.QuestStartBattle(partId, teamNo, items, false, 0, [], 0, 0, true, 0, []);
    }

    /// <summary>Plays like an eager player, tapping every heart and full ring, until the duel ends or the time is over.</summary>
    IEnumerator Dance(float seconds)
    {
        // Until the stage stands, the flag still tells of the duel before.
        yield return Wait.While(() => VemraUtil.Scene.SceneManager.IsLoading || Common.Loading.LoadingManager.IsViewSimple);
        var start = Clock.UnscaledTime;
        var end = start + seconds;
        var hearts = new List<BattleHeartUI>();
        while (BattleUI.Instance is { } screen && !BattleSystem.IsBattleFinish && Clock.UnscaledTime < end)
        {
            // Looks only where it must, so that a measurement meanwhile counts the game and not the drive.
            hearts.Clear();
            // The first duel's lessons wait for taps, some of them without words.
            if (Tutorial.TutorialManager.IsTutorial(TutorialType.Prologue, Tutorial.TutorialStep.Battle))
                yield return TapAt(EmptyCorner);
            screen.heartUI.Node.GetAll(hearts, hidden: false);
            if (
                (hearts.Find(static heart => !heart.isTap)?.Node ?? screen.playerField.Node.Find("TapPrompt", false)) is
                { } target
            )
                yield return TapAt(target.ToScreen(target.Rect.Centre));
            yield return Wait.Frames(4);
        }
        note = string.Create(CultureInfo.InvariantCulture, $" ({Clock.UnscaledTime - start:0.0} s)");
    }
}
