namespace Tests.EngineTests;

using System.Collections;
using System.Numerics;
using Engine;
using Shouldly;
using Xunit;

public sealed class ClipTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory().FullName;
    static readonly List<string> log = [];

    public sealed class Actor : Component
    {
        public float size;

        [Field]
        int count;
        public int Count => count;

        void Begin() => log.Add("begin");

        void Middle(int value) => log.Add($"middle {value}");

        IEnumerator End(string text)
        {
            log.Add($"end {text} {Node.Get<ClipPlayer>()!.IsPlaying}");
            yield return null;
            log.Add("after");
        }
    }

    readonly Node node;
    readonly ClipPlayer player;

    public ClipTests()
    {
        FrameLoop.Reset();
        Host.FrameRate = 60;
        log.Clear();
        Log.Sink = (_, line) => log.Add(line);
        Templates.Register(typeof(ClipTests).Assembly);
        File.WriteAllText(
            Path.Combine(folder, "Shared.xml"),
            """
            <clips path="shared">
              <clip name="Out"><track set="alpha" keys="0 1, .1 0"/></clip>
              <clip name="In"><track set="alpha" keys="0 0"/></clip>
            </clips>
            """
        );
        File.WriteAllText(
            Path.Combine(folder, "Actor.xml"),
            """
            <template path="Actor">
              <node>
                <ClipTests.Actor/> <Group/>
                <ClipPlayer auto="In" clips="shared">
                  <clip name="In">
                    <track set="pos.x" keys="0 0, .1 60 linear"/>
                    <track set="scale" keys="0 .5, .05 1 out"/>
                    <track node="Box" set="ClipTests.Actor.size" keys="0 0, .1 6"/>
                    <track node="Box" set="ClipTests.Actor.count" keys="0 0, .1 6"/>
                    <track node="Box" set="shown" keys="0 false, .05 true"/>
                    <event at="0" call="Begin"/> <event at=".05" call="Middle" value="7"/> <event at=".1" call="End" value="x"/>
                  </clip>
                  <clip name="Round" loop="true" length=".05"><track set="turn" keys="0 0, .05 360"/><event at="0" call="Begin"/></clip>
                </ClipPlayer>
                <StateMachine>
                  <clip name="Go"><track node="Box" set="color" keys="0 #000000, .05 #FFFFFF"/></clip>
                  <state name="Normal 0"/> <state name="First" clip="Go" next="Second"/> <state name="Second" clip="Go"/>
                </StateMachine>
                <node name="Box"><ClipTests.Actor/><Particles burst="5 5" rate="0" life=".05" limit="8"/></node>
              </node>
            </template>
            """
        );
        Templates.Open(folder);
        node = Templates.Make("Actor")!;
        player = node.Get<ClipPlayer>()!;
        log.ShouldBeEmpty();
    }

    public void Dispose()
    {
        FrameLoop.Reset();
        Directory.Delete(folder, true);
    }

    [Fact]
    public void A_clip_shows_its_first_pose_at_once_and_ends_after_its_length()
    {
        var box = node.Child(0)!;
        player.Clips.Select(c => c.Name).ShouldBe(["Out", "In", "Round"]);
        (player.IsPlaying, player.Current!.Name, node.Scale.X, box.Active).ShouldBe((true, "In", .5f, false));
        FrameLoop.Run(3);
        node.AnchoredPosition.X.ShouldBe(30, .01);
        (box.Active, node.Scale).ShouldBe((true, Vector2.One));
        FrameLoop.Run(2);
        player.IsPlaying.ShouldBeTrue();
        FrameLoop.Run(1);
        (player.IsPlaying, player["In"]!.Time, node.AnchoredPosition.X).ShouldBe((false, 0, 60));
        var actor = box.Get<Actor>()!;
        (actor.size, actor.Count).ShouldBe((6, 6));
        node.AnchoredPosition = new(5, 0);
        FrameLoop.Run(2);
        node.AnchoredPosition.X.ShouldBe(5);
        log.ShouldBe(["begin", "middle 7", "end x False", "after"]);
    }

    [Theory]
    [InlineData("the end ends at once, without events", .1f, 1, 2, false, 60, "")]
    [InlineData("backwards from the end", .1f, -1, 3, true, 30, "")]
    [InlineData("backwards to the start", .1f, -1, 8, false, 0, "")]
    [InlineData("speed 0 stands still", .05f, 0, 20, true, 30, "")]
    [InlineData("twice as fast, a slow frame skips no event", 0, 4, 3, false, 60, "begin,middle 7,end x False")]
    public void Time_and_speed_are_set_before_playing(
        string why,
        float time,
        float speed,
        int frames,
        bool playing,
        float x,
        string events
    )
    {
        player.Stop();
        var state = player["In"]!;
        state.Time = time;
        state.Speed = speed;
        player.Play("In");
        FrameLoop.Run(frames);
        player.IsPlaying.ShouldBe(playing, why);
        node.AnchoredPosition.X.ShouldBe(x, .01, why);
        log.RemoveAll(static line => line == "after");
        string.Join(',', log).ShouldBe(events, why);
    }

    [Fact]
    public void A_loop_goes_round_until_another_clip_or_hiding_ends_it()
    {
        player.Play("Round");
        FrameLoop.Run(10);
        log.Count(static l => l == "begin").ShouldBe(4);
        player["Round"]!.Time.ShouldBe(1 / 60f, 1e-4);
        player.Play("Out");
        (player["Round"]!.Time, player.IsPlaying).ShouldBe((0, true));
        node.Active = false;
        player.IsPlaying.ShouldBeFalse();
        node.Active = true;
        player.IsPlayingClip("In").ShouldBeTrue();
    }

    [Fact]
    public void Whoever_waits_on_nothing_goes_on_at_once()
    {
        var host = Node.Create("Host").Add<Actor>();
        host.StartRoutine(Wait());
        log.ShouldContain("went on");

        IEnumerator Wait()
        {
            yield return player.Play("Nothing");
            player.Enabled = false;
            yield return player.Play("In");
            player.Enabled = true;
            node.Active = false;
            yield return player.Play("In");
            node.Destroy();
            yield return player.Play("In");
            log.Add("went on");
        }
    }

    [Fact]
    public void States_follow_each_other()
    {
        var machine = node.Get<StateMachine>()!;
        machine.Current.ShouldBe("Normal 0");
        machine.Play("First");
        FrameLoop.Run(3);
        machine.Current.ShouldBe("Second");
        FrameLoop.Run(10);
        (machine.Current, machine.NormalizedTime).ShouldBe(("Second", 1));
        // From white, half of the way to the black in which the state begins.
        machine.CrossFade("First", 4 / 60f);
        FrameLoop.Run(2);
        node.Child(0)!.Get<Particles>()!.Color.R.ShouldBeInRange(.6f, .9f);
        machine.Play(StateMachine.IdOf("Second"), .5f);
        (machine.Current, machine.NormalizedTime).ShouldBe(("Second", .5f));
        machine.SetFlag("Normal", true);
        (machine.Current, machine.GetFlag("Normal")).ShouldBe(("Normal 0", true));
    }

    [Fact]
    public void At_time_scale_0_a_clip_shows_the_time_that_code_sets()
    {
        Clock.TimeScale = 0;
        FrameLoop.Run(10);
        player.Current!.Time.ShouldBe(0);
        player.Current.NormalizedTime = 1;
        FrameLoop.Run(1);
        (player.IsPlaying, node.AnchoredPosition.X).ShouldBe((true, 60));
        player.Stop();
        player.Unscaled = true;
        player.Play("In");
        FrameLoop.Run(3);
        node.AnchoredPosition.X.ShouldBe(30, .01);
    }

    [Fact]
    public void A_tween_takes_over_from_where_the_last_one_stands()
    {
        player.Stop();
        node.AnchoredPosition = default;
        var first = Tween.Move(node, new(100, 0), 10 / 60f);
        first.OnFinished(() => log.Add("first"));
        FrameLoop.Run(5);
        node.AnchoredPosition.X.ShouldBe(50, .1);
        var second = Tween.Move(node, new(0, 0), 10 / 60f, delay: 2 / 60f).OnFinished(() => log.Add("second"));
        (first.IsFinished, Tween.Of(node, TweenKind.Position)).ShouldBe((true, second));
        FrameLoop.Run(7);
        node.AnchoredPosition.X.ShouldBe(25, .1);
        second.Enabled = false;
        FrameLoop.Run(30);
        node.AnchoredPosition.X.ShouldBe(25, .1);
        second.Enabled = true;
        FrameLoop.Run(5);
        (node.AnchoredPosition.X, second.Enabled).ShouldBe((0, false));
        Tween.Scale(node, new(3), 0).Enabled.ShouldBeFalse();
        node.Scale.X.ShouldBe(3);
        log.ShouldBe(["second"]);
    }

    [Fact]
    public void Particles_run_out_and_make_no_garbage()
    {
        FrameLoop.Run(5);
        var effect = node.Child(0)!.Get<Particles>()!;
        effect.Count.ShouldBe(5);
        FrameLoop.Run(5);
        (effect.Count, effect.IsAlive).ShouldBe((0, false));
        effect.Rate = 600;
        effect.Play();
        player.Play("Round");
        FrameLoop.Run(60);
        effect.Count.ShouldBe(8);
        log.Clear();
        var before = GC.GetAllocatedBytesForCurrentThread();
        FrameLoop.Run(100);
        (GC.GetAllocatedBytesForCurrentThread() - before).ShouldBeLessThan(100 * 200);
        effect.Stop();
        FrameLoop.Run(4);
        effect.IsAlive.ShouldBeFalse();
    }

    [Theory]
    [InlineData(false, 5)]
    [InlineData(true, 0)]
    public void Only_unscaled_particles_run_out_while_the_game_stands_still(bool isUnscaled, int left)
    {
        FrameLoop.Run(5);
        var effect = node.Child(0)!.Get<Particles>()!;
        effect.unscaled = isUnscaled;
        Clock.TimeScale = 0;
        FrameLoop.Run(10);
        effect.Count.ShouldBe(left);
    }
}
