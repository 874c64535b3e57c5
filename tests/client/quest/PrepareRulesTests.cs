namespace Tests.Client;

using KITRA.Data;
using KITRA.Network.Response;
using KITRA.SceneQuest.UI;
using KITRA.SceneQuest.UI.TeamEdit;
using Shouldly;
using Xunit;
using static KITRA.SceneQuest.UI.BattlePrepareModalUI;
using static KITRA.SceneQuest.UI.TeamEdit.TeamEditCardUI.CardType;

public sealed class PrepareRulesTests : StoreStage
{
    [Theory]
    [InlineData(0, 0, 100, PredictionType.Lose)]
    [InlineData(999, 1000, 0, PredictionType.Lose)]
    [InlineData(1000, 1000, 100, PredictionType.Normal)]
    [InlineData(1200, 1000, 0, PredictionType.Normal)]
    [InlineData(99999, 1000, 0, PredictionType.Win)]
    [InlineData(2000, 1000, 200, PredictionType.Win)]
    [InlineData(1001, 1000, 100, PredictionType.Win2)]
    public void Prediction(int power, int rivals, int cutRate, PredictionType expected) =>
        Predict(power, rivals, cutRate).ShouldBe(expected);

    [Theory]
    [InlineData(19, 10, 0, 0, 1), InlineData(20, 10, 0, 0, 2), InlineData(120, 10, 0, 0, 5)]
    [InlineData(100, 10, 5, 3, 3), InlineData(100, 10, 3, 9, 3), InlineData(0, 0, 0, 0, 5)]
    public void Quick_clears_on_offer(int ap, int cost, int limit, int triesLeft, int expected) =>
        QuickClearModalUI.MostClears(ap, cost, limit, triesLeft).ShouldBe(expected);

    /// <summary>Cards 11 and 12 show character 1, card 21 character 2; the first two slots hold sticks.</summary>
    TeamDataManager.TeamData Troupe()
    {
        int[] cards = [11, 12, 21, 31];
        Master = new();
        Master.master_chara_card.list = [.. cards.Select(id => new MasterCharaCard.List { card_id = id, chara_id = id / 10 })];
        CardDataManager.SetCard(new() { list = [.. cards.Select(id => new CharaCard.List { card_id = id })] });
        var team = new TeamDataManager.TeamData { team = TeamDataManager.TeamData.Row(1, "Gulls", [11, 21]) };
        team.setCyalumes[0] = 30;
        team.setCyalumes[1] = 37;
        return team;
    }

    [Theory]
    [InlineData(0, 11, new[] { 11, 21, 0 }, new[] { 30, 37, 0 })]
    [InlineData(0, 21, new[] { 21, 11, 0 }, new[] { 37, 30, 0 })]
    [InlineData(2, 11, new[] { 0, 21, 11 }, new[] { 0, 37, 30 })]
    [InlineData(1, 31, new[] { 11, 31, 0 }, new[] { 30, 0, 0 })]
    public void A_stick_follows_its_dancer_and_a_new_dancer_has_none(int slot, int card, int[] cards, int[] sticks)
    {
        var team = Troupe();
        TeamEditRules.Put(team, CHARA, slot, card);
        team.chara!.Select(dancer => dancer?.charaCard.card_id ?? 0).ShouldBe(cards);
        team.setCyalumes.ShouldBe(sticks);
    }

    [Theory, InlineData(2, 12, 0), InlineData(0, 12, -1), InlineData(2, 11, -1)]
    public void Only_a_second_card_of_a_dancer_in_another_slot_is_in_the_way(int slot, int card, int inTheWay) =>
        TeamEditRules.FindSameCharacter(Troupe(), slot, card, charaID: 1).ShouldBe(inTheWay);

    [Fact]
    public void A_team_that_is_put_back_as_it_was_needs_no_saving()
    {
        var team = Troupe();
        var origin = TeamEditRules.Copy(team.team);
        TeamEditRules.Put(team, CHARA, 2, 31);
        TeamEditRules.IsEdited(origin, team.team).ShouldBeTrue();
        TeamEditRules.Remove(team, CHARA, 2);
        TeamEditRules.IsEdited(origin, team.team).ShouldBeFalse();
    }
}
