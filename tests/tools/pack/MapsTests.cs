namespace Tests.Tools;

using System.Numerics;
using System.Text.Json.Nodes;
using Pack.Tables;
using Shouldly;
using Xunit;

/// <summary>The chapter maps as they are made of the designer's list of lanterns.</summary>
public sealed class MapsTests
{
    const float HalfLantern = 64,
        HookAbove = 72,
        StarsBelow = 119;

    sealed record Lantern(int Id, Vector2 Place, int[] Before)
    {
        public Vector2 Hook => Place - new Vector2(0, HookAbove);

        public bool Touches(Lantern other) =>
            MathF.Abs(other.Place.X - Place.X) < 2 * HalfLantern && MathF.Abs(other.Place.Y - Place.Y) < HookAbove + StarsBelow;

        public bool Covers(Vector2 point) =>
            MathF.Abs(point.X - Place.X) < HalfLantern && point.Y > Place.Y - HookAbove && point.Y < Place.Y + StarsBelow;
    }

    static Lantern Read(JsonNode part) =>
        new(
            (int)part["id"]!,
            new((float)part["pos_x"]!, (float)part["pos_y"]!),
            [(int)part["prev_id_1"]!, (int)part["prev_id_2"]!, (int)part["prev_id_3"]!]
        );

    [Fact]
    public void No_lantern_hangs_before_another_or_before_a_rope_that_leads_elsewhere()
    {
        var tables = new Book(new(Path.Combine(Pack.Source.FindRoot(), "content"))).Texts();
        var quests = JsonNode.Parse(tables["master_quest.json"])!["list"]!.AsArray();
        foreach (var chapter in quests.SelectMany(quest => quest!["chapter"]!.AsArray()))
        foreach (var map in chapter!["mode"]!.AsArray())
        {
            Lantern[] lanterns = [.. map!["part"]!.AsArray().Select(part => Read(part!))];
            foreach (var lantern in lanterns)
                lanterns.Where(other => other != lantern && other.Touches(lantern)).ShouldBeEmpty();
            foreach (var lantern in lanterns)
            foreach (var before in lanterns.Where(other => lantern.Before.Contains(other.Id)))
            foreach (var third in lanterns.Except([lantern, before]))
                for (var way = 0f; way <= 1; way += .01f)
                    third
                        .Covers(Vector2.Lerp(before.Hook, lantern.Hook, way))
                        .ShouldBeFalse($"the rope from {before.Id} to {lantern.Id} runs behind {third.Id}");
        }
    }

    public static TheoryData<int[]?[], string?> Ways =>
        new()
        {
            { [null, null, [1], [2, 3], null], null },
            { [null, null, [1], [3], null], "lantern 2 leads nowhere: none follows it" },
            { [null, null, [1], [2, 3, 5], null], "lantern 4 follows one that does not hang before it" },
            { [null, null, [1], [1], [2, 3, 4]], "3 ways begin at lantern 1, and there is room for 2" },
        };

    [Theory]
    [MemberData(nameof(Ways))]
    public void A_map_on_which_a_player_would_not_get_on_is_refused(int[]?[] after, string? fault) =>
        new MapLayout([.. after], hasSignBack: true, hasSignOn: true).Fault().ShouldBe(fault);
}
