namespace Tests.EngineTests;

using Engine;
using Shouldly;
using SkiaSharp;
using Xunit;

/// <summary>What stands still is drawn once and kept, below and above what moves.</summary>
public sealed class StillPictureTests : IDisposable
{
    static readonly SKColor red = SKColors.Red,
        green = new(0, 255, 0),
        blue = SKColors.Blue;
    readonly Stage stage = new();

    public void Dispose() => stage.Dispose();

    [Fact]
    public void A_still_background_is_kept_until_it_changes()
    {
        var canvas = stage.AddCanvas(stage.AddCamera()).Node;
        var background = stage.AddBox(canvas, Stage.Red, size: 1400);
        var panel = stage.AddBox(canvas, Stage.Blue, 300);
        var moving = stage.AddBox(canvas, Stage.Green);
        void Draw(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                moving.Node.Rotation++;
                stage.Draw();
            }
        }
        Draw(60);
        background.Draws.ShouldBeInRange(15, 20);
        panel.Draws.ShouldBe(background.Draws);
        moving.Draws.ShouldBe(60);

        // A change while nobody looks counts too.
        panel.Color = Stage.Green;
        FrameLoop.Run(100);
        var pixel = stage.Draw();
        (pixel(300, 0), pixel(-300, 0), pixel(0, 0)).ShouldBe((green, red, green));
    }

    [Fact]
    public void What_stands_still_in_front_is_kept_until_something_moves_below_it()
    {
        var canvas = stage.AddCanvas(stage.AddCamera()).Node;
        stage.AddBox(canvas, Stage.Red, size: 1400);
        var moving = stage.AddBox(canvas, Stage.Green, -300, size: 200);
        var label = stage.AddBox(canvas, Stage.Blue, 300);
        for (var i = 0; i < 60; i++)
        {
            moving.Node.Rotation++;
            stage.Draw();
        }
        label.Draws.ShouldBeInRange(15, 20);

        moving.Node.AnchoredPosition = new(300, 0);
        var pixel = stage.Draw();
        (pixel(300, 0), pixel(380, 0), pixel(-300, 0)).ShouldBe((blue, green, red));
    }

    [Fact]
    public void Buttons_in_two_corners_are_kept_although_what_moves_lies_between_them()
    {
        var canvas = stage.AddCanvas(stage.AddCamera()).Node;
        var moving = stage.AddBox(canvas, Stage.Red, size: 1400);
        var buttons = Enumerable
            .Range(0, 30)
            .Select(i => stage.AddBox(canvas, Stage.Blue, i % 2 * 1000 - 500, i % 2 * 500 - 250))
            .ToList();
        for (var i = 0; i < 60; i++)
        {
            moving.Node.Rotation++;
            stage.Draw();
        }
        buttons.ShouldAllBe(button => button.Draws <= 20);
        var pixel = stage.Draw();
        (pixel(500, 250), pixel(-500, -250), pixel(500, -250)).ShouldBe((blue, blue, red));
    }

    [Fact]
    public void What_comes_and_goes_over_one_part_does_not_have_the_rest_drawn_again_each_time()
    {
        var canvas = stage.AddCanvas(stage.AddCamera()).Node;
        var below = stage.AddBox(canvas, Stage.Red, size: 1400);
        var rest = stage.AddBox(canvas, Stage.Blue, -350, size: 600);
        for (var i = 0; i < 4; i++)
        {
            stage.AddBox(canvas, Stage.Blue, -350, size: 600);
            stage.AddBox(canvas, Stage.Blue, 350, size: 600);
        }
        var visitor = stage.AddBox(canvas, Stage.Green, 350);
        stage.AddBox(canvas, Stage.Blue, -350);
        for (var i = 0; i < 240; i++)
        {
            below.Node.Rotation++;
            visitor.Node.AnchoredPosition = new(350, i % 8 < 4 ? 0 : 2000);
            stage.Draw();
        }
        rest.Draws.ShouldBeLessThan(75);
    }

    [Fact]
    public void What_stands_still_above_moving_things_is_kept_in_its_place_between_them()
    {
        var canvas = stage.AddCanvas(stage.AddCamera()).Node;
        var moving = stage.AddBox(canvas, Stage.Red, size: 700);
        var veil = stage.AddBox(canvas, Stage.Blue with { A = .5f }, size: 740);
        var panel = stage.AddBox(canvas, Stage.Blue, 300, size: 740);
        for (var i = 0; i < 60; i++)
        {
            moving.Node.Rotation++;
            stage.Draw();
        }
        veil.Draws.ShouldBeInRange(15, 20);
        panel.Draws.ShouldBe(veil.Draws);

        // What comes on top leaves the picture as it is.
        var spark = stage.AddBox(canvas, Stage.Green, 300);
        var pixel = stage.Draw();
        panel.Draws.ShouldBe(veil.Draws);
        (pixel(300, 0), pixel(400, 0)).ShouldBe((green, blue));
        ((float)pixel(-200, 0).Red).ShouldBe(127, 2);

        spark.Node.SiblingIndex = panel.Node.SiblingIndex;
        stage.Draw()(300, 0).ShouldBe(blue);
        panel.Color = Stage.Red;
        stage.Draw()(300, 0).ShouldBe(SKColors.Red);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_still_row_that_fades_never_shines_through_what_changes_on_it(bool isInInnerList)
    {
        var canvas = stage.AddCanvas(stage.AddCamera()).Node;
        stage.AddBox(canvas, Stage.Blue, size: 1400);
        var list = Node.Create("List", canvas);
        list.Size = new(1334, 700);
        list.Add<ClipMask>().MostFades = new(0, 60, 0, 0);
        if (isInInnerList)
        {
            list = Node.Create("Inner", list);
            list.Size = new(1334, 3000);
            list.Add<ClipMask>().MostFades = new(0, 0, 0, 60);
            stage.AddBox(list, Stage.Blue, 667);
        }
        stage.AddBox(list, Stage.Red, y: -350, size: 1200);
        var changing = stage.AddBox(list, Stage.Green, y: -350, size: 1200);
        for (var i = 0; i < 40; i++)
        {
            changing.Color = Stage.Green with { B = i % 2 / 10f };
            stage.Draw();
        }
        var faded = stage.Draw()(0, -320);
        (faded.Red, faded.Green > 50, faded.Blue > 50).ShouldBe(((byte)0, true, true));
    }

    [Fact]
    public void What_is_kept_in_the_middle_of_a_list_never_parts_what_fades_at_its_edge()
    {
        var canvas = stage.AddCanvas(stage.AddCamera()).Node;
        var list = Node.Create("List", canvas);
        list.Size = new(1334, 700);
        list.Add<ClipMask>().MostFades = new(0, 60, 0, 0);
        stage.AddBox(list, Stage.Red, y: -350, size: 1300);
        var moving = stage.AddBox(list, Stage.Red, y: -350, size: 300);
        for (var i = 0; i < 4; i++)
            stage.AddBox(list, Stage.Blue, y: 50, size: 590);
        stage.AddBox(list, Stage.Green, 400, -350);
        for (var i = 0; i < 40; i++)
        {
            moving.Node.Rotation++;
            stage.Draw();
        }
        var faded = stage.Draw()(400, -320);
        (faded.Red, faded.Green > 50).ShouldBe(((byte)0, true));
    }
}
