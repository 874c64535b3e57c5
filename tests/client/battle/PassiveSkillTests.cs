namespace Tests.Client;

using KITRA.Network.Response;
using KITRA.SceneBattle;
using Shouldly;
using Xunit;
using static KITRA.Data.CardDataManager;
using static KITRA.SceneBattle.Character.CharacterControl.DanceType;
using static KITRA.SceneBattle.PassiveSkillController;
using Effect = KITRA.Network.PassiveSkillType;
using End = KITRA.Data.CardDataManager.PassiveSkillEndType;
using Restart = KITRA.Data.CardDataManager.PassiveSkillRestartType;
using Select = KITRA.Data.CardDataManager.PassiveSkillTargetSelect;
using Trigger = KITRA.Data.CardDataManager.PassiveSkillTrigger;

public sealed class PassiveSkillTests : DuelStage
{
    /// <summary>Of these trigger codes, those that make the player's centre dancer fire in a scene.</summary>
    int[] Firing(IEnumerable<int> codes, int at, Action scene) =>
        [
            .. codes.Where(code =>
            {
                SetUp(Team(Passive(Effect.great, trigger: (Trigger)code, at: at)));
                scene();
                return InForce != "";
            }),
        ];

    static IEnumerable<int> Codes(int first, int last) => Enumerable.Range(first, last - first + 1);

    // The first line is 3,500, so 700 points are 20 % of it.
    [Theory]
    [InlineData(700, 0, 20, new[] { 1, 3, 8, 9, 12, 14, 16, 18 })]
    [InlineData(700, 0, 21, new[] { 1, 8, 12, 16 })]
    [InlineData(0, 700, 20, new[] { 2, 4, 10, 11, 13, 15, 17, 19 })]
    [InlineData(0, 700, 21, new[] { 2, 10, 13, 17 })]
    [InlineData(0, 0, 0, new[] { 1, 2, 3, 4, 8, 9, 12, 14, 16, 18 })]
    public void Score_triggers(int player, int enemy, int at, int[] fired) =>
        Firing(Codes(1, 4).Concat(Codes(8, 19)), at, () =>
            {
                Player.ScoreVariation(player);
                Enemy.ScoreVariation(enemy);
                Passives.TimingScoreByTurnCheck();
                var situation = new ActiveSkillController.ActiveSkillUseSituation { activationCount = 1 };
                situation.SetData(true, 0, 1);
                Passives.TimingCheckActiveSkill(situation);
            })
            .ShouldBe(fired);

    // The uses in their order, P for the player and E for the enemy; chains count from two skills.
    [Theory]
    [InlineData("P0", true, new[] { 29, 30, 33, 34, 41, 42, 45, 46, 53 })]
    [InlineData("P1 E0", true, new[] { 33, 34, 35, 37, 39, 40, 45, 46, 47, 53, 54, 55 })]
    [InlineData("P1 E0", false, new[] { 33, 34, 35, 37, 39, 40, 49, 51, 52, 53, 54, 55 })]
    [InlineData("E0 P0", true, new[] { 29, 31, 32, 33, 35, 36, 37, 38, 39, 41, 43, 44, 45, 47, 48, 53, 54, 55 })]
    [InlineData("E0", false, new[] { 37, 38, 49, 50, 53 })]
    public void Active_skill_triggers(string uses, bool playerWins, int[] fired) =>
        Firing(Codes(29, 55), 2, () =>
            {
                var situation = new ActiveSkillController.ActiveSkillUseSituation
                {
                    activationCount = 1,
                    isPlayerWin = playerWins,
                };
                foreach (var use in uses.Split(' '))
                {
                    situation.SetData(use[0] == 'P', use[1] - '0', 1);
                    Passives.TimingCheckActiveSkill(situation);
                }
                Passives.TimingCheckActiveSkillAfterResult(situation);
            })
            .ShouldBe(fired);

