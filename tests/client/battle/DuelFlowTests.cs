namespace Tests.Client;

using Engine;
using KITRA.Network.Response;
using KITRA.SceneBattle;
using KITRA.SceneBattle.Character;
using KITRA.SceneBattle.UI;
using KITRA.Tutorial;
using Shouldly;
using VemraUtil;
using Xunit;
using static KITRA.Data.CardDataManager;
using static KITRA.SceneBattle.BattleSystem;
using static Tests.Client.SimulatedDuel;
using Effect = KITRA.Network.PassiveSkillType;
using Trigger = KITRA.Data.CardDataManager.PassiveSkillTrigger;

public sealed class DuelFlowTests : DuelStage
{
    const int Envy = 3;

    List<string> Shown(string kind) => Duel.Screen.Shown.FindAll(line => line.StartsWith(kind));

    [Theory]
    [InlineData(false, 10)]
    [InlineData(true, 20)]
    public void An_untouched_duel_scores_every_turn_until_time_is_up(bool isBoss, int turns)
    {
        SetUp(isBoss: isBoss);
        Duel.Dance(Taps.None).ShouldBeFalse();
        (BattleSystem.Instance.GetTurn(), Shown("score player").Count, Shown("score enemy").Count).ShouldBe(
            (turns, turns, turns)
        );
        (IsBattleTimeup, Duel.Timer.GetTime(), isFever).ShouldBe((true, 0, false));
        Shown("stage").ShouldBe(isBoss ? ["stage 2"] : []);
    }

    [Fact]
    public void The_same_seed_gives_the_same_duel()
    {
        string Story(int seed)
        {
            SetUp([new(40, Seconds: 5), new(30, Seconds: 7)], [new(40, Seconds: 6, Sin: 7), new(30, Seconds: 6)], seed: seed);
            Duel.Dance(Taps.Casual);
            return string.Join(' ', Duel.Screen.Shown.Concat(Duel.Sounds));
        }
        Story(4).ShouldBe(Story(4));
        Story(4).ShouldNotBe(Story(5));
    }

    [Fact]
    public void A_full_gauge_ends_the_turn_and_the_duel_at_once()
    {
        SetUp(enemy: [new(10)], firstLine: 140);
        Duel.Dance(Taps.None).ShouldBeTrue();
        (BattleSystem.Instance.GetTurn(), Shown("score enemy").Count, GetMissionCnt(), IsBattleTimeup).ShouldBe((3, 2, 3, false));
        Duel.Sounds.Count(sound => sound == "battle037").ShouldBe(1);
    }

    [Fact]
    public void A_rival_whose_ring_fills_as_a_fever_begins_waits_until_its_sign_has_gone()
    {
        SetUp(enemy: [new(40, Seconds: 32)], isBoss: true, seed: 2);
        BootBattle();
        PassUntil(() => Shown("fever").Count > 0);
        SimulatedDuel.Pass(DuelClips.Length("Fever") - .1f);
        Skills.isUseSkill.ShouldBeFalse();
        SimulatedDuel.Pass(.2f);
        Skills.isUseSkill.ShouldBeTrue();
    }

    [Fact]
    public void Retiring_loses_and_takes_the_glow_sticks_and_a_skipped_duel_has_three_stars()
    {
        Start();
        CharacterDataStorage.player.teamData.setCyalumes[0] = 31;
        Player.ScoreVariation(6000);
        RetireBattle();
        (IsWin(), IsInBattle, IsBattleFinish, CharacterDataStorage.player.teamData.setCyalumes[0]).ShouldBe(
            (false, false, true, 0)
        );

        SetUp();
        CutBattle();
        (GetMissionCnt(), Player.totalScore, IsInBattle).ShouldBe((3, 7000, false));
    }

