/*
 * Checks the engine's routines: in which frame each kind of wait resumes, how an inner routine
 * hands over to its outer one, and what stopping, failing and holding do. The tests start
 * iterators on one host component, which write to the log through Say with the frame number in
 * front; Expect then runs frames and compares the log. StartRoutine runs an iterator up to its
 * first wait before it returns, so lines from before that wait carry frame 0. The frame numbers
 * and the order of the lines are the result under test.
 */
namespace Tests.EngineTests;

using System.Collections;
using Engine;
using Shouldly;
using Xunit;

public class RoutineTests
{
    sealed class Host : Component;

    readonly List<string> log = [];
    readonly Component host;

    public RoutineTests()
    {
        // The expected lines count from frame 0 and the clock is static, so it is set back here;
        // xUnit makes a new instance for each test case.
        FrameLoop.Reset();
        host = Node.Create("Host").Add<Host>();
    }

    void Say(string what) => log.Add($"{Clock.Frame}:{what}");

    /// <summary>
    /// The log is compared whole and not cleared, so the lines must include those written before
    /// the call, such as "0:start".
    /// </summary>
    void Expect(int frames, params string[] lines)
    {
        FrameLoop.Run(frames);
        log.ShouldBe(lines);
    }

    [Fact]
    public void Each_wait_costs_the_frames_it_promises()
    {
        IEnumerator All()
        {
            Say("start");
            yield return null;
            Say("next");
            yield return Wait.Frames(3);
            Say("three");
            // Zero seconds still cost one frame, from 4 to 5.
            yield return Wait.Seconds(0);
            Say("zero seconds");
            // From frame 5 to 8: .05 seconds take three frames, so a frame counts as a sixtieth of
            // a second.
            yield return Wait.Seconds(.05f);
            Say("seconds");
            // A condition that already holds costs no frame, so this line and the one before it
            // both carry an 8.
            yield return Wait.Until(() => true);
            Say("true already");
            yield return Wait.Until(() => Clock.Frame >= 12);
            Say("condition");
            yield return Routine.Empty;
            Say("empty handle");
            // Resumes within the same frame, hence a second and third 12; the plain null after it
            // moves on to 13.
            yield return Wait.EndOfFrame;
            Say("end of frame");
            yield return null;
            Say("last");
        }
        host.StartRoutine(All()).IsRunning.ShouldBeTrue();
        Expect(
            16,
            "0:start",
            "1:next",
            "4:three",
            "5:zero seconds",
            "8:seconds",
            "8:true already",
            "12:condition",
            "12:empty handle",
            "12:end of frame",
            "13:last"
        );
    }

    [Fact]
    public void An_ended_inner_routine_hands_over_before_any_other_runs()
    {
        IEnumerator Inner(string name, int frames)
        {
            if (frames > 0)
                yield return Wait.Frames(frames);
            Say(name);
            // Call.Result in Outer reads this value after the wait, which is why Outer keeps the
            // iterator in a variable.
            yield return new Outcome(name);
        }
        IEnumerator Outer()
        {
            var call = Inner("inner", 2);
            yield return call;
            Say($"outer has {call.Result<string>()}");
            // With zero frames Inner has no wait, so its line and the end of Outer still fall in
            // frame 2.
            yield return Inner("at once", 0);
            Say("outer ends");
        }
        IEnumerator Other()
        {
            while (true)
            {
                yield return null;
                Say("other");
            }
        }
        var handle = host.StartRoutine(Outer());
        host.StartRoutine(Other());
        IEnumerator Waiter()
        {
            yield return handle;
            Say("waiter");
        }
        // Waiter starts after Other, yet writes before it in frame 2: the end of Outer resumes it
        // directly instead of leaving it to its turn.
        host.StartRoutine(Waiter());
        Expect(2, "1:other", "2:inner", "2:outer has inner", "2:at once", "2:outer ends", "2:waiter", "2:other");
    }

    [Fact]
    public void Stopping_runs_finally_blocks_and_stops_those_who_wait()
    {
        IEnumerator Inner()
        {
            try
            {
                yield return Wait.Frames(99);
            }
            finally
            {
                Say("inner closed");
            }
        }
        IEnumerator Outer()
        {
            try
            {
                yield return Inner();
                Say("never");
            }
            finally
            {
                Say("outer closed");
            }
        }
        var handle = host.StartRoutine(Outer());
        IEnumerator Waiter()
        {
            try
            {
                yield return handle;
                Say("never");
            }
            finally
            {
                Say("waiter closed");
            }
        }
        var waiter = host.StartRoutine(Waiter());
        // Closes from the inside out: Inner, then Outer, then the Waiter that waits for the
        // handle, each through its finally block. The lines carry frame 0 because this happens
        // before the next frame runs.
        handle.Stop();
        Expect(2, "0:inner closed", "0:outer closed", "0:waiter closed");
        (handle.IsStopped, waiter.IsStopped).ShouldBe((true, true));
    }