    // The player is graded NICE (2) with two criticals, then the enemy GREAT (3) with one.
    [Theory]
    [InlineData(1, new[] { 22, 23, 24, 25 })]
    [InlineData(2, new[] { 22, 23, 25, 26, 28 })]
    [InlineData(3, new[] { 22, 25, 27, 28 })]
    public void Grade_and_critical_triggers(int at, int[] fired) =>
        Firing(Codes(22, 28), at, () =>
            {
                Passives.TimingCheckStatus(BattleSystem.ScoreGrade.NICE, Critical, Critical, Normal, true);
                Passives.TimingCheckStatus(BattleSystem.ScoreGrade.GREAT, Normal, Normal, Critical, false);
            })
            .ShouldBe(fired);

    [Theory]
    [InlineData(Trigger.everyTurn, 3, Restart.none, 0, "3 6 9")]
    [InlineData(Trigger.turn, 3, Restart.none, 0, "3")]
    [InlineData(Trigger.turn, 3, Restart.runTurn, 2, "3 5 7 9")]
    [InlineData(Trigger.remainingTurn, 3, Restart.none, 0, "8")]
    [InlineData(Trigger.time, 3, Restart.runTime, 6, "2 5 8")]
    [InlineData(Trigger.remainingTime, 5, Restart.none, 0, "8")]
    public void Skills_fire_in_the_turns_that_their_trigger_and_rest_allow(
        Trigger trigger,
        int at,
        Restart again,
        float wait,
        string turns
    )
    {
        SetUp(Team(Passive(Effect.appealUp, 1, trigger, at, again: again, wait: wait)));
        var fired = new List<int>();
        Passives.SetIconCreateAct(_ => fired.Add(BattleSystem.Instance.GetTurn()), null);
        Duel.Dance(Taps.None);
        string.Join(' ', fired).ShouldBe(turns);
    }

    // Fired after one second of the first turn; the last whole turn that still begins with the effect.
    [Theory]
    [InlineData(End.Time, 4, 3)]
    [InlineData(End.turn, 2, 2)]
    [InlineData(End.turnRoundUp, 2, 3)]
    [InlineData(End.ScoreChangeNum, 3, 3)]
    [InlineData(End.turn, -1, 10)]
    [InlineData(End.always, 9, 1)]
    public void Effects_end_by_their_rule(End end, float time, int lastTurn)
    {
        Start(Team(Passive(Effect.great, 1, Trigger.time, 1, end: end, time: time)));
        for (var turn = 2; turn <= 10; turn++)
        {
            PassToTurn(turn);
            (InForce != "").ShouldBe(turn <= lastTurn, $"turn {turn}");
        }
    }

    /// <summary>The skills of the game's cards and rivals at their first level.</summary>
    static IEnumerable<MasterPassiveSkill.List> GameSkills() =>
        new GameServer.Tables(Path.Combine(Pack.Source.FindRoot(), ".build", "tables"), DateTimeOffset.UnixEpoch)
            .Rows<MasterPassiveSkill.List>("master_passive_skill")
            .Where(skill => skill.level == 1);

    // Whoever falls behind mostly does so as the turn's last scores land: their own is reckoned by then.
    [Fact]
    public void Skills_for_whoever_is_behind_help_in_as_many_whole_turns_as_they_say()
    {
        foreach (var skill in GameSkills().Where(skill => skill.trigger_type == (int)Trigger.scoreDifferenceLose))
        {
            Start(Team(skill));
            PassToTime(18.2f);
            Enemy.ScoreVariation(1000);
            PassToTurn(1 + (int)skill.effect_time);
            InForce.ShouldNotBeEmpty(skill.info);
        }
    }

    [Theory]
    [InlineData(Effect.great, Effect.bad)]
    [InlineData(Effect.excellent, Effect.miss)]
    [InlineData(Effect.skillSpeedUp, Effect.skillSpeedDown)]
    public void What_a_troupe_has_for_the_whole_duel_is_back_once_the_opposite_is_over(Effect effect, Effect opposite)
    {
        var lasting = GameSkills()
            .Where(skill => skill.effect_type == (int)effect && skill is { effect_time: -1, target_num: WholeTeam })
            .Where(skill => skill.trigger_type != (int)Trigger.remainingTime)
            .ToList();
        lasting.ShouldNotBeEmpty();
        foreach (var skill in lasting)
        {
            Start(Team(skill), Team(Passive(opposite, 1, Trigger.turn, 2, Other, end: End.turn, time: 2)));
            PassToTurn(3);
            InForce.ShouldBe($"{opposite} P* 1");
            PassToTurn(4);
            InForce.ShouldStartWith($"{effect} P*", customMessage: skill.info);
        }
    }

