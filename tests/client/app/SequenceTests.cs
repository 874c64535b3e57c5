namespace Tests.Client;

using System.Collections;
using Engine;
using KITRA.Util.Sequence;
using Shouldly;
using Xunit;

public sealed class SequenceTests : IDisposable
{
    static readonly List<string> log = [];

    public SequenceTests()
    {
        FrameLoop.Reset();
        log.Clear();
    }

    public void Dispose() => FrameLoop.Reset();

    sealed class Machine : SequenceManagerBase<SequenceTests>
    {
        public Machine() =>
            seqs = new()
            {
                [0] = typeof(First),
                [1] = typeof(Hasty),
                [2] = typeof(Last),
                [3] = typeof(Lost),
            };
    }

    abstract class Step : SequenceBase<SequenceTests>
    {
        public override IEnumerator Execute()
        {
            log.Add($"{GetType().Name} after {option.prevSeq}");
            Begin();
            for (var i = 0; ; i++)
            {
                yield return null;
                log.Add($"{GetType().Name} runs");
            }
        }

        protected virtual void Begin() { }

        public override void Exit() => log.Add($"{GetType().Name} ends");
    }

    sealed class First : Step;

    sealed class Hasty : Step
    {
        protected override void Begin() => NextSeq(2);
    }

    sealed class Last : Step;

    sealed class Lost : Step
    {
        protected override void Begin() => NextSeq(9);
    }

    [Fact]
    public void A_step_that_moves_on_at_once_leaves_only_the_next_one_running()
    {
        var machine = new Machine();
        machine.Start(this);
        FrameLoop.Run(1);
        machine.Execute(1, null);
        FrameLoop.Run(2);
        log.ShouldBe([
            "First after 0",
            "First runs",
            "First ends",
            "Hasty after 0",
            "Hasty ends",
            "Last after 1",
            "Last runs",
            "Last runs",
        ]);
        // Nobody is at home there: the machine stands still.
        machine.Execute(3, null);
        FrameLoop.Run(2);
        log.Skip(8).ShouldBe(["Last ends", "Lost after 2", "Lost ends"]);
        machine.CurrentSequence.ShouldBe(9);
    }
}