    [Fact]
    public void Full_rings_call_only_where_they_beat_the_rivals()
    {
        void Use(bool isPlayer, int slot, params RingCall[] calls)
        {
            Skills.UseActiveSkill(slot, isPlayer);
            Enumerable
                .Range(0, 3)
                .Where(ring => Skills.RemainingRatio(ring, true) >= 1)
                .Select(Skills.CallOf)
                .ShouldBe(calls, $"{(isPlayer ? "ours" : "theirs")} {slot}");
        }
        void StartFull(int rival, MasterPassiveSkill.List? ofFirst = null)
        {
            Start(Team(ofFirst), [new(rival), new(10), new(30)]);
            for (var slot = 0; slot < 3; slot++)
                Skills.AddSkillTime(true, slot, 999);
        }

        // Ours are worth 80, 60 and 60.
        StartFull(60);
        Use(false, 0, RingCall.Both, RingCall.Both, RingCall.Save);
        Use(false, 1, RingCall.Both, RingCall.Both, RingCall.Save);
        Use(true, 0, RingCall.Answer, RingCall.Answer);
        Use(true, 2, RingCall.Join);
        Use(false, 2, RingCall.Answer);

        StartFull(100);
        Use(false, 0, RingCall.All, RingCall.All, RingCall.All);
        Use(true, 1, RingCall.Both, RingCall.Both);
        StartFull(101);
        Use(false, 0, RingCall.Ready, RingCall.Ready, RingCall.Ready);

        // A skill that is stronger as an answer may do alone.
        var comeback = Passive(Effect.skillPowerUp, 50, Trigger.mySkillCounter, targets: 1);
        StartFull(45, comeback);
        Use(false, 0, RingCall.Answer, RingCall.Save, RingCall.Save);

        // A rival whose ring is full joins in, too.
        StartFull(30);
        Skills.AddSkillTime(false, 2, 999);
        Use(false, 0, RingCall.Both, RingCall.Both, RingCall.Save);

        // A tie goes to whoever answers.
        StartFull(35);
        Use(false, 0, RingCall.Answer, RingCall.Save, RingCall.Save);
        StartFull(60);
        Use(true, 1, RingCall.Join, RingCall.Join);
        Use(false, 2, RingCall.Answer, RingCall.Answer);
    }

    [Theory]
    [InlineData(7, 8, 10, 99, 39, "Save 7, Both 8, All 10")]
    [InlineData(8, 13, 99, 99, 39, "Save 8, Ready 13, Both 15")]
    [InlineData(8, 13, 99, 99, 70, "Save 8, Ready 13")] // the rival only waits to answer, and wins a tie
    [InlineData(8, 99, 99, 99, 39, "Save 8, Tap 15")]
    [InlineData(8, 99, 99, 99, 40, "Save 8")]
    [InlineData(9, 9, 9, 6, 39, "All 9, Ready 10, Both 15")] // one is locked after 10 seconds, before the rival's ring is full
    [InlineData(9, 9, 9, 8, 39, "Ready 9, Both 15")] // after 14 seconds
    public void Two_full_rings_call_unless_it_is_better_to_wait_for_the_rivals(
        float first,
        float second,
        float third,
        int turnsBetweenLocks,
        int rival,
        string calls
    )
    {
        const int rivalsRing = 12;
        var locks = Passive(
            Effect.scarecrow,
            trigger: Trigger.everyTurn,
            at: turnsBetweenLocks,
            team: Other,
            targets: 1,
            select: PassiveSkillTargetSelect.weak
        );
        Start(
            [new(40, Seconds: first), new(30, Seconds: second), new(30, Seconds: third)],
            [new(rival, locks, Seconds: rivalsRing, Sin: Envy)]
        );
        var said = new List<string>();
        PassUntil(() =>
        {
            if (Skills.RemainingRatio(0, true) >= 1 && said.LastOrDefault()?.StartsWith($"{Skills.CallOf(0)} ") != true)
                said.Add($"{Skills.CallOf(0)} {battleTimeCon - Duel.Timer.GetTime():0}");
            return IsBattleFinish;
        });
        string.Join(", ", said).ShouldBe(calls);
    }

    [Theory]
    [InlineData(Effect.sleep, 3, 10, Effect.appealUp, "Save")] // awake after 4 seconds, full after 14
    [InlineData(Effect.sleep, 6, 10, Effect.appealUp, "Save")] // full too late, but a rival can be answered
    [InlineData(Effect.sleep, 6, 10, Effect.counterBlock, "Tap")]
    [InlineData(Effect.skillBlock, 6, 10, Effect.counterBlock, "Save")] // free after 10 seconds, and meanwhile the ring fills
    [InlineData(Effect.skillBlock, 9, 10, Effect.counterBlock, "Tap")]
    public void A_lone_full_ring_is_kept_only_while_that_can_bring_something(
        Effect lockOfOther,
        int turns,
        int fillsIn,
        Effect onFirst,
        string call
    )
    {
        var locked = Passive(lockOfOther, targets: 1, end: PassiveSkillEndType.turn, time: turns);
        Start(
            [new(40, Passive(onFirst, targets: 1), Seconds: 4), new(30, locked, fillsIn), new(30)],
            [new(40, Seconds: 12, Sin: Envy)]
        );
        var said = new HashSet<RingCall>();
        PassUntil(() =>
        {
            if (Skills.RemainingRatio(0, true) >= 1)
                said.Add(Skills.CallOf(0));
            return Duel.Timer.GetTime() < 12.5f;
        });
        string.Join(", ", said).ShouldBe(call);
    }

