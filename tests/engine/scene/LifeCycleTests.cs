/*
 * Checks the life of nodes, components, scenes and singletons: which hooks run, in what order, and
 * what is left after destruction. Probe writes each hook with its node's name to a static log, and
 * Expect compares that log and empties it, so each call covers only what happened since the one
 * before. An Expect without lines states that no hook ran. Further tests cover copying, walking
 * children during changes, and rectangles that follow their parent without a frame being run.
 */
namespace Tests.EngineTests;

using System.Collections;
using System.Numerics;
using Engine;
using Shouldly;
using Xunit;

public class LifeCycleTests
{
    /// <summary>
    /// Static because the engine creates and clones the components that write to it, and these hold
    /// no reference to the test; the constructor therefore empties it for each test.
    /// </summary>
    static readonly List<string> log = [];

    sealed class Probe : Component
    {
        public Node? target;
        public List<Node?> list = [];
        int frames;

        void Say(string hook) => log.Add($"{Node.Name} {hook}");

        protected internal override void OnCreate() => Say("created");

        protected internal override void OnEnable() => Say("enabled");

        protected internal override IEnumerator? OnFirstFrame()
        {
            Say("first");
            return null;
        }

        protected internal override void OnFrame()
        {
            // Only the first frame is logged. The count is then 1, so OnLateFrame logs as well; in
            // the second frame it is 2 and both stay silent.
            if (frames++ == 0)
                Say("frame");
        }

        protected internal override void OnLateFrame()
        {
            if (frames == 1)
                Say("late");
        }

        protected internal override void OnDisable() => Say("disabled");

        protected internal override void OnDestroy()
        {
            // The node must still count as existing while its own destroy hook runs.
            Node.Exists().ShouldBeTrue();
            Say("destroyed");
        }
    }

    sealed class Only : Component, ISingleton
    {
        protected internal override void OnCreate() => log.Add($"{Node.Name} claims");
    }

    public LifeCycleTests()
    {
        FrameLoop.Reset();
        log.Clear();
    }

    /// <summary>"A" with a child "B", loose, both with a probe.</summary>
    static Node Pair(out Node child)
    {
        var a = new Node("A");
        var probe = a.Add<Probe>();
        child = new Node("B");
        child.Add<Probe>();
        child.SetParent(a);
        // The probe points to its child both directly and in a list, so that the copy test can see
        // whether Clone redirects both kinds of reference.
        probe.target = child;
        probe.list.Add(child);
        return a;
    }

    static void Expect(params string[] lines)
    {
        log.ShouldBe(lines);
        log.Clear();
    }

    [Fact]
    public void Hooks_run_in_their_order_from_creation_to_the_end()
    {
        var a = Pair(out var b);
        Expect();
        Scenes.Active.Add(a);
        Expect("A created", "B created", "A enabled", "B enabled");
        FrameLoop.Run(2);
        Expect("A first", "B first", "A frame", "B frame", "A late", "B late");
        b.Active = false;
        a.Active = false;
        Expect("B disabled", "A disabled");
        // B is switched on under a hidden parent, so no hook runs until A is shown again.
        b.Active = true;
        Expect();
        a.Active = true;
        Expect("A enabled", "B enabled");
        var probe = b.Get<Probe>()!;
        // The whole tree is disabled before any part is destroyed, parent before child in both
        // rounds.
        a.Destroy();
        Expect("A disabled", "B disabled", "A destroyed", "B destroyed");
        (a.Exists(), b.Exists(), probe.Exists(), b.Parent).ShouldBe((false, false, false, null));
        // From here on calls on a destroyed node must do nothing: no hook, no exception, and a
        // clone that does not exist.
        a.Active = true;
        a.Add<Probe>();
        a.SetParent(Node.Create("C"));
        a.Clone().Exists().ShouldBeFalse();
        Expect();
    }

    [Fact]
    public void Children_may_come_and_go_while_they_are_walked()
    {
        var parent = Node.Create("Parent");
        for (var i = 0; i < 4; i++)
            Node.Create($"{i}", parent);
        foreach (var child in parent.Children)
        {
            log.Add(child.Name);
            if (child.Name != "1")
                continue;
            // At "1" the walk loses the child ahead and the current one and gains a new one at the
            // end. It goes on to "3", skips the destroyed "2" and does not visit "new".
            parent.Child(2)!.Destroy();
            child.Destroy();
            Node.Create("new", parent);
        }
        Expect("0", "1", "3");
        parent.Children.Select(c => c.Name).ShouldBe(["0", "3", "new"]);

        long Garbage()
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            foreach (var child in parent.Children)
            foreach (var none in child.Children) { }
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
        // The first call only warms up, since a first run may allocate for reasons of its own; the
        // second has to allocate nothing.
        Garbage();
        Garbage().ShouldBe(0);
    }

