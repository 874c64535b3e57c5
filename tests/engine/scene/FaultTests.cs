/*
 * Checks that an exception thrown by a component, from whichever hook or callback, is logged once
 * with the node's path while the rest of the scene keeps drawing. Each nested class throws the
 * same fault at a different point where the engine calls into it. The theory adds one of them to
 * the node "Bad", puts a green box after it as a sibling, and draws ten frames. A new kind of
 * callback needs a class here and its type among the inline data.
 */
namespace Tests.EngineTests;

using System.Collections;
using System.Numerics;
using Engine;
using Shouldly;
using Xunit;

/// <summary>Code of the game that throws is told with its node's path, and all others go on.</summary>
public sealed class FaultTests : IDisposable
{
    readonly Stage stage = new();
    readonly List<string> log = [];
    readonly Node bad;

    public FaultTests()
    {
        Log.Sink = (_, line) => log.Add(line);
        var canvas = stage.AddCanvas(stage.AddCamera()).Node;
        bad = Node.Create("Bad", canvas);
        bad.Size = new(100);
    }

    public void Dispose() => stage.Dispose();

    static Exception Fault => new InvalidOperationException("broken");

    sealed class Frame : Component
    {
        protected internal override void OnFrame() => throw Fault;
    }

    sealed class Late : Component
    {
        protected internal override void OnLateFrame() => throw Fault;
    }

    /// <summary>
    /// Not an iterator, so it throws in the call itself; Steps below throws later, from inside the
    /// running routine.
    /// </summary>
    sealed class First : Component
    {
        protected internal override IEnumerator? OnFirstFrame() => throw Fault;
    }

    sealed class Create : Component
    {
        protected internal override void OnCreate() => throw Fault;
    }

    sealed class Tap : Component, IPointerDown
    {
        public void OnPointerDown(PointerEvent e) => throw Fault;
    }

    sealed class Steps : Component
    {
        protected internal override IEnumerator? OnFirstFrame()
        {
            yield return null;
            throw Fault;
        }
    }

    /// <summary>
    /// The component yields itself as the operation to wait for. IsFinished is false up to frame 3
    /// and throws from frame 4 on, so the fault comes while the engine polls a wait.
    /// </summary>
    sealed class Waiter : Component, IOperation
    {
        public bool IsFinished => Clock.Frame > 3 ? throw Fault : false;

        protected internal override IEnumerator? OnFirstFrame()
        {
            yield return this;
        }
    }

    sealed class Drawn : Graphic
    {
        protected internal override void Draw(Painter painter) => throw Fault;
    }

    /// <summary>
    /// Draw does nothing here, so the fault can come only from asking for the drawn area.
    /// </summary>
    sealed class Measured : Graphic
    {
        protected internal override Rect? DrawnArea => throw Fault;

        protected internal override void Draw(Painter painter) { }
    }

    sealed class Sized : Component, ILayoutSize
    {
        /// <summary>
        /// The fitter is what asks for the preferred size; without it the fault would not come up.
        /// </summary>
        protected internal override void OnEnable() => Node.Add<SizeFitter>();

        public Vector2 PreferredSize(float width) => throw Fault;
    }

    sealed class Tweened : Component
    {
        protected internal override void OnEnable() => Tween.Run(Node, _ => throw Fault, .05f);
    }

    abstract class Player : Component
    {
        /// <summary>
        /// The clip is added before Play is called, and the player sits on the same node as the
        /// component whose setter or method the clip reaches.
        /// </summary>
        protected void Play(Clip clip)
        {
            Node.Add<ClipPlayer>().Add(clip);
            Node.Get<ClipPlayer>()!.Play();
        }
    }

    /// <summary>
    /// Playing the clip writes ".level", which ends in the setter of Level, so the fault comes from
    /// inside the clip player.
    /// </summary>
    sealed class Clipped : Player
    {
        public float Level
        {
            get => 0;
            set => throw Fault;
        }

        protected internal override void OnEnable() =>
            Play(new Clip("a", new Track("", TrackKind.Field, new ClipKey(1, default, Curve.Linear)) { Field = ".level" }));
    }

    sealed class Called : Player
    {
        /// <summary>
        /// The event at time 0 calls a private method by its name; nameof keeps the two in step
        /// when the method is renamed.
        /// </summary>
        protected internal override void OnEnable() => Play(new Clip("a") { Length = 1, Events = [new(0, nameof(Burst))] });

        void Burst() => throw Fault;
    }

    [Theory]
    [
        InlineData(typeof(Frame)),
        InlineData(typeof(Late)),
        InlineData(typeof(First)),
        InlineData(typeof(Create)),
        InlineData(typeof(Tap))
    ]
    [
        InlineData(typeof(Steps)),
        InlineData(typeof(Waiter)),
        InlineData(typeof(Drawn)),
        InlineData(typeof(Measured)),
        InlineData(typeof(Sized))
    ]
    [InlineData(typeof(Tweened)), InlineData(typeof(Clipped)), InlineData(typeof(Called))]
    public void A_failure_is_told_once_with_its_place_and_the_rest_goes_on(Type kind)
    {
        // Tap throws only when a press reaches the node, so the node needs an area that can be
        // touched.
        bad.Add<TouchArea>();
        // Nothing here catches, so a fault in OnCreate or OnEnable must not escape from Add.
        bad.Add((Component)Activator.CreateInstance(kind)!);
        // Added after the faulty node, so a fault that cut the frame short would leave this box
        // undrawn and the pixel not green.
        var after = stage.AddBox(bad.Parent!, Stage.Green, 300);
        DeviceState.PointerDown(667, 375);
        for (var i = 0; i < 10; i++)
            stage.Draw()(300, 0).ShouldBe(new(0, 255, 0));
        after.Draws.ShouldBe(10);
        // Some classes, such as Frame, can throw in each of the ten frames, yet a single line is
        // allowed.
        log.ShouldHaveSingleItem().ShouldContain("Canvas/Bad");
        log[0].ShouldContain("broken");
    }
}
