namespace Tests.Content;

using KITRA.SceneBattle.Character;
using Pack;
using Shouldly;
using Xunit;

public sealed class DancesTests
{
    /// <summary>An unknown one would be left out without a word.</summary>
    [Fact]
    public void All_dancers_know_the_steps_of_all_stages()
    {
        var source = new Source(Path.Combine(Source.FindRoot(), "content"));
        var steps = Enumerable.Range(1, 7).SelectMany(temper => Choreography.Of(temper).Concat(Choreography.GrooveOf(temper)));
        foreach (var dancer in source.Json("dancers/rig.json").RootElement.EnumerateObject())
        {
            var known = new[] { "dancers/poses.json", "dancers/figures.json" }
                .SelectMany(file => source.Json(file).RootElement.GetProperty(dancer.Name).EnumerateObject())
                .Select(pose => pose.Name);
            steps.Select(step => step.Name).Except(known).ShouldBeEmpty(dancer.Name);
        }
    }
}
