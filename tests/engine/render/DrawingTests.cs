namespace Tests.EngineTests;

using System.Numerics;
using Engine;
using Shouldly;
using SkiaSharp;
using Xunit;

public sealed class DrawingTests : IDisposable
{
    static readonly SKColor red = SKColors.Red,
        green = new(0, 255, 0),
        blue = SKColors.Blue,
        black = SKColors.Black;
    readonly Stage stage = new();

    public void Dispose() => stage.Dispose();

    [Fact]
    public void What_lies_in_front_follows_cameras_then_layers_then_orders_then_the_tree()
    {
        var back = stage.AddCamera(1);
        var front = stage.AddCamera(2);
        string[] expected = ["back", "modal", "front-default", "front-order", "nested", "front-notice", "no camera"];
        void Add(string name, Canvas canvas) => stage.AddBox(canvas.Node, Stage.Red).Node.Name = name;

        // Made in an order of their own, so that creation does not decide.
        Add("no camera", stage.AddCanvas(null));
        Add("front-notice", stage.AddCanvas(front, "Notice", -5));
        var low = stage.AddCanvas(front);
        Add("nested", stage.AddCanvas(null, order: 9, parent: low.Node));
        Add("front-order", stage.AddCanvas(front, order: 3));
        Add("front-default", low);
        Add("modal", stage.AddCanvas(back, "Modal"));
        Add("back", stage.AddCanvas(back, order: 100));

        DrawOrder.Entries.ToArray().Select(e => e.Graphic.Node.Name).ShouldBe(expected);
        var builds = DrawOrder.Builds;
        FrameLoop.Run(5);
        DrawOrder.Builds.ShouldBe(builds);
    }

    [Fact]
    public void Characters_stand_by_depth_and_other_siblings_keep_their_place()
    {
        var canvas = stage.AddCanvas(stage.AddCamera()).Node;
        void Add(string name, float z, bool character)
        {
            var box = stage.AddBox(canvas, Stage.Red, z: z);
            box.Node.Name = name;
            box.character = character;
            Tree.Changed();
        }
        Add("picture", 9, false);
        Add("near", -2, true);
        Add("far", 5, true);
        Add("middle", 1, true);
        DrawOrder.Entries.ToArray().Select(e => e.Graphic.Node.Name).ShouldBe(["picture", "far", "middle", "near"]);
    }

    [Fact]
    public void A_layer_that_its_own_camera_does_not_show_is_drawn_once_by_one_that_does()
    {
        var ui = stage.AddCamera(1, 1 << 5);
        var modal = stage.AddCamera(2, 1 << 21);
        var canvas = stage.AddCanvas(ui).Node;
        stage.AddBox(canvas, Stage.Red).Node.Layer = 5;
        stage.AddBox(canvas, Stage.Red).Node.Layer = 21;
        stage.AddBox(canvas, Stage.Red).Node.Layer = 9;
        DrawOrder.Entries.ToArray().Select(e => e.Camera).ShouldBe([ui, modal]);
    }

