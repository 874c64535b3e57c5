/*
 * Checks the rules for teams: gaps in the list, rates of the battle's sins, shared memories and
 * the recommended team. StoreStage first resets the stores; the constructor then sets empty master
 * data and one fixed battle in the static fields of TeamDataManager, which a test may change
 * before it asks for results. Own must come before questions about cards, as it fills both the
 * master table and the owned cards.
 */
namespace Tests.Client;

using KITRA.Data;
using KITRA.Network;
using KITRA.Network.Response;
using Shouldly;
using Xunit;

public sealed class TeamStoreTests : StoreStage
{
    public TeamStoreTests()
    {
        Master = new();
        TeamDataManager.mainSin = (int)SinsType.lust;
        TeamDataManager.subSin = [(int)SinsType.envy];
        TeamDataManager.isBossAverage = false;
        TeamDataManager.battleType = 0;
        TeamDataManager.saveRecommendedTeam = null;
    }

    /// <summary>Cards with an appeal in lust and the character they show.</summary>
    void Own(params (int Card, int Lust, int Character)[] cards)
    {
        Master.master_chara_card.list =
        [
            .. cards.Select(x => new MasterCharaCard.List
            {
                card_id = x.Card,
                chara_id = x.Character,
                sort_no = x.Card,
                type_lust = 2,
            }),
        ];
        CardDataManager.SetCard(
            new() { list = [.. cards.Select(x => new CharaCard.List { card_id = x.Card, param_lust = x.Lust })] }
        );
    }

    static Team.List Row(int no, params int[] cards) =>
        new()
        {
            no = no,
            name = $"Mine {no}",
            chara_id_list = [.. cards.Select(id => new Team.List.CharaIdList { id = id })],
        };

    [Fact]
    public void Numbers_without_a_team_get_an_empty_one_and_number_0_is_the_recommended_one()
    {
        // The rows come unordered and with gaps: 2 and 4 are filled in up to max_no, and row 0
        // stays out of the list.
        TeamDataManager.SetTeam(new() { max_no = 4, list = [Row(3), Row(1), Row(0)] });
        TeamDataManager.teamList.Select(x => x.team.name).ShouldBe(["Mine 1", "Unit2", "Mine 3", "Unit4"]);
        TeamDataManager.teamList[1].team.chara_id_list.Length.ShouldBe(3);
        TeamDataManager.saveRecommendedTeam!.team.name.ShouldBe("Mine 0");
    }

    /// <summary>
    /// Lust is the main sin with 20 percent more, envy the sub sin with 10. Against a boss both get
    /// the average, 15; pride is neither and stays at 100.
    /// </summary>
    [Theory]
    [InlineData(SinsType.lust, false, 120), InlineData(SinsType.envy, false, 110), InlineData(SinsType.pride, false, 100)]
    [InlineData(SinsType.lust, true, 115), InlineData(SinsType.envy, true, 115), InlineData(SinsType.pride, true, 100)]
    public void Sins_of_the_battle_count_more(SinsType sin, bool isBoss, int appeal)
    {
        TeamDataManager.isBossAverage = isBoss;
        ((int)(100 * TeamDataManager.MagnificationAppealBySin((int)sin, 1))).ShouldBe(appeal);
    }

    [Fact]
    public void A_battle_type_may_have_rates_for_each_rank()
    {
        Master.master_battle_type.list =
        [
            new()
            {
                id = 7,
                sin_rank_id = 1,
                main_rate = 300,
                other_rate = 50,
            },
            new()
            {
                id = 7,
                sin_rank_id = 2,
                main_rate = 200,
                other_rate = 50,
            },
        ];
        // Own gives the card a type_lust of 2, which fits the row of rank 2: 10 * 200 / 100 = 20.
        // The row of rank 1 would give 30.
        Own((1, 10, 1));
        TeamDataManager.isNewLogic.ShouldBeFalse();
        TeamDataManager.battleType = 7;
        var card = CardDataManager.GetCharaCardByCardID(1)!;
        (TeamDataManager.isNewLogic, card.totalParam_useTeamDataSin, TeamDataManager.BoostSin(card)).ShouldBe(
            (true, 20, (int)SinsType.lust)
        );
    }

    /// <summary>
    /// The memory's 60 is split between two dancers: 120 + 30 = 150 and 5 + 30 = 35, while the
    /// empty place gets nothing. Sticks 30 and 37 add 15 and 45 to their dancer, 38 nothing.
    /// </summary>
    [Theory, InlineData(0, 150), InlineData(30, 165), InlineData(37, 195), InlineData(38, 150)]
    public void Dancers_share_the_memories_and_a_glow_stick_lights_one(int glowStick, int appeal)
    {
        // Takes away the lust bonus set in the constructor, which would change the sums.
        TeamDataManager.mainSin = 0;
        Own((1, 120, 1), (2, 5, 2));
        Master.master_memory_card.list = [new() { card_id = 11 }];
        CardDataManager.SetMemory(new() { list = [new() { card_id = 11, param_greed = 60 }] });
        var row = Row(1, 0, 1, 2);
        row.memory_id_list = [new() { id = 11 }];
        var team = new TeamDataManager.TeamData { team = row };
        team.setCyalumes[1] = glowStick;
        (team.GetSortedParam(0), team.GetSortedParam(1), team.GetSortedParam(2)).ShouldBe((appeal, 35, 0));
        team.GetSortedCyalume(0).ShouldBe(glowStick, "it moves up with its dancer");
    }

    /// <summary>
    /// The center is a character, not a card. Card 6 stays out despite its 35, because character 4
    /// already has card 4 with 40. A center without a card still takes the first place, as 0, and
    /// leaves two for the others.
    /// </summary>
    [Theory]
    [InlineData(0, new[] { 4, 2, 1 })]
    [InlineData(3, new[] { 5, 4, 2 })] // the third character's only card leads
    [InlineData(9, new[] { 0, 4, 2 })] // of whom there is no card
    public void The_recommended_team_takes_the_strongest_card_of_each_character(int center, int[] cards)
    {
        Own((1, 20, 1), (2, 30, 2), (3, 25, 2), (4, 40, 4), (5, 10, 3), (6, 35, 4));
        TeamDataManager.GetRecommended(center).team.chara_id_list.Select(x => x.id).ShouldBe(cards);
    }
}
