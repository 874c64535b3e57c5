namespace Tests.Tools;

using Pack;
using Shouldly;
using Xunit;
using Language = KITRA.Network.Language;

public sealed class RecipesTests
{
    [Fact]
    public void Every_file_is_made_once() =>
        Recipes.Doubled(Recipes.All(new(Path.Combine(Source.FindRoot(), "content")))).ShouldBeEmpty();

    [Fact]
    public void Stories_do_without_films_where_none_can_be_made()
    {
        var source = new Source(Path.Combine(Source.FindRoot(), "content"));
        var others = Recipes.All(source).Where(recipe => !recipe.File.EndsWith(".mp4"));
        Pack.Story.Scripts.Recipes(source, others).Count().ShouldBePositive();
    }

    [Fact]
    public void Who_is_who_in_the_opening_film_can_be_read_in_every_language()
    {
        const float comesAndGoes = .5f;
        var design = new Pack.Tables.Design(Path.Combine(Source.FindRoot(), "content"));
        foreach (var name in People.Names.Take(People.Students))
        foreach (var language in Language.All)
        {
            var words = design.Name("cast/" + name).In(language) + design.Text("cast/" + name).In(language);
            (words.Length * language.SecondsPerLetter).ShouldBeLessThan(Opening.Solo - comesAndGoes, words);
        }
    }

    [Fact]
    public void A_dancer_who_uses_a_skill_never_makes_one_sound_twice_in_a_row()
    {
        var sounds = BattleVoices.All().ToLookup(voice => voice.Id.Split('_')[1], voice => voice.File);
        string[] neighbours = ["battle006", "battle007", "battle008", "battle009", "battle011", "battle012", "battle013"];
        neighbours.SelectMany(line => sounds[line]).Intersect(sounds["battle010"]).ShouldBeEmpty();
    }

    [Fact]
    public void All_files_that_are_made_twice_are_told_at_once_with_their_origins()
    {
        static Recipe Make(string file, string source) => new(file, 1, [source], _ => []);
        Recipes
            .Doubled([
                Make("a.png", "1.svg"),
                Make("b.png", "2.svg"),
                Make("c.png", "3.svg"),
                Make("a.png", "4.svg"),
                Make("c.png", "5.svg"),
            ])
            .ShouldBe(["a.png is made 2 times: of 1.svg, of 4.svg", "c.png is made 2 times: of 3.svg, of 5.svg"]);
    }

    [Theory]
    [InlineData("a.svg", "<svg viewBox='0 0 1 1'>\n<g></svg>", 2)]
    [InlineData("a.svg", "<svg/>", 1)]
    [InlineData("a.json", "{\n\n\"a\": }", 3)]
    public void A_broken_source_is_named_with_its_line(string name, string text, int line)
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        File.WriteAllText(Path.Combine(folder, name), text);
        var source = new Source(folder);
        Action read = name.EndsWith("svg") ? () => source.Drawing(name) : () => source.Json(name);
        read.ShouldThrow<InvalidDataException>().Message.ShouldStartWith($"content/{name}({line}): ");
        Directory.Delete(folder, true);
    }
}