    [Fact]
    public void A_hidden_copy_is_created_when_shown_and_refers_to_itself()
    {
        var a = Pair(out var b);
        a.Active = false;
        Scenes.Active.Add(a);
        var copy = a.Clone();
        var probe = copy.Get<Probe>()!;
        // References into the copied tree point to the copy's own child, while the original still
        // points to B.
        probe.target.ShouldBe(copy.Child(0));
        probe.list.ShouldBe([copy.Child(0)]);
        a.Get<Probe>()!.target.ShouldBe(b);
        Expect();
        // The copy keeps the names, so these lines come from the copy although they read A and B;
        // the original stays hidden.
        copy.Active = true;
        Expect("A created", "B created", "A enabled", "B enabled");
    }

    [Fact]
    public void Scenes_load_alone_and_over_others()
    {
        Scenes.Source = new Source();
        Scenes.Loaded += s => log.Add($"loaded {s.Name}");
        Scenes.Load(0);
        // Load only asks for the scene; it is built during the next frame, after which "loaded"
        // follows the hooks.
        Scenes.IsLoading.ShouldBeTrue();
        FrameLoop.Run(1);
        Expect("S0 created", "S0 enabled", "loaded S0");
        Scenes.Load(1, over: true);
        FrameLoop.Run(1);
        Scenes.Active.Id.ShouldBe(0);
        log.Clear();
        // S1 was loaded over S0 and would go with it at the next plain load; Keep is what lets it
        // outlast Load(2).
        Scenes.Keep(Scenes.Find("S1")!);
        Scenes.Load(2);
        FrameLoop.Run(1);
        // A scene's nodes have their first frame one frame after loading, so S1 writes its lines
        // during this load. They do not belong to the order checked here.
        log.RemoveAll(line => line.StartsWith("S1"));
        Expect("S0 disabled", "S0 destroyed", "S2 created", "S2 enabled", "loaded S2");
        Scenes.Find("S1").Exists().ShouldBeTrue();
    }

    sealed class Source : ISceneSource
    {
        public string? NameOf(int id) => $"S{id}";

        public IOperation? Prepare(int id) => null;

        public IEnumerable<Node> Build(int id)
        {
            var root = new Node($"S{id}");
            root.Add<Probe>();
            yield return root;
        }
    }

    [Fact]
    public void The_second_singleton_destroys_itself_without_initialising()
    {
        // Find only looks, whereas Get makes the missing singleton on a node named after the full
        // type name.
        Singletons.Find<Only>().ShouldBeNull();
        var first = Singletons.Get<Only>();
        Expect($"{typeof(Only).FullName} claims");
        var second = Node.Create("Second");
        second.Add<Only>();
        // No "claims" line: the second one is destroyed together with its node before OnCreate
        // could run.
        Expect();
        second.Exists().ShouldBeFalse();
        first.Node.Destroy();
        // After the first is destroyed Get makes a new one and does not hand out the dead one.
        Singletons.Get<Only>().ShouldNotBe(first);
    }

    [Fact]
    public void A_rectangle_is_right_as_soon_as_it_is_written()
    {
        var outer = Node.Create("Outer");
        outer.Size = new(400, 200);
        var inner = Node.Create("Inner", outer);
        inner.AnchorMin = Vector2.Zero;
        inner.AnchorMax = Vector2.One;
        inner.OffsetMin = new(10, 20);
        inner.OffsetMax = new(-30, -40);
        // Stretched over the parent, the size is the parent's plus OffsetMax minus OffsetMin: 400
        // - 30 - 10 = 360 and 200 - 40 - 20 = 140.
        inner.Size.ShouldBe(new(360, 140));
        outer.Size = new(500, 300);
        inner.Size.ShouldBe(new(460, 240));
        // The centre shifts by half the sum of the offsets: (10 - 30) / 2 and (20 - 40) / 2, both
        // -10, whatever the parent's size.
        inner.LocalPosition.ShouldBe(new(-10, -10, 0));
        outer.Rotation = 90;
        var world = inner.Position;
        // Without its turned parent the node must take over the 90 degrees itself to stay where it
        // was.
        inner.SetParent(null, keepWorld: true);
        Vector3.Distance(inner.Position, world).ShouldBeLessThan(.01f);
        inner.Rotation.ShouldBe(90, .01);
    }
}
