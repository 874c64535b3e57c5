namespace Tests.Client;

using KITRA.SceneBattle;
using Shouldly;
using Xunit;
using static KITRA.Data.CardDataManager;
using static KITRA.SceneBattle.BattleSystem;
using static KITRA.SceneBattle.Character.CharacterControl.DanceType;
using Effect = KITRA.Network.PassiveSkillType;

public sealed class ScoringTests : DuelStage
{
    /// <summary>The grades of the rolls 0 to 99 as runs: "NICE 67, GREAT 33".</summary>
    static string Bands() =>
        string.Join(
            ", ",
            Enumerable.Range(0, 100).GroupBy(roll => GradeOfRoll(true, roll)).Select(band => $"{band.Key} {band.Count()}")
        );

    [Theory]
    [InlineData(Effect.appealUp, 1, Effect.appealUp, 1, "NICE 67, GREAT 33")]
    [InlineData(Effect.excellent, 90, Effect.great, 30, "EXCELLENT 73, NICE 1, GREAT 26")]
    [InlineData(Effect.miss, 10, Effect.bad, 20, "MISS 10, BAD 20, NICE 47, GREAT 23")]
    public void Effects_move_the_bands_of_the_grades(Effect first, int firstValue, Effect second, int secondValue, string bands)
    {
        Fire(Team(Passive(first, firstValue), Passive(second, secondValue)));
        Bands().ShouldBe(bands);
    }

    [Theory]
    [InlineData(1, 0, new[] { 46.62f, 45.02f, 8.04f, .32f })]
    [InlineData(5, -50, new[] { 27.33f, 32.15f, 20.90f, 19.61f })]
    [InlineData(11, 0, new[] { 0, 12.86f, 38.59f, 46.95f })]
    [InlineData(20, 0, new[] { 0, 0, 24.12f, 30.87f })]
    [InlineData(1, 200, new[] { 32.88f, 34.01f, 14.74f, 18.37f })]
    public void Criticals_get_likelier_with_each_turn_and_when_behind(int turn, int deficit, float[] expected)
    {
        var chances = CriticalChances(turn, deficit, 100);
        RemoveNegativeChances(chances);
        chances.ShouldBe(expected, .006);
    }

    [Fact]
    public void In_fever_only_effects_keep_a_dancer_from_a_critical()
    {
        Fire(
            Team(Passive(Effect.paralysis, targets: 1), Passive(Effect.badPerformance, targets: 1)),
            Team(Passive(Effect.bad, 1))
        );
        isFever = true;
        BattleSystem.Instance.CriticalJudgment(true, ScoreGrade.NICE).ShouldBe([Normal, Paralysis, Critical]);
        BattleSystem.Instance.CriticalJudgment(true, ScoreGrade.BAD).ShouldBe([Normal, Paralysis, Normal]);
        BattleSystem.Instance.CriticalJudgment(false, ScoreGrade.EXCELLENT).ShouldBe([Normal, Normal, Normal]);
    }

    [Fact]
    public void A_side_whose_dancers_are_all_out_misses()
    {
        Fire([new(40, Passive(Effect.sleep, targets: 1))]);
        BattleSystem.Instance.GradeJudgment(true).ShouldBe(ScoreGrade.MISS);
        CharacterDataStorage.player.GetTeamStatus(null).ShouldBe(0);
        CharacterDataStorage.player.GetCharaStatus(0, true).ShouldBe(40);
    }

    [Fact]
    public void Each_slot_is_cut_off_before_the_sum()
    {
        Fire([new(12, Passive(Effect.appealUp, 20)), new(12, Passive(Effect.appealDown, 5, targets: 1)), new(12)]);
        // 14.4, 13.8 and 14.4
        CharacterDataStorage.player.GetTeamStatus(null).ShouldBe(41);
    }

    [Theory]
    [InlineData(ScoreGrade.GREAT, "hearts 78 4, score player 100, score enemy 178")]
    [InlineData(ScoreGrade.NICE, "hearts 28 1, score player 100, score enemy 128")]
    [InlineData(ScoreGrade.EXCELLENT, "hearts 128 5, score player 100, score enemy 228")]
    [InlineData(ScoreGrade.BAD, "score player 103, score enemy 103")]
    public void A_turn_scores_by_its_grade_and_criticals_and_the_players_extra_goes_to_hearts(ScoreGrade grade, string shown)
    {
        SetUp();
        foreach (var side in new[] { Player, Enemy })
        {
            side.SetGrade(grade);
            side.SetCritical(Critical, Critical, Normal);
            side.GetCriticalNum().ShouldBe(-1);
            side.UpdateScore();
        }
        string.Join(", ", Duel.Screen.Shown).ShouldBe(shown);
        Enemy.totalScore.ShouldBe(0);
    }

    [Fact]
    public void Bonuses_count_for_their_grade_and_a_stumble_costs_the_confused_dancer()
    {
        SetUp(
            enemy:
            [
                new(40, Passive(Effect.statusBonusUp, 50, PassiveSkillTrigger.myStatus, (int)ScoreGrade.GREAT)),
                new(30, Passive(Effect.Confusion, 50, targets: 1)),
                new(20, Passive(Effect.criticalBonusUp, 60, targets: 1)),
            ]
        );
        Passives.StartTimingCheck();
        Enemy.SetGrade(ScoreGrade.GREAT);
        // The enemy's left dancer counts for slot 2 and the right one for slot 1.
        Enemy.SetCritical(Critical, Normal, Bad);
        Enemy.UpdateScore();
        // (40 + 15 + 20) * 2 + 20 * 1
        Enemy.GetScoreIncludWait().ShouldBe(170);
    }

    [Theory]
    [InlineData(3499, 0, 0, 5)]
    [InlineData(3500, 3500, 1, 30)]
    [InlineData(5500, 5501, 0, 5)]
    [InlineData(5500, 0, 2, 30)]
    [InlineData(7000, 0, 3, 80)]
    public void A_win_needs_the_first_line_and_no_less_than_the_rivals(int player, int enemy, int stars, int meetingPercent)
    {
        SetUp();
        new[] { 31, 37 }.CopyTo(CharacterDataStorage.player.teamData.setCyalumes, 0);
        Player.ScoreVariation(player);
        Enemy.ScoreVariation(enemy);
        (IsWin(), GetMissionCnt(), GetToMeetingPercentage()).ShouldBe((stars > 0, stars, meetingPercent));
    }

    [Theory]
    [InlineData(650, 600, false, 50)]
    [InlineData(700, 600, false, 15)]
    [InlineData(599, 600, false, 15)]
    [InlineData(1, 600, true, 85)]
    public void Fever_favours_the_stronger_team_that_cannot_fill_its_gauge(int player, int enemy, bool isBoss, int percent)
    {
        SetUp([new(player)], [new(enemy)], isBoss);
        GetFeverPercent().ShouldBe(percent);
    }

    [Theory]
    [InlineData(true, 1000, 1200, 600, -336)]
    [InlineData(true, -1000, -1200, -480, 720)]
    [InlineData(false, -1000, -1000, 600, -280)]
    public void An_exchange_is_split_by_the_ratio_and_protection_softens_the_loss(
        bool openedByPlayer,
        int plain,
        int withBonus,
        int player,
        int enemy
    )
    {
        Fire(enemy: Team(Passive(Effect.protection, 30)));
        var result = ExchangeResult.Split(openedByPlayer, plain, withBonus, 60, 2, (points, _) => points > 0);
        (result.Player, result.Enemy).ShouldBe((player, enemy));
    }
}
