namespace Tests.Client;

using System.Numerics;
using Engine;
using KITRA.Tutorial;
using Shouldly;
using Tests.Screens;
using Xunit;

public sealed class GuideTests : IDisposable
{
    readonly Stage stage = new();

    public void Dispose() => stage.Dispose();

    static Node Ground()
    {
        Stage.Load(SceneId.Test_SceneHomeApp);
        return Stage.Find("TestApp");
    }

    static Node Control(Node parent, Vector2 place, out Func<int> taps)
    {
        var node = Node.Create("Control", parent);
        node.SizeDelta = new(200, 80);
        node.AnchoredPosition = place;
        node.Add<Picture>();
        var count = 0;
        node.Add<Button>().Clicked.Add(() => count++);
        taps = () => count;
        return node;
    }

    [Theory]
    [InlineData(ArrowDir.BottomRight, -45, -100, 40)]
    [InlineData(ArrowDir.TopLeft, 135, 100, -40)]
    [InlineData(ArrowDir.Top, 90, 0, 0)]
    public void An_arrow_stands_at_the_corner_that_it_points_from(ArrowDir dir, float turn, float x, float y)
    {
        var target = Control(Ground(), new(50, 30), out _);
        var arrow = TutorialManager.CreateArrow(target.Parent)!;
        arrow.SetTarget(target, 0, 10);
        arrow.Dir = dir;
        arrow.Node.Rotation.ShouldBe(turn);
        var place = target.ToLocal(arrow.Node.ToWorld(default));
        (MathF.Round(place.X), MathF.Round(place.Y)).ShouldBe((x, y + 10));
        TutorialManager.CreateArrow(null).ShouldBeSameAs(arrow);
        TutorialManager.RemoveAll();
        FrameLoop.Run(20);
        arrow.Exists().ShouldBeFalse();
    }

    [Fact]
    public void Only_what_the_shade_leaves_open_can_be_tapped()
    {
        var ground = Ground();
        var open = Control(ground, new(-200, 200), out var openTaps);
        var closed = Control(ground, new(200, 200), out var closedTaps);
        TutorialManager.CreateFilter(open);
        FrameLoop.Run(2);
        Stage.Tap(open);
        Stage.Tap(closed);
        (openTaps(), closedTaps()).ShouldBe((1, 0));
        TutorialManager.CreateFilter();
        FrameLoop.Run(2);
        Stage.Tap(open);
        openTaps().ShouldBe(1);
        TutorialManager.RemoveAll();
    }

    [Theory]
    [InlineData(1, false, true)]
    [InlineData(3, false, false)]
    [InlineData(3, true, true)]
    public void The_back_key_closes_pages_once_they_may_be_left(int pages, bool isHelp, bool closes)
    {
        var ground = Ground();
        var run = ground
            .Get<Canvas>()!
            .StartRoutine(
                TutorialManager.OpenModal(
                    [.. Enumerable.Range(1, pages).Select(i => new Modal.Data { imagePath = $"none_{i}.png", text = $"{i}" })],
                    null,
                    isHelp
                )
            );
        FrameLoop.Run(30);
        Stage.Press(Key.Escape);
        FrameLoop.Run(30);
        run.IsFinished.ShouldBe(closes);
        if (closes)
            return;
        var dialog = Stage.Find("Modal_Tutorial").Get<Modal>()!;
        for (var i = 1; i < pages; i++)
            Stage.Tap(dialog.buttonR!.Node);
        Stage.Press(Key.Escape);
        Stage.Run(() => run.IsFinished);
    }

    [Fact]
    public void Pages_that_a_screen_takes_away_keep_nobody_waiting()
    {
        var run = Ground().Get<Canvas>()!.StartRoutine(TutorialManager.OpenModal([new() { text = "1" }], null));
        FrameLoop.Run(30);
        TutorialManager.CloseModal();
        FrameLoop.Run(2);
        run.IsFinished.ShouldBeTrue();
    }
}
