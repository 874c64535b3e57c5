namespace Tests.Client;

using Engine;
using KITRA.Common;
using KITRA.Network;
using KITRA.SceneTouch.UI;
using Shouldly;
using Tests.Screens;
using UI;
using Xunit;

/// <summary>From a text with marks to what people say, letter by letter.</summary>
public sealed class SpeechTests : IDisposable
{
    readonly Stage stage = new();

    public void Dispose() => stage.Dispose();

    [Fact]
    public void Pictures_and_shaking_passages_are_found_in_the_shown_text()
    {
        var images = new List<ImageData>();
        var shakes = new List<ShakeData>();
        var shown = EmojiText.ParseText(
            "あ<size=50><shake>い</shake></size><b>う</b><img id=hand><i>え</i><color=#ff0000ff>お</color><img id=hand>\n<img id=hand2>",
            images,
            shakes
        );
        shown.ShouldBe("あ<size=50>い</size><b>う</b>\u2001<i>え</i><color=#ff0000ff>お</color>\u2001\n\u2001");
        images.Select(image => (image.generalImageId, image.textIndex)).ShouldBe([("hand", 26), ("hand", 61), ("hand2", 63)]);
        shakes.Select(shake => (shake.startTextIndex, shake.endTextIndex)).ShouldBe([(10, 11)]);
        EmojiText.ParseText("a<img class=x id=late big><img>", images, shakes);
        images.Select(image => image.generalImageId).ShouldBe(["late", ""]);
    }

    [Fact]
    public void A_picture_in_place_of_another_is_seen()
    {
        var canvas = Node.Create("Canvas").Add<Canvas>();
        canvas.Camera = Node.Create("Camera").Add<Camera>();
        for (var i = 0; i < 3; i++)
        {
            var ground = Node.Create("Ground", canvas.Node).Add<RawPicture>();
            ground.Node.Size = new(1334, 750);
            ground.Texture = Engine.Assets.Sprite("backgrounds/quay")!.ToTexture();
        }
        var text = Node.Create("Text", canvas.Node).Add<EmojiText>();
        text.Node.Size = new(400, 200);
        text.FontSize = 100;
        text.Value = "<img id=heart>";
        // After a while a still screen is kept as one picture.
        for (var i = 0; i < 60; i++)
            Draw();
        var before = Draw();
        text.Value = "<img id=ap>";
        Draw().SequenceEqual(before).ShouldBeFalse();

        static byte[] Draw()
        {
            var host = (HeadlessHost)Host.Current!;
            host.DrawNext = true;
            FrameLoop.Run(1);
            return host.Shot()!.PeekPixels().GetPixelSpan().ToArray();
        }
    }

    [Fact]
    public void A_text_with_a_picture_can_be_captured_when_its_screen_has_just_gone()
    {
        var canvas = Node.Create("Canvas").Add<Canvas>();
        canvas.Camera = Node.Create("Camera").Add<Camera>();
        var text = Node.Create("Text", canvas.Node).Add<EmojiText>();
        text.Node.Size = new(400, 200);
        text.FontSize = 100;
        text.Value = "<img id=heart>";
        FrameLoop.Run(2);
        using var shown = Capture.Screen();
        canvas.Node.Destroy();
        using var gone = Capture.Screen();
        gone.PeekPixels().GetPixelSpan().SequenceEqual(shown.PeekPixels().GetPixelSpan()).ShouldBeTrue();
    }

    [Theory]
    [InlineData("<b>Hi</b> there", 0, "<b>H</b><color=#00000000>i there</color>")]
    [InlineData("<color=#ff0000>Red</color>", 1, "<color=#ff0000>Re</color><color=#00000000>d</color>")]
    [InlineData("<b><i>ab</i></b>c", 0, "<b><i>a</i></b><color=#00000000>bc</color>")]
    [InlineData("a<img id=x>b", 0, "a<color=#00000000><img id=x>b</color>")]
    [InlineData("ab", 5, "ab")]
    public void What_is_not_said_yet_is_there_but_clear(string message, int count, string drawn) =>
        TouchMessageBoxUI.CreateDrawMessage(message, count).ShouldBe(drawn);

    [Theory]
    [InlineData("Ja@En@@home@@Zh@", LanguageId.English, "En@home@Zh")]
    [InlineData(@"Ja@\n En \n@", LanguageId.English, "En")]
    [InlineData("Ja@En@@", LanguageId.Korean, "")]
    public void Each_language_has_its_part(string text, LanguageId language, string part) =>
        MessageUtility.SplitByLanguage(text, language).ShouldBe(part);

    TouchMessageBoxUI Box()
    {
        var canvas = Node.Create("Canvas");
        canvas.Add<Canvas>();
        var box = Templates.Load<TouchMessageBoxUI>("ui/MessageBox", canvas)!;
        box.Initialize();
        return box;
    }

