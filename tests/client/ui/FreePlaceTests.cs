namespace Tests.Client;

using Engine;
using KITRA.Common;
using Shouldly;
using Tests.Screens;
using Xunit;

/// <summary>Where bars that come by themselves stand.</summary>
public sealed class FreePlaceTests : IDisposable
{
    readonly Stage stage = new();
    readonly Node canvas = Node.Create("Canvas").Add<Canvas>().Node;

    public void Dispose() => stage.Dispose();

    public enum Cover
    {
        None,
        MenuThatATapAnywhereCloses,
        LessonsShade,
        DialogsVeil,
    }

    [Theory]
    [InlineData(Cover.None)]
    [InlineData(Cover.MenuThatATapAnywhereCloses)]
    [InlineData(Cover.LessonsShade)]
    [InlineData(Cover.DialogsVeil)]
    public void A_bar_covers_no_control_that_is_seen(Cover cover)
    {
        Control(left: 0, bottom: 550, width: 700, height: 200);
        Control(left: 0, bottom: 0, width: 1334, height: 200);
        if (cover == Cover.LessonsShade)
            Node.Create("Shade", canvas).Add<HoleShade>().Node.Size = new(1334, 750);
        if (cover is Cover.MenuThatATapAnywhereCloses or Cover.DialogsVeil)
        {
            var ground = Control(left: 0, bottom: 0, width: 1334, height: 750);
            if (cover == Cover.DialogsVeil)
                ground.Color = Color.Black;
        }
        var bar = Node.Create("Bar", canvas);
        FrameLoop.Run(1);
        var isBesideControls = FreePlace.For(bar, new(328, 72)).Corner is { X: >= 700, Y: > -100 };
        isBesideControls.ShouldBe(cover != Cover.DialogsVeil);
    }

    [Fact]
    public void What_a_list_cuts_off_takes_no_room()
    {
        var list = Node.Create("List", canvas).Add<ClipMask>().Node;
        list.Size = new(1334, 550);
        list.AnchoredPosition = new(0, 100);
        Control(left: 0, bottom: 0, width: 1334, height: 750).Node.SetParent(list, true);
        var bar = Node.Create("Bar", canvas);
        FrameLoop.Run(1);
        FreePlace.For(bar, new(328, 72)).IsAtFoot.ShouldBeTrue();
    }

    /// <summary>Notices wait where that is so.</summary>
    [Fact]
    public void A_place_tells_whether_the_bar_hides_words_there()
    {
        var words = Node.Create("Words", canvas).Add<Text>();
        words.Node.Size = new(1334, 750);
        words.Wrap = true;
        var bar = Node.Create("Bar", canvas);
        bool HidesWords(int count)
        {
            words.Value = string.Join(' ', Enumerable.Repeat("lantern", count));
            FrameLoop.Run(1);
            return FreePlace.For(bar, new(328, 72)).HidesWords;
        }
        HidesWords(1).ShouldBeFalse();
        HidesWords(5000).ShouldBeTrue();
    }

    [Fact]
    public void A_bar_that_stands_gives_way_to_words_but_not_to_somebody_who_comes_in()
    {
        var bar = Node.Create("Bar", canvas);
        FrameLoop.Run(1);
        var place = FreePlace.For(bar, new(328, 72));
        bool IsTaken()
        {
            var isTaken = false;
            for (var frame = 0; frame < 10; frame++)
            {
                FrameLoop.Run(1);
                isTaken |= place.HasBeenTaken(bar);
            }
            return isTaken;
        }
        // A person takes taps with a large area, and so does the room behind.
        for (var area = 0; area < 2; area++)
            Control(left: 300, bottom: 100, width: 700, height: 650);
        IsTaken().ShouldBeFalse();

        var words = Node.Create("Words", canvas).Add<Text>();
        words.Node.Size = new(1334, 750);
        words.Wrap = true;
        words.Value = string.Join(' ', Enumerable.Repeat("lantern", 5000));
        IsTaken().ShouldBeTrue();
    }

    [Fact]
    public void A_bar_leaves_a_painted_face_free()
    {
        var poster = Node.Create("Poster", canvas);
        poster.Size = new(1334, 750);
        poster.Add<Picture>();
        var face = poster.Add<PaintedFace>();
        face.middle = .6f;
        face.width = 200;
        var bar = Node.Create("Bar", canvas);
        FrameLoop.Run(1);
        FreePlace.For(bar, new(328, 72)).Corner.X.ShouldBeLessThan(1334 * .6f - 100 - 328);
    }

    Picture Control(float left, float bottom, float width, float height)
    {
        var node = Node.Create("Control", canvas);
        node.Size = new(width, height);
        node.AnchoredPosition = new(left + width / 2 - 667, bottom + height / 2 - 375);
        node.Add<Button>();
        return node.Add<Picture>();
    }
}