    [Theory]
    [InlineData("handle"), InlineData("all"), InlineData("hide"), InlineData("destroy")]
    public void A_routine_that_stops_itself_runs_on_to_its_next_wait(string how)
    {
        Routine? handle = null;
        IEnumerator Self()
        {
            // This wait lets StartRoutine return, so that the handle is set before the stop below
            // uses it.
            yield return null;
            if (how == "handle")
                handle!.Stop();
            if (how == "all")
                host.StopAllRoutines();
            if (how == "hide")
                host.Node.Active = false;
            if (how == "destroy")
                host.Node.Destroy();
            Say("runs on");
            yield return null;
            Say("never");
        }
        handle = host.StartRoutine(Self());
        // Four frames give the second wait ample time to resume, so a missing "never" shows that
        // the stop took hold there.
        Expect(4, "1:runs on");
        handle.IsStopped.ShouldBeTrue();
    }

    [Fact]
    public void Reaching_the_end_after_a_self_stop_counts_as_ended()
    {
        Routine? handle = null;
        IEnumerator Self()
        {
            yield return null;
            // No wait follows, so the iterator reaches its end before the stop can take hold.
            // Waiter therefore goes on, where a real stop would have closed it.
            handle!.Stop();
        }
        handle = host.StartRoutine(Self());
        IEnumerator Waiter()
        {
            yield return handle;
            Say("goes on");
        }
        host.StartRoutine(Waiter());
        Expect(3, "1:goes on");
        handle.IsStopped.ShouldBeFalse();
    }

    [Fact]
    public void A_failure_ends_one_routine_and_the_outer_one_can_ask()
    {
        var errors = new List<string>();
        Log.Sink = (_, text) => errors.Add(text);
        IEnumerator Inner()
        {
            yield return null;
            throw new InvalidOperationException("broken");
        }
        IEnumerator Middle()
        {
            yield return Inner();
        }
        IEnumerator Outer()
        {
            var call = Middle();
            yield return call;
            // Middle did not throw itself, so its Failure is null, while Trouble also finds the
            // exception that came from Inner below it.
            call.Failure().ShouldBeNull();
            Say(call.Trouble()!.Message);
        }
        host.StartRoutine(Outer());
        Expect(2, "1:broken");
        errors.ShouldHaveSingleItem().ShouldContain("RoutineTests.");
    }

    [Fact]
    public void Held_routines_keep_their_place_and_go_on_at_once()
    {
        IEnumerator Steps()
        {
            Say("a");
            yield return null;
            Say("b");
            yield return null;
            Say("c");
        }
        var handle = host.StartRoutine(Steps());
        handle.Hold();
        FrameLoop.Run(3);
        // The one-frame wait ran out while the routine was held, so "b" is written inside this
        // call, still in frame 3, and "c" one frame later.
        handle.Resume();
        Expect(1, "0:a", "3:b", "4:c");
        // Resuming a routine that has ended must not bring it back.
        handle.Resume();
        handle.IsRunning.ShouldBeFalse();
    }

    [Fact]
    public void A_hidden_host_starts_nothing_and_a_spinning_routine_lets_the_frame_end()
    {
        Log.Sink = (_, text) => log.Add(text);
        IEnumerator Spin()
        {
            while (true)
                yield return Routine.Empty;
        }
        // Routine.Empty costs no frame, so Spin would loop forever inside StartRoutine. That the
        // call returns shows that the engine breaks off, logs the routine's name and still counts
        // it as running.
        host.StartRoutine(Spin()).IsRunning.ShouldBeTrue();
        log.ShouldHaveSingleItem().ShouldContain("Spin");
        log.Clear();
        host.Node.Active = false;
        // A hidden host gives back the empty handle, which a caller can still yield without losing
        // a frame.
        host.StartRoutine(Spin()).ShouldBe(Routine.Empty);
        log.ShouldHaveSingleItem().ShouldContain("hidden");
    }
}