    [Fact]
    public void The_second_tap_of_a_double_tap_on_a_heart_keeps_the_skill_of_the_dancer_behind_it()
    {
        using var stage = new Screens.Stage();
        Start();
        Skills.AddSkillTime(true, 2, 999);
        var canvas = Node.Create("Canvas").Add<Canvas>().Node;
        var dancer = Node.Create("Dancer", canvas);
        dancer.Size = new(200, 400);
        dancer.Tag = Tag.Player_Pos_Right;
        dancer.Add<TouchArea>();
        dancer.Add<CharacterCollider>();
        var heart = Templates.Load<BattleHeartUI>("Battle/Heart", canvas)!;
        heart.Init(2, 10, null, static gone => gone.Node.Active = false);
        bool UsesSkillAfterTap()
        {
            var centre = Screen.Size / 2;
            DeviceState.PointerDown(centre.X, centre.Y);
            SimulatedDuel.Pass(.05f);
            DeviceState.PointerUp(centre.X, centre.Y);
            SimulatedDuel.Pass(.1f);
            return Skills.isUseSkill;
        }

        heart.Get();
        UsesSkillAfterTap().ShouldBeFalse();
        SimulatedDuel.Pass(.4f);
        UsesSkillAfterTap().ShouldBeTrue();
    }

    [Fact]
    public void A_start_that_failed_beforehand_ends_the_duel_without_a_turn()
    {
        SetUp();
        isErrorEnd = true;
        BootBattle();
        PassUntil(() => IsOver);
        BattleSystem.Instance.GetTurn().ShouldBe(0);
    }

    [Fact]
    public void A_pause_holds_the_countdown_and_does_not_outlive_the_duel()
    {
        Start();
        PauseBattle();
        SimulatedDuel.Pass(.1f);
        var held = Duel.Timer.GetTime();
        SimulatedDuel.Pass(3);
        Duel.Timer.GetTime().ShouldBe(held);
        Duel.Dispose();
        (BattlePauser.IsPause, Clock.TimeScale).ShouldBe((false, 1));
    }

    [Fact]
    public void A_pause_holds_a_skill_film_at_its_picture()
    {
        Start();
        var film = Duel.Screen.Node.Add<MediaPlayer>();
        film.Events.Add(what =>
        {
            if (what == MovieEvent.ReadyToPlay)
                film.Play();
        });
        film.Open("none");
        PassUntil(() => film.Position > 0);
        PauseBattle();
        SimulatedDuel.Pass(.1f);
        var held = film.Position;
        SimulatedDuel.Pass(1);
        film.Position.ShouldBe(held);
        ResumeBattle();
        SimulatedDuel.Pass(1);
        film.Position.ShouldBe(held + 1, .1);
    }

    [Fact]
    public void A_chain_against_a_counter_stops_the_countdown_and_moves_both_totals()
    {
        Start([new(40, Seconds: 1), new(30, Seconds: 1, Ratio: 80), new(30)], [new(50, Seconds: 1, Sin: Envy)]);
        PassToTime(18.5f);
        PlaySkill(2);
        Skills.isUseSkill.ShouldBeFalse("that ring is not full");
        Duel.Screen.HeartCount = 1;
        PlaySkill(0);
        var stopped = Duel.Timer.GetTime();
        SimulatedDuel.Pass(.3f);
        PlaySkill(1);
        PassUntil(() => !Skills.isUseSkill);

        Duel.Timer.GetTime().ShouldBe(stopped);
        Shown("cut-in").ShouldBe(["cut-in player 0 80", "cut-in player 1 60", "cut-in enemy 0 100 counter"]);
        // 140 beats 100; with the bonus of three skills it is 168, of which the player gains 70 %.
        Shown("exchange").ShouldBe(["exchange 117 -51"]);
        Skills.myMaxChainNum.ShouldBe(3);
        Duel.Sounds.Where(sound => sound.StartsWith("battle010_")).ShouldBe(["battle010_01", "battle010_02", "battle010_03"]);
        Duel.Sounds.ShouldContain("vo910_battle007_01");
        PassUntil(Duel.Timer.IsMove);
    }

