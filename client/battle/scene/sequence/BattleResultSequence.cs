namespace KITRA.SceneBattle.Sequence;

using global::Common.Modal;
using KITRA.Common.Loading;
using KITRA.Network.Api;
using KITRA.Network.Response;
using KITRA.Relation;
using KITRA.Sale;
using KITRA.SceneBattle.Result;
using KITRA.Tutorial;
using VemraUtil;
using Analytics = KITRA.Util.Ad.Event.Manager;
using QuestScene = KITRA.SceneQuest.SceneQuest;
using TouchScene = KITRA.SceneTouch.SceneTouch;
using VoiceId = BattleSoundSystem.BattleVoiceId;

/// <summary>Reports the duel to the server and shows what it brought.</summary>
public sealed class BattleResultSequence(SceneBattle mainScene) : IBattleSequence
{
    const int Won = 1;
    const int Lost = 2;
    const float BeforeAnOffer = .5f;

    bool hasResult;

    /// <summary>A meeting was drawn here and the server started it.</summary>
    bool isMeeting;

    public static bool IsToMeeting() =>
        TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.Touch)
        || BattleSystem.IsWin() && ProbabilityCalc.DetectFromPercent(BattleSystem.GetToMeetingPercentage());

    /// <summary>Shows the offers that this duel opened, once.</summary>
    public static IEnumerator ShowSales()
    {
        if (SceneBattle.Option.guerillaSales.Length > 0)
        {
            using var series = new DialogSeries(isBlurred: true);
            yield return Wait.Seconds(BeforeAnOffer);
            yield return GuerillaSaleController.Execute(SceneBattle.Option.guerillaSales);
        }
        SceneBattle.Option.ResetGuerillaSales();
    }

    public IEnumerator UpdateEnter()
    {
        if (NetworkManager.PlayerId <= 0 || UserManager.GetCurrentUser() is not { } prevUserData)
            yield break;
        var isWin = BattleSystem.IsWin();
        PlayResultVoice(isWin ? BattleSystem.GetMissionCnt() : 0);

        // The answer replaces these records, and the result counts up from them.
        var prevTeamData = BattleCards.Team(true)!;
        var prevCharaStatus = prevTeamData.sortedChara.OfType<CardDataManager.CharaCardData>().Select(StatusOf).ToList();
        var prevMemoryStatus = (prevTeamData.memory ?? []).OfType<CardDataManager.MemoryCardData>().Select(StatusOf).ToList();
        var prevBonds = CharacterManager.All.Select(chara => (chara.CharaId, chara.Lp, chara.RelativeLp, chara.Ll)).ToArray();

        var isMeetingDrawn = IsToMeeting();
        if (BattleSystem.stageData.isBoss)
            AveragePowers();
        CharacterDataStorage.player.ResetCyalume();
        var call = Request(isWin, isMeetingDrawn);
        LoadingManager.SetSimpleLoading(true, false, true, false);
        yield return call.Send(QueueType.Sync);

        var answer = call.response_data;
        hasResult = call.Status == Status.Success && answer.battle_result.list is [_, ..];
        if (hasResult)
        {
            foreach (var (id, points, pointsOfLevel, level) in prevBonds)
                if (CharacterManager.GetById(id) is { } chara && chara.Ll > level)
                    RelationInfoUI.Create(id, chara.Lp - points, pointsOfLevel, level);
            var option = SceneBattle.Option;
            isMeeting = isMeetingDrawn && answer.start_suggestion.id >= 1;
            if (isWin)
                QuestClearDataManager.UpdatePartInfo_Local(option.stageId, true, false, option.MissionCount);
            if (answer.battle_result.list!.Any(x => x.hunt_boost_rate > 100))
                Analytics.Event_GetBoost(QuestScene.Option.GetNowBattleEventID(option.stageId));
            if (answer.guerilla_sale.list != null)
                HandOutSales(isWin);
            if (isWin && !isMeeting)
                yield return QuestScene.Option.EndPart_Battle();
        }
        LoadingManager.SetSimpleLoading(false, false, true, false);
        if (hasResult)
            ResultSystem.Init(answer, prevUserData, prevTeamData, prevCharaStatus, prevMemoryStatus);
    }

    public IEnumerator UpdateMain()
    {
        if (!hasResult)
        {
            // The map may only celebrate a win that the server has recorded.
            SceneBattle.Option.IsWin = false;
            SceneBattle.Option.MissionCount = 0;
            mainScene.NextSequence(SceneBattle.BattleState.BattleToScene);
            yield break;
        }
        ResultSystem.DoProcess();
        yield return Wait.Until(() => ResultSystem.IsDirectionFinished);
        if (BattleSystem.IsWin())
            yield return ShowSales();
        yield return Wait.Until(() => ResultSystem.IsFinished);
        if (isMeeting && ResultSystem.MeetingOccured() is { } notice)
        {
            yield return Wait.While(notice.IsAnimation);
            notice.DestroySelf();
        }
        mainScene.NextSequence(
            isMeeting ? SceneBattle.BattleState.BattleMeeting
            : BattleSystem.IsWin() ? SceneBattle.BattleState.BattleToScene
            : SceneBattle.BattleState.BattleGameOver
        );
    }

    public IEnumerator UpdateLeave()
    {
        ResultSystem.SetUIActive(false);
        yield break;
    }

    static ResultSystem.CardStatusData StatusOf(CardDataManager.CharaCardData card) =>
        new(card.charaCard.card_id, card.charaCard.level, card.maxLevel, card.charaCard.exp, card.charaCard.next_need_exp);

    static ResultSystem.CardStatusData StatusOf(CardDataManager.MemoryCardData card) =>
        new(card.memoryCard.card_id, card.memoryCard.level, card.maxLevel, card.memoryCard.exp, card.memoryCard.next_need_exp);

    static void PlayResultVoice(int stars)
    {
        var team = CharacterDataStorage.player;
        var line = stars switch
        {
            3 => VoiceId.battle015,
            2 => VoiceId.battle016,
            1 => VoiceId.battle017,
            _ => VoiceId.battle018,
        };
        BattleSoundSystem.PlayVoice(line, stars == 3 ? team.GetRandCharaId_priority() : team.GetRandCharaId(), -1, true);
    }

    /// <summary>A boss duel reports each team's power over all of the stage's tempers.</summary>
    static void AveragePowers()
    {
        var tempers = BattleSystem.stageData.stage.sins_list.list.Select(entry => entry.sin).ToArray();
        TeamDataManager.isBossAverage = true;
        TeamDataManager.mainSin = tempers.ElementAtOrDefault(0);
        TeamDataManager.subSin = [tempers.ElementAtOrDefault(1), tempers.ElementAtOrDefault(2)];
        BattleCards.Team(true)?.ParamCalculation();
        BattleCards.Team(false)?.ParamCalculation();
    }

    static QuestEndBattle Request(bool isWin, bool isMeetingDrawn)
    {
        var option = SceneBattle.Option;
        var post = new QuestEndBattleRequest
        {
            part_id = option.stageId,
            result_type = isWin ? Won : Lost,
            star = BattleSystem.GetMissionCnt(),
            score = ScoreController.player.totalScore,
            is_suggestion = isMeetingDrawn ? 1 : 0,
            total_parameter = BattleCards.Team(true)?.param?.Sum() ?? 0,
            enemy_parameter = BattleCards.Team(false)?.param?.Sum() ?? 0,
            chain_count = ActiveSkillController.instance.myMaxChainNum,
            battle_cut = option.IsBattleCut ? option.SkipType : 0,
        };
        if (TutorialManager.IsTutorialLess(TutorialType.Prologue, TutorialStep.TeamEdit2))
        {
            post.tutorial_type = (int)TutorialType.Prologue;
            post.tutorial_step = (int)TutorialStep.Touch;
            TutorialManager.SetTutorialStep(TutorialType.Prologue, TutorialStep.Touch, false);
        }
        return new() { post_data = post };
    }

    /// <summary>Each offer goes to the scene that shows it. Those that a lost duel left for later are no news for a winner.</summary>
    static void HandOutSales(bool isWin)
    {
        var waiting = isWin ? [] : SceneBattle.Option.guerillaSales;
        GuerillaSale.List[] Of(Func<SaleType, bool> isWanted) =>
            [
                .. GuerillaSaleDataManager
                    .sales.Where(sale => sale.Data != null && sale.MasterData != null && isWanted((SaleType)sale.SaleType))
                    .Select(sale => sale.Data!),
            ];
        QuestScene.Option.SetGuerillaSales(Of(type => type == SaleType.GuerillaAp));
        TouchScene.Option.SetGuerillaSales(Of(type => type == SaleType.Suggestion));
        var shownHere = Of(type => type is not (SaleType.Normal or SaleType.GuerillaAp or SaleType.Suggestion));
        SceneBattle.Option.SetGuerillaSales([.. waiting.Concat(shownHere).DistinctBy(sale => sale.sale_id)]);
    }
}
