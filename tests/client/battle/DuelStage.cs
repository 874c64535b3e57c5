namespace Tests.Client;

using KITRA.Data;
using KITRA.Network;
using KITRA.Network.Response;
using KITRA.SceneBattle;
using KITRA.Tutorial;
using static KITRA.Data.CardDataManager;

/// <summary>A duel between hand-made cards whose statuses are round numbers: 40, 30 and 30 on both sides unless a test says otherwise.</summary>
public abstract class DuelStage : StoreStage
{
    /// <summary>A dancer: status, a passive skill, and the seconds, percent and ratio of the active skill.</summary>
    protected sealed record Dancer(
        int Status,
        MasterPassiveSkill.List? Passive = null,
        float Seconds = 999,
        int Value = 200,
        int Ratio = 60,
        int Sin = Gluttony
    );

    protected const int Gluttony = 6;
    protected const int WholeTeam = -1;
    protected const PassiveSkillTargetTeam Other = PassiveSkillTargetTeam.another;

    SimulatedDuel? duel;

    private protected SimulatedDuel Duel => duel!;
    protected static PassiveSkillController Passives => PassiveSkillController.instance;
    protected static ActiveSkillController Skills => ActiveSkillController.instance;
    protected static ScoreController Player => ScoreController.player;
    protected static ScoreController Enemy => ScoreController.enemy;

    /// <summary>A team with these passive skills on its first dancers.</summary>
    protected static Dancer[] Team(params MasterPassiveSkill.List?[] passives) =>
        [
            new(40, passives.ElementAtOrDefault(0)),
            new(30, passives.ElementAtOrDefault(1)),
            new(30, passives.ElementAtOrDefault(2)),
        ];

    /// <summary>A sure skill that fires once at the start and lies on its own whole team for ever.</summary>
    protected static MasterPassiveSkill.List Passive(
        PassiveSkillType effect,
        int value = 10,
        PassiveSkillTrigger trigger = PassiveSkillTrigger.start,
        int at = 0,
        PassiveSkillTargetTeam team = PassiveSkillTargetTeam.my,
        int targets = WholeTeam,
        PassiveSkillTargetSelect select = PassiveSkillTargetSelect.my,
        PassiveSkillEndType end = PassiveSkillEndType.Time,
        float time = -1,
        PassiveSkillRestartType again = PassiveSkillRestartType.none,
        float wait = 0
    ) =>
        new()
        {
            level = 1,
            probability = 100,
            effect_type = (int)effect,
            value = value,
            trigger_type = (int)trigger,
            trigger_value = at,
            target_team = (int)team,
            target_num = targets,
            target_select_type = (int)select,
            end_type = (int)end,
            effect_time = time,
            reuse_type = (int)again,
            run_time = wait,
        };

    /// <summary>Sets a duel up without starting it. Its lines are at 3,500, 5,500 and 7,000 unless the first is given.</summary>
    protected void SetUp(
        Dancer[]? player = null,
        Dancer[]? enemy = null,
        bool isBoss = false,
        int firstLine = 3500,
        int seed = 1,
        TutorialStep prologue = TutorialStep.End
    )
    {
        duel?.Dispose();
        var cards = (player ?? Team()).Select((dancer, slot) => (Id: 1 + slot, Dancer: dancer)).ToList();
        var rivals = (enemy ?? Team()).Select((dancer, slot) => (Id: 11 + slot, Dancer: dancer)).ToList();
        var all = cards.Concat(rivals).ToList();
        foreach (var (id, dancer) in all)
            dancer.Passive?.passive_skill_id = id;

        Master = new();
        // An absent quest table leaves the last one in force, in whose first chapters rivals never counter.
        MasterQuestDataManager.Set(new() { list = [] });
        Master.master_chara_card.list = [.. all.Select(card => CardRow(card.Id, card.Dancer))];
        Master.master_passive_skill.list = [.. all.Select(card => card.Dancer.Passive).OfType<MasterPassiveSkill.List>()];
        Master.master_active_skill.list =
        [
            .. all.Select(card => new MasterActiveSkill.List
            {
                active_skill_id = card.Id,
                level = 1,
                necessary_time = card.Dancer.Seconds,
                skill_value = card.Dancer.Value,
                skill_raito = card.Dancer.Ratio,
            }),
        ];
        CardDataManager.AllReset();
        SetCard(
            new()
            {
                list =
                [
                    .. cards.Select(card => new CharaCard.List
                    {
                        card_id = card.Id,
                        skill_level = 1,
                        param_glutony = Appeal(card.Dancer),
                    }),
                ],
            }
        );

        // No card has anything of the stage's attributes, so appeal and status stay as given.
        var stage = new MasterBattleStage.List
        {
            id = 5,
            is_boss = isBoss ? 1 : 0,
            value_lv1 = firstLine,
            value_lv2 = firstLine * 4 / 7,
            value_lv3 = firstLine * 3 / 7,
            sins_list = new() { list = [new() { sin = 1 }, new() { sin = 2 }] },
            chara_id_list = new()
            {
                list =
                [
                    .. rivals.Select(card => new MasterBattleStage.List.CharaIdList.List
                    {
                        card_id = card.Id,
                        level = 1,
                        skill_level = 1,
                    }),
                ],
            },
        };
        duel = new(stage, cards.Select(card => card.Id), [], seed, prologue: prologue);
    }

    static int Appeal(Dancer dancer) => dancer.Status * 1000 / 12 + 10;

    static MasterCharaCard.List CardRow(int id, Dancer dancer) =>
        new()
        {
            card_id = id,
            chara_id = id < 10 ? id : 0,
            rarity = 1,
            active_skill_id = id,
            passive_skill_id = dancer.Passive?.passive_skill_id ?? 0,
            param_glutony = Appeal(dancer),
            max_param_glutony = Appeal(dancer),
            type_envy = dancer.Sin == 3 ? 1 : 0,
            type_sloth = dancer.Sin == 7 ? 1 : 0,
        };

    protected void Start(Dancer[]? player = null, Dancer[]? enemy = null, bool isBoss = false, int firstLine = 3500, int seed = 1)
    {
        SetUp(player, enemy, isBoss, firstLine, seed);
        BattleSystem.BootBattle();
    }

    /// <summary>Fires the skills of the start only; no turn runs.</summary>
    protected void Fire(Dancer[]? player = null, Dancer[]? enemy = null, bool isBoss = false, int seed = 1)
    {
        SetUp(player, enemy, isBoss, seed: seed);
        Passives.StartTimingCheck();
    }

    protected static void PassToTurn(int turn) => SimulatedDuel.PassUntil(() => BattleSystem.Instance.GetTurn() == turn);

    protected void PassToTime(float secondsLeft) => SimulatedDuel.PassUntil(() => Duel.Timer.GetTime() <= secondsLeft);

    /// <summary>The effects in force, each as "effect side slot value"; slot * is the whole team.</summary>
    protected static string InForce =>
        string.Join(
            ", ",
            Passives.ValidSkills.Select(x =>
                $"{x.Effect} {(x.isTargetPlayer ? "P" : "E")}{(x.targetCharaNo == WholeTeam ? "*" : x.targetCharaNo)} {x.value}"
            )
        );

    public override void Dispose()
    {
        duel?.Dispose();
        base.Dispose();
        GC.SuppressFinalize(this);
    }
}