    [Fact]
    public void In_the_first_duel_no_rival_uses_a_skill_before_the_player_has_learned_to()
    {
        SetUp([new(40, Seconds: 3)], [new(40, Seconds: 1)], prologue: TutorialStep.Battle);
        BootBattle();
        PassToTime(16);
        PassUntil(() => Duel.Screen.HeartCount == 0);
        Shown("cut-in").ShouldBeEmpty("the lesson could halt the rival in the middle of a skill");
        BattleTutorialController.instance.SkillGaugeStep(Duel.Screen.Node, 0);
        SimulatedDuel.Pass(2);
        Skills.isUseSkill.ShouldBeFalse("the lesson waits for the player's tap");
        PlaySkill(0);
        SimulatedDuel.Pass(.5f);
        (Skills.isFirstPlayer, Skills.IsAlreadyWait(0, false)).ShouldBe((true, true));
    }

    [Fact]
    public void A_tap_while_the_last_dancer_steps_back_is_not_lost()
    {
        Start([new(40, Seconds: 1), new(30, Seconds: 1)]);
        PassToTime(18.5f);
        PlaySkill(0);
        PassUntil(() => !Skills.isUseSkill);
        PlaySkill(1);
        Skills.isUseSkill.ShouldBeFalse();
        SimulatedDuel.Pass(.5f);
        Skills.IsAlreadyWait(1, true).ShouldBeTrue();
    }

    [Fact]
    public void A_tied_exchange_costs_the_side_that_opened_it()
    {
        Start([new(50, Seconds: 1)], [new(50, Seconds: 1, Sin: Envy)]);
        PassToTime(18.5f);
        PlaySkill(0);
        PassUntil(() => !Skills.isUseSkill);
        Shown("exchange").ShouldBe(["exchange -44 66"]);
        Duel.Sounds.ShouldContain("vo001_battle013");
    }

    [Theory]
    [InlineData(Effect.appealUp, true, true)]
    [InlineData(Effect.counterBlock, true, false)]
    [InlineData(Effect.skillBlock, false, false)]
    [InlineData(Effect.paralysis, false, false)]
    public void Effects_keep_a_full_ring_from_opening_or_answering(Effect effect, bool mayOpen, bool mayAnswer)
    {
        foreach (var isAnswer in new[] { false, true })
        {
            Start([new(40, Passive(effect), Seconds: .1f)], [new(40, Seconds: isAnswer ? .2f : 999)]);
            SimulatedDuel.Pass(.35f);
            PlaySkill(0);
            Skills.IsAlreadyWait(0, true).ShouldBe(isAnswer ? mayAnswer : mayOpen);
        }
    }

    [Fact]
    public void Rings_charge_by_their_speed_and_not_in_sleep()
    {
        Start([
            new(40, Passive(Effect.skillSpeedUp, 50, targets: 1), 10),
            new(30, Passive(Effect.sleep, targets: 1), 10),
            new(30, Seconds: 10),
        ]);
        PassToTime(16);
        new[] { 0, 1, 2 }.Select(slot => Skills.RemainingRatio(slot, true)).ShouldBe([.6f, 0, .4f], .01);
    }

    [Fact]
    public void A_skill_used_during_the_announcement_of_fever_costs_no_time()
    {
        // Dancers who never score above their status leave no hearts out, and most boss duels then have a fever.
        Start([new(0, Seconds: 1)], isBoss: true);
        PassUntil(() => Shown("fever").Count > 0);
        Duel.Sounds[^1].ShouldBe("battle042");
        var stopped = Duel.Timer.GetTime();
        PlaySkill(0);
        PassUntil(() => !Skills.isUseSkill);
        (Duel.Timer.GetTime(), BattleSystem.Instance.GetTurn()).ShouldBe((stopped, 16));
        PassUntil(() => IsOver);
        BattleSystem.Instance.GetTurn().ShouldBe(20);
    }

    [Fact]
    public void A_rival_who_had_to_wait_for_the_change_of_stage_acts_after_it()
    {
        Start(enemy: [new(40, Seconds: 1)], isBoss: true);
        Duel.Screen.HeartCount = 1; // keeps the rivals from acting before
        PassUntil(() => Shown("stage").Count > 0);
        Duel.Screen.HeartCount = 0;
        PassUntil(() => Skills.isUseSkill || BattleSystem.Instance.GetTurn() == 12);
        Skills.isUseSkill.ShouldBeTrue();
    }

    [Fact]
    public void No_skill_is_taken_while_the_boss_changes_the_stage()
    {
        Start([new(40, Seconds: 1)], isBoss: true);
        PassUntil(() => Shown("stage").Count > 0);
        PlaySkill(0);
        Skills.isUseSkill.ShouldBeFalse();
        (stageData.mainSins, stageData.subSins![0]).ShouldBe((2, 1));
    }
}