    [Fact]
    public void A_refresh_for_the_whole_duel_clears_away_what_would_pass()
    {
        Fire(Team(Passive(Effect.appealUp, end: End.turn, time: 3), Passive(Effect.refresh)));
        InForce.ShouldBe("refresh P* 10");
    }

    [Fact]
    public void An_effect_of_a_lead_goes_with_the_score_change_after_the_lead_is_lost()
    {
        SetUp(Team(Passive(Effect.excellent, 5, Trigger.scoreDifference, 1000, end: End.scoreChangeTiming)));
        Player.ScoreVariation(1000);
        Enemy.ScoreVariation(1);
        InForce.ShouldBe("excellent P* 5");
        Enemy.ScoreVariation(1);
        InForce.ShouldBe("");
    }

    [Theory]
    [InlineData(Effect.appealUp, 10, Effect.appealUp, 5, "appealUp P* 10, appealUp P* 5")]
    [InlineData(Effect.excellent, 15, Effect.excellent, 10, "excellent P* 15")]
    [InlineData(Effect.excellent, 5, Effect.excellent, 10, "excellent P* 10")]
    [InlineData(Effect.excellent, 50, Effect.miss, 1, "miss P* 1")]
    [InlineData(Effect.frog, 1, Effect.skillBlock, 9, "frog P* 1")]
    [InlineData(Effect.counterBlock, 9, Effect.frog, 1, "frog P* 1")]
    [InlineData(Effect.paralysis, 9, Effect.sleep, 1, "sleep P* 1")]
    [InlineData(Effect.appealUp, 9, Effect.refresh, 1, "refresh P* 1")]
    [InlineData(Effect.refresh, 1, Effect.appealUp, 9, "refresh P* 1")]
    public void A_second_effect_on_a_target_adds_replaces_or_is_refused(
        Effect first,
        int firstValue,
        Effect second,
        int secondValue,
        string inForce
    )
    {
        Fire(Team(Passive(first, firstValue), Passive(second, secondValue)));
        InForce.ShouldBe(inForce);
    }

    [Theory]
    [InlineData(4, 3, 1, 0)]
    [InlineData(4, 3, 2, 1)]
    [InlineData(-1, 3, 2, 0)]
    [InlineData(3, -1, 2, 1)]
    public void Of_two_equally_strong_effects_the_longer_stays(float first, float second, int secondsTurn, int owner)
    {
        Start(
            Team(
                Passive(Effect.great, end: End.turn, time: first),
                Passive(Effect.great, 10, Trigger.turn, secondsTurn, end: End.turn, time: second)
            )
        );
        PassToTurn(2);
        Passives.ValidSkills.Single().charaNo.ShouldBe(owner);
    }

    [Fact]
    public void A_refresh_on_a_slot_shields_only_that_slot_from_team_effects()
    {
        Fire(Team(Passive(Effect.appealUp, 20), Passive(Effect.skillPowerUp, 7), Passive(Effect.refresh, targets: 1)));
        new[] { WholeTeam, 0, 2 }.Select(slot => Passives.OfSlot(SkillInfluence.appeal, true, slot)).ShouldBe([20, 20, 0]);
        Passives.OfSlot(SkillInfluence.skillPower, true, 2).ShouldBe(7);
    }

    [Theory]
    [InlineData(Select.strong, 1, "E1")]
    [InlineData(Select.weak, 1, "E0")]
    [InlineData(Select.boss, 1, "E0")]
    [InlineData(Select.rand, 2, "E0 E1")]
    [InlineData(Select.rand, 9, "E0 E1")]
    public void Targets_are_never_an_empty_place(Select select, int count, string targets)
    {
        for (var seed = 0; seed < 8; seed++)
        {
            Fire(
                Team(Passive(Effect.poison, team: Other, targets: count, select: select)),
                [new(20), new(50)],
                isBoss: true,
                seed
            );
            string.Join(' ', Passives.ValidSkills.Select(x => $"E{x.targetCharaNo}").Order()).ShouldBe(targets);
        }
    }

