namespace Tests.Client.Story;

using KITRA.Debug;
using KITRA.Network;
using Shouldly;
using Xunit;

public sealed class EveryStoryTests : StoryStage
{
    [Fact]
    public void Every_script_plays_to_its_end_with_each_answer_taken_once()
    {
        LogIn();
        var stories = ResponseCache.MetaGetData!.master_scenario.list!;
        stories.Length.ShouldBeGreaterThan(39);
        foreach (var code in stories.Select(story => story.scenario_code))
        {
            // Asked until all its answers are given, each choice plays every branch in one reading.
            var play = Start(code, Drive.AskForAllAnswers);
            var taken = new List<int>();
            while (ReadToChoice(play))
            {
                var block = play.Player!.script!.Progress;
                taken.Add(block);
                Answer(taken.Count(each => each == block));
            }

            var played = play.Player!.script.ShouldNotBeNull(code);
            played.Progress.ShouldBe(played.CommandCount, code);
            taken.Count.ShouldBe(played.commands.Count(row => row.commandName is "sel_text" or "sel_stamp"), code);
            Faults.ShouldBeEmpty(code);
        }
    }
}