    [Fact]
    public void It_types_waits_for_a_tap_and_goes_on()
    {
        var box = Box();
        var isAsked = false;
        box.IsTouch = () =>
        {
            var asked = isAsked;
            isAsked = false;
            return asked;
        };
        box.charsPerSecond = 60;
        var begun = new List<int>();
        box.DrawMessages = ["One moment, please.", @"Two\nlines."];
        var run = box.StartRoutine(box.DrawMessageProc(true, [() => begun.Add(1), () => begun.Add(2)], true, false));
        FrameLoop.Run(5);
        // The first letter at once, then one each sixtieth of a second.
        Said(box).Length.ShouldBeInRange(5, 7);
        isAsked = true;
        FrameLoop.Run(1);
        (Said(box), box.IsMessaging).ShouldBe(("One moment, please.\n", false));
        FrameLoop.Run(30);
        (box.messageEndMark!.Active, begun.Count).ShouldBe((true, 1));
        isAsked = true;
        FrameLoop.Run(60);
        Said(box).ShouldBe("Two\nlines.\n");
        (run.IsRunning, box.IsPlayMessage, box.messageEndMark.Active, begun.Count).ShouldBe((false, false, false, 2));
    }

    [Fact]
    public void A_line_of_several_pages_is_voiced_once()
    {
        var box = Box();
        box.IsTouch = () => true;
        var pages = 0;
        var voices = 0;
        box.DrawMessage = string.Join(' ', Enumerable.Repeat("lantern", 60));
        foreach (var begin in (Action[])[() => pages++, TouchMessageBoxUI.OnFirstPage(() => voices++)])
        {
            box.StartRoutine(box.DrawMessageProc(true, [begin]));
            FrameLoop.Run(60);
        }
        pages.ShouldBeGreaterThan(1);
        voices.ShouldBe(1);
    }

    static string Said(TouchMessageBoxUI box) => box.messageLabel!.Value.Split("<color=#00000000>")[0];

    [Fact]
    public void Pages_are_whole_and_marks_go_on_over_them()
    {
        var box = Box();
        var text = "<b>" + string.Join(' ', Enumerable.Repeat("lantern", 60)) + "</b> end";
        var pages = MessageUtility.GetNewPageMessage(text, box.messageLabel, box.MessageLabelSize, 3);
        pages.Count.ShouldBeGreaterThan(1);
        pages[0].ShouldEndWith("</b>");
        pages[1].ShouldStartWith("<b>");
        string.Concat(pages)
            .Replace("<b>", "")
            .Replace("</b>", "")
            .Replace("\n", "")
            .ShouldBe(text.Replace("<b>", "").Replace("</b>", ""));
        pages.ShouldAllBe(page => page.Count(c => c == '\n') <= 3);
        var cut = MessageUtility.GetEllipsis(text, box.messageLabel!, box.MessageLabelSize, 1, false, " (2)");
        cut.ShouldEndWith("... (2)");
        MessageUtility.GetEllipsis("short", box.messageLabel!, box.MessageLabelSize, 1).ShouldBe("short");
        for (var width = 60; width < 600; width += 10)
            MessageUtility
                .GetEllipsis("Good evening. A question, then、そして。また明日。", box.messageLabel!, new(width, 40), 1)
                .ShouldNotMatch(@"[.,、。 ]\.{3}$");
        // Not even the dots fit: it must end all the same.
        MessageUtility.GetEllipsis("MMMM", box.messageLabel!, new(4, 40), 1).ShouldBe("...");
    }

    /// <summary>Six of these words fit on a line; the numbers say how many stand on each.</summary>
    [Theory]
    [InlineData(7, "3 4")]
    [InlineData(25, "6 6 6|3 4")]
    public void No_last_word_stands_alone(int words, string lines)
    {
        var label = Box().messageLabel!;
        var pages = MessageUtility.GetNewPageMessage(
            string.Join(' ', Enumerable.Repeat("lantern", words)),
            label,
            new(label.FontSize * 24, 200),
            3
        );
        string.Join(
                '|',
                pages.Select(page => string.Join(' ', page.Trim().Split('\n').Select(line => line.Trim().Split(' ').Length)))
            )
            .ShouldBe(lines);
    }

    /// <summary>Five ideographs fit on a line.</summary>
    [Theory]
    [InlineData("ああああ「いい」う", "ああああ|「いい」う")]
    [InlineData("あああああ。いい", "ああああ|あ。いい")]
    [InlineData("<b>あああああ</b>。いい", "<b>ああああ</b>|<b>あ</b>。いい")]
    [InlineData("ああああ1,200円", "ああああ|1,200円")]
    [InlineData("ああああああ（い）", "あああああ|あ（い）")]
    [InlineData("ああ\n、いい", "ああ|、いい")]
    [InlineData("あああああ\u3000いい", "あああああ\u3000|いい")]
    [InlineData("あああああ<img id=heart>い", "あああああ|<img id=heart>い")]
    public void Lines_begin_and_end_as_they_should(string text, string lines)
    {
        var label = Box().messageLabel!;
        MessageUtility
            .GetNewPageMessage(text, label, new(label.FontSize * 5.2f, 200), 1)
            .Select(line => line.Replace("\n", ""))
            .ShouldBe(lines.Split('|'));
    }
}