    [Fact]
    public void A_skill_whose_roll_fails_is_spent()
    {
        var never = Passive(Effect.great);
        never.probability = -1;
        Fire(Team(never));
        (InForce, Passives.WaitingSkills.Count).ShouldBe(("", 0));
    }

    [Theory]
    [InlineData(PassiveSkillPremiseType.stageAttr, new[] { 1, 2 }, 12)]
    [InlineData(PassiveSkillPremiseType.boss, new int[0], 10)]
    [InlineData(PassiveSkillPremiseType.stageID, new[] { 5 }, 11)]
    [InlineData(PassiveSkillPremiseType.chara, new[] { 1, 2, 3 }, 12)]
    [InlineData(PassiveSkillPremiseType.charaAll, new[] { 1, 4 }, 10)]
    [InlineData(PassiveSkillPremiseType.OnlyCharaAttr, new[] { Gluttony }, 11)]
    [InlineData(PassiveSkillPremiseType.charaAttrNum, new[] { 2 }, 10)]
    public void A_premise_adds_its_step_once(PassiveSkillPremiseType premise, int[] operands, int value)
    {
        var skill = Passive(Effect.great);
        skill.condition_type = (int)premise;
        skill.condition_trigger_value.list =
        [
            .. operands.Select(operand => new KITRA.Network.Response.MasterPassiveSkill.List.ConditionTriggerValue.List
            {
                value = operand,
            }),
        ];
        skill.condition_value.list = [new() { value = 1 }, new() { value = 2 }];
        Fire(Team(skill));
        InForce.ShouldBe($"great P* {value}");
    }

    [Theory]
    [InlineData(Trigger.myTeamTargetSkill, (int)Effect.miss, "excellent P* 10")]
    [InlineData(Trigger.myScore, 0, "")]
    public void A_cancel_brings_back_what_was_replaced_only_in_the_same_pass(Trigger trigger, int at, string inForce)
    {
        Fire(
            Team(Passive(Effect.excellent), Passive(Effect.effectCancel, (int)Effect.miss, trigger, at)),
            Team(Passive(Effect.miss, team: Other))
        );
        Passives.TimingCheck();
        InForce.ShouldBe(inForce);
    }

    [Fact]
    public void A_cancel_does_not_act_again_at_the_end_of_a_later_exchange()
    {
        Start(
            [new(40, Passive(Effect.appealUp, trigger: Trigger.turn, at: 2), Seconds: 3)],
            Team(Passive(Effect.effectCancel, (int)Effect.appealUp, team: Other))
        );
        PassToTime(16.5f);
        BattleSystem.PlaySkill(0);
        SimulatedDuel.PassUntil(() => !Skills.isUseSkill);
        InForce.ShouldBe("appealUp P* 10");
    }

    [Fact]
    public void A_reflect_sends_a_state_back_and_it_shows_there()
    {
        SetUp(
            Team(Passive(Effect.reflect, (int)Effect.frog, targets: 1)),
            Team(Passive(Effect.frog, team: Other, targets: 1, select: Select.strong))
        );
        var shown = new List<(bool, int, Effect)>();
        Passives.stateAction = (side, slot, state) => shown.Add((side, slot, state));
        Passives.StartTimingCheck();
        InForce.ShouldBe("reflect P0 29, frog E0 10");
        shown.ShouldBe([(false, 0, Effect.frog)]);
        Passives.CheckImageChangeSkill().ShouldBe([29]);
    }

    [Fact]
    public void Sleep_from_the_middle_of_a_turn_begins_with_the_next_one()
    {
        SetUp(Team(Passive(Effect.sleep, 1, Trigger.time, 1, targets: 1, end: End.turnRoundUp, time: 1)));
        var shownInTurns = new List<int>();
        Passives.stateAction = (_, _, _) => shownInTurns.Add(BattleSystem.Instance.GetTurn());
        BattleSystem.BootBattle();
        PassToTime(18.5f);
        Passives.IsParalysed(true, 0).ShouldBeFalse();
        PassToTurn(2);
        Passives.IsParalysed(true, 0).ShouldBeTrue();
        PassToTurn(4);
        shownInTurns.ShouldBe([2]);
    }