    [Fact]
    public void Groups_fade_and_masks_cut_what_lies_below_them()
    {
        var canvas = stage.AddCanvas(stage.AddCamera()).Node;
        var mask = Node.Create("Mask", canvas);
        mask.Size = new(100);
        var clip = mask.Add<ClipMask>();
        stage.AddBox(mask, Stage.Red, x: 50);
        var hidden = stage.AddBox(mask, Stage.Red, x: 400);
        var faded = Node.Create("Faded", canvas);
        var group = faded.Add<Group>();
        group.Alpha = .5f;
        stage.AddBox(faded, Stage.Blue, y: 200);

        var pixel = stage.Draw();
        pixel(25, 0).ShouldBe(red);
        pixel(75, 0).ShouldBe(black);
        pixel(0, 200).Blue.ShouldBeInRange((byte)126, (byte)129);
        hidden.Draws.ShouldBe(0);
        hidden.IsInView().ShouldBeFalse();

        clip.Enabled = false;
        group.Alpha = 0;
        pixel = stage.Draw();
        pixel(75, 0).ShouldBe(red);
        pixel(0, 200).ShouldBe(black);
        faded.IsInView().ShouldBeFalse();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_lies_behind_something_shines_through_a_fading_group_unless_it_fades_as_one_picture(bool asOnePicture)
    {
        var canvas = stage.AddCanvas(stage.AddCamera()).Node;
        var page = Node.Create("Page", canvas);
        page.Add<Group>().Alpha = .5f;
        var card = Node.Create("Card", page);
        card.Add<Group>().asOnePicture = asOnePicture;
        stage.AddBox(card, Stage.Red);
        stage.AddBox(card, Stage.Blue);

        var seen = stage.Draw()(0, 0);
        seen.Blue.ShouldBeInRange((byte)126, (byte)129);
        (seen.Red > 0).ShouldBe(!asOnePicture);
    }

    /// <summary>Three rows of 150 in a view of 200: what is cut fades, whole rows and the list's ends stay clear.</summary>
    [Theory]
    [InlineData(0, 255, 0)]
    [InlineData(100, 0, 255)]
    [InlineData(250, 0, 255)]
    [InlineData(0, 255, 0, true)]
    [InlineData(250, 0, 255, true)]
    public void Rows_fade_out_where_a_list_cuts_them(float scrolled, int firstEdge, int lastEdge, bool isSideways = false)
    {
        var pixel = ShowList(scrolled, isSideways);
        ((int)pixel(99).Red).ShouldBeInRange(firstEdge - 2, firstEdge + 2);
        ((int)pixel(-98).Red).ShouldBeInRange(lastEdge - 2, lastEdge + 2);
        pixel(0).ShouldBe(red);
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void The_bright_edge_of_the_next_row_does_not_look_out_below_a_list(bool isSideways)
    {
        var pixel = ShowList(104, isSideways);
        pixel(-94).ShouldBe(red);
        pixel(-97).Red.ShouldBeLessThan((byte)60);
    }

    /// <summary>Gives the colours along the list, from 100 at its beginning to -100.</summary>
    Func<int, SKColor> ShowList(float scrolled, bool isSideways)
    {
        Vector2 Along(float way) => isSideways ? new(-way, 0) : new(0, way);
        var canvas = stage.AddCanvas(stage.AddCamera()).Node;
        var view = Node.Create("View", canvas);
        view.Size = new(200);
        var content = Node.Create("Content", view);
        content.Size = Vector2.Abs(Along(250)) + new Vector2(200);
        content.AnchoredPosition = Along(scrolled - 125);
        for (var row = -1; row <= 1; row++)
            stage.AddBox(content, Stage.Red, Along(row * 150).X, Along(row * 150).Y, size: 150);
        var list = view.Add<ScrollView>();
        list.Content = content;
        list.Horizontal = isSideways;
        list.Vertical = !isSideways;
        stage.Draw();
        var pixel = stage.Draw();
        return way => pixel((int)Along(way).X, (int)Along(way).Y);
    }

    [Theory]
    [InlineData(typeof(GrayscaleEffect))]
    [InlineData(typeof(SepiaEffect))]
    public void A_camera_effect_changes_its_own_and_lower_cameras_only(Type effect)
    {
        var low = stage.AddCamera(1);
        var middle = stage.AddCamera(2);
        var high = stage.AddCamera(3);
        stage.AddBox(stage.AddCanvas(low).Node, Stage.Red, -200);
        stage.AddBox(stage.AddCanvas(middle).Node, Stage.Red);
        stage.AddBox(stage.AddCanvas(high).Node, Stage.Red, 200);
        middle.Node.Add((Component)Activator.CreateInstance(effect)!);
        var pixel = stage.Draw();
        pixel(-200, 0).Green.ShouldBeGreaterThan((byte)50);
        pixel(0, 0).ShouldBe(pixel(-200, 0));
        pixel(200, 0).ShouldBe(red);
    }

    [Fact]
    public void A_blur_that_ends_at_a_canvas_covers_all_below_it_in_the_same_camera_too()
    {
        var low = stage.AddCamera(1);
        var high = stage.AddCamera(2);
        stage.AddBox(stage.AddCanvas(low).Node, Stage.Red, -200);
        stage.AddBox(stage.AddCanvas(high).Node, Stage.Red);
        var dialog = stage.AddCanvas(high);
        dialog.Order = 1;
        stage.AddBox(dialog.Node, Stage.Red, 200);
        var blur = low.Node.Add<BlurEffect>();
        blur.Below = dialog;
        var pixel = stage.Draw();
        pixel(-150, 0).Red.ShouldBeInRange((byte)100, (byte)155);
        pixel(50, 0).Red.ShouldBeInRange((byte)100, (byte)155);
        pixel(249, 0).ShouldBe(red);
        pixel(251, 0).ShouldBe(black);
    }

    [Fact]
    public void A_blur_is_drawn_anew_only_after_a_change_and_ten_times_a_second()
    {
        var low = stage.AddCamera(1);
        var high = stage.AddCamera(2);
        var canvas = stage.AddCanvas(low).Node;
        var below = stage.AddBox(canvas, Stage.Red);
        stage.AddBox(stage.AddCanvas(high).Node, Stage.Green, 300);
        var blur = low.Node.Add<BlurEffect>();
        blur.Size = 3;

        var pixel = stage.Draw();
        pixel(50, 0).Red.ShouldBeInRange((byte)100, (byte)155);
        pixel(60, 0).Red.ShouldBeInRange((byte)30, (byte)75);
        pixel(300, 0).ShouldBe(green);

        int Renewals(int frames, Action<int> each)
        {
            var before = BlurPicture.Renewals;
            for (var i = 0; i < frames; i++)
            {
                each(i);
                stage.Draw();
            }
            return (int)(BlurPicture.Renewals - before);
        }
        Renewals(12, _ => { }).ShouldBe(0);
        Renewals(18, i => below.Node.AnchoredPosition = new(i, 0)).ShouldBe(3);
        Renewals(10, i => blur.Size = 3 + i).ShouldBe(9);
        // A screen that moves below the blur must not be gone from both for a moment.
        Renewals(1, _ => stage.AddBox(canvas, Stage.Blue, 100)).ShouldBe(1);

        // A wider blur on top makes the one below needless.
        high.Node.Add<BlurEffect>().Size = 40;
        Renewals(1, _ => { }).ShouldBe(1);
    }

    [Fact]
    public void The_last_frame_can_be_captured_after_its_screen_is_gone()
    {
        var canvas = stage.AddCanvas(stage.AddCamera()).Node;
        stage.AddBox(canvas, Stage.Red);
        FrameLoop.Run(1);
        canvas.Destroy();
        using var picture = Capture.Screen();
        Stage.Read(picture)(0, 0).ShouldBe(red);
        SKImage? soft = null;
        Capture.Screen(p => soft = p, blur: 2);
        Stage.Read(soft!)(0, 0).Red.ShouldBeInRange((byte)200, (byte)255);
        stage.Draw()(0, 0).ShouldBe(black);
    }

    [Fact]
    public void A_person_who_was_just_unloaded_is_still_captured()
    {
        var path = Path.Combine(Path.GetTempPath(), $"person-{Guid.NewGuid():N}.pack");
        var writer = new PackageWriter();
        EngineTests.CharacterTests.AddPerson(writer, "ann", "<motions/>");
        writer.Save(path);
        using var package = Package.Open(path);
        File.Delete(path);
        var ann = Node.Create("Ann", stage.AddCanvas(stage.AddCamera()).Node).Add<LayeredCharacter>();
        ann.Node.Scale = new(2000, 2000);
        ann.Load(CharacterData.Load("ann", package));
        FrameLoop.Run(1);
        ann.Unload();
        using var picture = Capture.Screen();
        Stage.Read(picture)(0, 100).ShouldBe(SKColors.White);
        stage.Draw()(0, 100).ShouldBe(black);
    }

    [Fact]
    public void What_stands_only_in_a_shared_picture_is_never_on_the_screen()
    {
        var canvas = stage.AddCanvas(stage.AddCamera()).Node;
        var controls = stage.AddBox(canvas, Stage.Blue).Node;
        var logo = stage.AddBox(canvas, Stage.Red, 200).Node;
        logo.Active = false;
        FrameLoop.Run(1);
        (controls.Active, logo.Active) = (false, true);
        using var shared = Capture.Unseen();
        (controls.Active, logo.Active) = (true, false);
        using var seen = Capture.Screen();
        (Stage.Read(shared)(0, 0), Stage.Read(shared)(200, 0)).ShouldBe((black, red));
        (Stage.Read(seen)(0, 0), Stage.Read(seen)(200, 0)).ShouldBe((blue, black));
    }

    [Fact]
    public void One_camera_can_be_drawn_to_a_picture_of_its_own_size()
    {
        var shown = stage.AddCamera(1, 1 << 5);
        var share = stage.AddCamera(2, 1 << 25);
        share.Enabled = false;
        var canvas = stage.AddCanvas(shown).Node;
        stage.AddBox(canvas, Stage.Blue).Node.Layer = 5;
        stage.AddBox(canvas, Stage.Red, 100).Node.Layer = 25;
        using var picture = Capture.View(share, 300, 200, 1);
        var pixel = Stage.Read(picture);
        (pixel(0, 0).Alpha, pixel(99, 0)).ShouldBe(((byte)0, red));
        using var opaque = SKBitmap.Decode(Capture.ToPng(picture));
        opaque.GetPixel(5, 5).ShouldBe(black);
        stage.Draw()(0, 0).ShouldBe(blue);
    }

    [Fact]
    public void Materials_grey_a_graphic_and_open_blinds()
    {
        var canvas = stage.AddCanvas(stage.AddCamera()).Node;
        var box = stage.AddBox(canvas, Stage.Red, size: 160);
        box.Material = new("UI/Grayscale");
        var grey = stage.Draw()(0, 0);
        grey.Green.ShouldBe(grey.Red);
        box.Material = new("UI/Blinds");
        var blinds = box.Material;
        int Covered(float range)
        {
            blinds["_Range"] = range;
            blinds["_Cutoff"] = 1;
            var pixel = stage.Draw();
            return Enumerable.Range(-80, 160).Count(x => pixel(x, 0) == red);
        }
        new[] { 0, .5f, 1 }.Select(Covered).ShouldBe([160, 80, 0]);
    }

    [Theory]
    [InlineData(255, 0)]
    [InlineData(254, 1)]
    public void What_lies_behind_a_dialog_is_drawn_only_if_its_middle_lets_it_through(byte middle, int drawsOfHidden)
    {
        var canvas = stage.AddCanvas(null).Node;
        stage.AddBox(canvas, Stage.Red, size: 740);
        var hidden = stage.AddBox(canvas, Stage.Green);
        // The frame has a clear rim, which stays as wide as it is.
        using var face = new SKBitmap(60, 60);
        face.Erase(SKColors.Transparent, new SKRectI(0, 0, 60, 60));
        face.Erase(SKColors.Blue.WithAlpha(middle), new SKRectI(15, 15, 45, 45));
        face.SetImmutable();
        var dialog = Node.Create("Dialog", canvas);
        dialog.Size = new(700);
        var frame = dialog.Add<Picture>();
        frame.DrawMode = PictureDraw.Slice;
        frame.Sprite = new(
            "frame",
            new Texture("frame", SKImage.FromBitmap(face)),
            new(0, 0, 60, 60),
            new(60, 60),
            new(0, 0, 60, 60),
            new(20, 20, 20, 20)
        );
        var pixel = stage.Draw();
        hidden.Draws.ShouldBe(drawsOfHidden);
        pixel(0, 0).Blue.ShouldBe(middle);
        pixel(340, 0).ShouldBe(SKColors.Red);
    }

    [Theory]
    [InlineData(1, 0, 2)]
    [InlineData(.5f, 1, 1)]
    public void What_a_solid_rectangle_hides_is_not_drawn(float alpha, int drawsOfHidden, int drawsOfWide)
    {
        var canvas = stage.AddCanvas(null).Node;
        var wide = stage.AddBox(canvas, Stage.Red, size: 700);
        var hidden = stage.AddBox(canvas, Stage.Green);
        var strip = Node.Create("Strip", canvas);
        strip.Size = new(1334, 301);
        strip.Add<Picture>().Color = Stage.Blue with { A = alpha };
        var pixel = stage.Draw();
        (hidden.Draws, wide.Draws).ShouldBe((drawsOfHidden, drawsOfWide));
        // The lower layers reach right to the strip's blurred edge.
        foreach (var side in (int[])[1, -1])
        {
            pixel(200, 153 * side).ShouldBe(SKColors.Red);
            pixel(200, 151 * side).Red.ShouldBeGreaterThan((byte)100);
        }
        ((float)pixel(200, 100).Red).ShouldBe((1 - alpha) * 255, 1);
    }

    [Fact]
    public void A_steady_frame_makes_no_garbage()
    {
        var canvas = stage.AddCanvas(stage.AddCamera()).Node;
        for (var i = 0; i < 50; i++)
        {
            var mask = Node.Create("Mask", canvas);
            mask.Size = new(50);
            mask.Add<ClipMask>();
            mask.Add<Group>();
            stage.AddBox(mask, Stage.Red, 20);
        }
        for (var i = 0; i < 20; i++)
            stage.Draw();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
            FrameLoop.Run(1);
        ((GC.GetAllocatedBytesForCurrentThread() - before) / 100).ShouldBeLessThan(100);
    }
}
