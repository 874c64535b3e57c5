namespace KITRA.SceneQuest;

using KITRA.Network.Api;
using KITRA.SceneBattle;
using KITRA.Tutorial;
using LoginBonus = KITRA.SceneLoginBonus.SceneLoginBonus;
using TeamRow = KITRA.Network.Response.Team.List;

// The two calls that carry teams.
public static partial class ApiManager
{
    /// <summary>Sends nothing for no teams, which counts as a success.</summary>
    public static IEnumerator QuestSetTeam(TeamRow[]? team)
    {
        if (CalcTeamInfo(team) is not { } teams)
        {
            yield return new Outcome(Status.Success);
            yield break;
        }
        var call = new QuestSetTeam();
        call.post_data.team = teams;
        yield return Send(call, QueueType.Sync, withLoading: true);
        yield return new Outcome(call.Status);
    }

    public static IEnumerator QuestStartBattle(
        int part_id,
        int team_no,
        QuestStartBattleRequest.Item[] item,
        bool isTeamModify,
        int total_parameter,
        TeamRow[]? team,
        int tutorial_type,
        int tutorial_step,
        bool bAsync,
        int skipType,
        QuestStartBattleRequest.Campaign[]? campaign
    )
    {
        var call = new QuestStartBattle { IsDisplayModalIfFailed = false };
        call.post_data = new()
        {
            part_id = part_id,
            team_no = team_no,
            is_team_modify = isTeamModify ? 1 : 0,
            item = item,
            team = CalcTeamInfo(team) ?? [],
            tutorial_type = tutorial_type,
            tutorial_step = tutorial_step,
            total_parameter = total_parameter,
            battle_cut = skipType,
            campaign = campaign ?? [],
        };
        call.OnRequestFinish = _ =>
        {
            isNowConnecting = false;
            if (call.Status == Status.Success)
            {
                StepTutorial();
                return;
            }
            LastQuestStartStatus = call.Status;
            // The story before the duel tells of it itself, and ends.
            if (SceneQuest.Option.isAdvBattleLoaded)
                BattleSystem.ErrorStop();
        };
        yield return SendStart(call, bAsync, withLoading: false);
        yield return new Outcome(call.Status);
    }

    /// <summary>The server has taken the step with this very call.</summary>
    static void StepTutorial()
    {
        if (TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.TeamEdit1))
            TutorialManager.SetTutorialStep(TutorialType.Prologue, TutorialStep.Battle, false);
        else if (TutorialManager.IsTutorial(TutorialType.Quest, TutorialStep.TeamEdit2))
        {
            TutorialManager.SetTutorialStep(TutorialType.Quest, TutorialStep.End, false);
            LoginBonus.ResetLastLoginBonusTime();
        }
    }

    static QuestSetTeamRequest.Team[]? CalcTeamInfo(TeamRow[]? team) =>
        team is not { Length: > 0 }
            ? null
            :
            [
                .. team.Select(row => new QuestSetTeamRequest.Team
                {
                    team_no = row.no,
                    title = row.name,
                    chara_card = Slots(row.chara_id_list.Select(card => card.id)),
                    memory_card = Slots(row.memory_id_list.Select(card => card.id)),
                }),
            ];

    static QuestSetTeamRequest.Slot[] Slots(IEnumerable<int> cards) =>
        [.. cards.Select((id, i) => new QuestSetTeamRequest.Slot { no = i + 1, card_id = id })];
}