    [Theory]
    [InlineData(WholeTeam, "P*")]
    [InlineData(1, "P0")]
    public void An_extension_on_a_troupe_lengthens_its_effects_but_not_the_card_nor_one_without_end(int targets, string target)
    {
        var brief = Passive(Effect.appealUp, 1, Trigger.turn, 1, targets: targets, end: End.turn, time: 2);
        Start(
            Team(
                brief,
                Passive(Effect.effectExtendedTime, (int)Effect.appealUp, Trigger.turn, 1, time: 3),
                Passive(Effect.appealUp, 2)
            )
        );
        PassToTurn(5);
        InForce.ShouldBe($"appealUp P* 2, appealUp {target} 1");
        PassToTurn(6);
        (InForce, brief.effect_time).ShouldBe(("appealUp P* 2", 2));
    }

    [Fact]
    public void An_extension_waits_until_it_can_extend_something()
    {
        const int Power = (int)Effect.appealUp;
        Fire(Team(Passive(Effect.appealUp), Passive(Effect.effectExtendedTime, Power, Trigger.myTeamTargetSkill, Power)));
        Passives.WaitingSkills.Count.ShouldBe(1);
    }

    [Fact]
    public void Instant_effects_act_once_on_the_owners_side_even_when_they_fire_further_skills()
    {
        Fire(
            enemy: Team(
                Passive(Effect.scoreUp, 300, team: Other),
                Passive(Effect.skillGaugeUp, 2),
                Passive(Effect.scoreUp, 5, Trigger.myScore, 1, again: Restart.always)
            )
        );
        (Player.totalScore, Enemy.totalScore, InForce).ShouldBe((0, 305, ""));
        Skills.RemainingTime(2, false).ShouldBe(997);
    }

    [Fact]
    public void Skills_that_answer_each_other_come_to_an_end()
    {
        Fire(
            Team(
                Passive(Effect.appealUp, 1),
                Passive(Effect.appealDown, 2, Trigger.eitherTargetSkill, (int)Effect.appealUp, again: Restart.always),
                Passive(Effect.appealUp, 3, Trigger.eitherTargetSkill, (int)Effect.appealDown, again: Restart.always)
            )
        );
        InForce.ShouldBe("appealUp P* 1, appealDown P* 2, appealUp P* 3");
    }

    [Fact]
    public void Skill_power_counts_for_its_exchange_only()
    {
        Start([
            new(
                40,
                Passive(Effect.skillPowerUp, 50, Trigger.mySkill, targets: 1, end: End.activeSkillEnd, again: Restart.always),
                1
            ),
        ]);
        PassToTime(18.5f);
        BattleSystem.PlaySkill(0);
        SimulatedDuel.PassUntil(() => !Skills.isUseSkill);
        Duel.Screen.Shown.ShouldContain("cut-in player 0 120");
        Duel.Screen.Shown.ShouldContain("exchange 72 -48");
        InForce.ShouldBe("");
    }

    [Theory]
    [InlineData(Effect.refresh, 1, false, 1, 8)]
    [InlineData(Effect.refresh, 1, true, 2, 10)]
    [InlineData(Effect.effectCancel, 9, false, 3, 4)]
    [InlineData(Effect.effectCancel, 29, false, 4, 11)]
    [InlineData(Effect.effectCancel, 5, false, 0, 0)]
    [InlineData(Effect.effectExtendedTime, 4, false, 6, 8)]
    [InlineData(Effect.reflect, 1, false, 13, 1)]
    [InlineData(Effect.reflect, 0, false, 0, 0)]
    [InlineData(Effect.skillPowerUp, 1, false, 7, 5)]
    [InlineData(Effect.criticalBonusUp, 1, false, 12, 1)]
    public void Icons_name_the_effect(Effect effect, int value, bool onOthers, int category, int number)
    {
        SetUp([new(40, Passive(effect, value, team: onOthers ? Other : default), Ratio: 49)]);
        GetSkillIconNo(1, TieType.chara, out var shownCategory, out var shownNumber);
        (shownCategory, shownNumber).ShouldBe((category, number));
        GetSkillIconNo(1, TieType.activeSkill, out shownCategory, out shownNumber);
        (shownCategory, shownNumber).ShouldBe((11, 6));
    }
}
