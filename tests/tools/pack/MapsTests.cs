namespace Tests.Tools;

using System.Numerics;
using System.Text.Json.Nodes;
using Pack.Tables;
using Shouldly;
using Xunit;

/// <summary>The chapter maps as they are made of the designer's list of lanterns.</summary>
public sealed class MapsTests : IDisposable
{
    const float HalfLantern = 64,
        HookAbove = 72,
        StarsBelow = 119;

    static readonly string content = Path.Combine(Pack.Source.FindRoot(), "content");
    readonly string copy = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(copy, true);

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
        var quests = JsonNode.Parse(new Book(new(content)).Texts()["master_quest.json"])!["list"]!.AsArray();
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

    [Theory]
    [InlineData("[2, 3], \"key\"", "[3], \"key\"", "\"a_quay_for_two\"", "lantern 2 leads nowhere: none follows it")]
    [InlineData(
        "[2, 3], \"key\"",
        "[2, 3, 7], \"key\"",
        "\"foghorn_duet\"",
        "lantern 4 follows one that does not hang before it"
    )]
    public void A_way_that_leads_nowhere_is_named_with_its_line(string right, string wrong, string lantern, string fault)
    {
        const string maps = "tables/design/maps.json";
        Directory.CreateDirectory(Path.Combine(copy, "tables", "design"));
        foreach (var folder in new[] { "", "tables", "tables/design" })
        foreach (var entry in new DirectoryInfo(Path.Combine(content, folder)).EnumerateFileSystemInfos())
            if (!Path.Exists(Path.Combine(copy, folder, entry.Name)))
                File.CreateSymbolicLink(Path.Combine(copy, folder, entry.Name), entry.FullName);
        var text = File.ReadAllText(Path.Combine(content, maps));
        File.Delete(Path.Combine(copy, maps));
        File.WriteAllText(Path.Combine(copy, maps), text.Replace(right, wrong));
        // The first map with a fork is that of chapter 1's encores.
        var line = Array.FindIndex(text.Split('\n'), row => row.Contains(lantern)) + 1;
        Should.Throw<InvalidDataException>(() => new Book(new(copy)).Texts()).Message.ShouldBe($"content/{maps}:{line}: {fault}");
    }
}
