namespace Tests.Client;

using System.Numerics;
using Engine;
using KITRA.SceneBattle.UI;
using Shouldly;
using Tests.Screens;
using Xunit;

public sealed class BattleDisplayTests
{
    [Theory]
    [InlineData(0, 0, 30)]
    [InlineData(1750, 41.6665, 30)]
    [InlineData(3500, 83.333, 30)]
    [InlineData(4500, 87.5, 45)]
    [InlineData(6250, 95.8335, 60)]
    [InlineData(7000, 100, 60)]
    [InlineData(9000, 100, 60)]
    public void The_gauge_gives_most_of_its_length_to_the_first_level(int total, double position, int steps)
    {
        var place = BattleGaugeUI.Place(total, 3500, 2000, 1500);
        ((double)place.Position).ShouldBe(position, .001);
        place.Steps.ShouldBe(steps);
    }

    [Theory]
    [InlineData(-1, 333, 333, 334)]
    [InlineData(0, 500, 250, 250)]
    [InlineData(2, 250, 250, 500)]
    public void Hearts_share_the_whole_score_and_the_special_one_counts_twice(int special, params int[] shares) =>
        HeartWave.Shares(1000, 3, special).ShouldBe(shares);

    [Theory]
    [InlineData(1, 7, 7)]
    [InlineData(1, 8, 7)]
    [InlineData(2, 9, 9)]
    [InlineData(2, 10, 9)]
    [InlineData(2, 12, 11)]
    public void Effects_that_share_a_picture_move_the_later_ones_up(int category, int number, int picture) =>
        BattleBuffIconUI.PictureNumber(category, number).ShouldBe(picture);

    [Theory]
    [InlineData("RRROOO")]
    [InlineData("ROOORR")]
    [InlineData("ROROOR")]
    public void No_speech_bubble_of_a_full_chain_covers_the_words_of_another(string order)
    {
        using var stage = new Stage();
        var rivals = new Queue<string>(["Fog ahead", "Anchor up", "All hands on deck"]);
        var ours = new Queue<string>(["Charming. Now the real thing", "Second course coming", "Three is a lovely number"]);
        var speech = Templates.Load<ActiveSkillWordController>("Battle/SpeechPlaces", Node.Create("Canvas").Add<Canvas>().Node)!;
        speech.isPlayer = false;
        foreach (var side in order)
            if (side == 'R')
                speech.PlayActiveSkillWordIn(rivals.Dequeue(), 0);
            else
                speech.PlayCounterSkillWordIn(ours.Dequeue(), 0);
        FrameLoop.Run(60);

        var bubbles = speech.Node.GetAll<BattleActiveSkillWordUI>();
        bubbles.Count.ShouldBe(6);
        foreach (var row in bubbles.Select(Ends).GroupBy(ends => MathF.Round(ends.Left.Y)))
        {
            var ends = row.OrderBy(one => one.Left.X).ToList();
            ends.Zip(ends.Skip(1)).ShouldAllBe(pair => pair.First.Right.X <= pair.Second.Left.X);
            ends[0].Left.X.ShouldBeGreaterThan(-Screen.Width / 2);
            ends[^1].Right.X.ShouldBeLessThan(Screen.Width / 2);
        }
    }

    static (Vector2 Left, Vector2 Right) Ends(BattleActiveSkillWordUI bubble)
    {
        var rect = bubble.Node.Rect;
        return (bubble.Node.ToWorld(rect.Corner), bubble.Node.ToWorld(rect.Corner + new Vector2(rect.Size.X, 0)));
    }
}
