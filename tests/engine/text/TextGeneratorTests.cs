namespace Tests;

using System.Numerics;
using Engine;
using Shouldly;
using SkiaSharp;
using Xunit;

public sealed class TextGeneratorTests : IDisposable
{
    readonly TextGenerator text = new();

    public void Dispose() => Fonts.Language = "en";

    static TextSettings Box(float width, float height = 1000) =>
        new()
        {
            Size = 20,
            Wrap = true,
            Align = TextAlign.Left | TextAlign.Top,
            Width = width,
            Height = height,
        };

    int[] Starts(string value, in TextSettings settings)
    {
        text.Lay(value, settings);
        return [.. Enumerable.Range(0, text.LineCount).Select(text.LineStart)];
    }

    [Theory]
    // Five wide letters fill a line.
    [InlineData("ja", "舞台の幕が上がると、灯る", new[] { 0, 5, 10 })]
    [InlineData("zh", "舞台布幕升<b>起時</b>，燈亮", new[] { 0, 8 })]
    [InlineData("ja", "舞台<color=#F00>の\u2001が上</color>がる", new[] { 0, 17 })]
    [InlineData("ja", "舞台の幕が😀上が", new[] { 0, 5 })]
    // A stop never begins a line, an opening bracket never ends one.
    [InlineData("ja", "舞台の幕が。上", new[] { 0, 4 })]
    [InlineData("zh", "舞台布幕「升」起", new[] { 0, 4 })]
    // A number stays with what it counts, and a name in katakana whole.
    [InlineData("ja", "舞台の30通", new[] { 0, 3 })]
    [InlineData("ja", "舞台のウェンデル", new[] { 0, 3 })]
    // A line break ends its line at once; a tag after it belongs to the next one.
    [InlineData("ja", "舞\n<b>台</b>\n", new[] { 0, 2, 11 })]
    // Korean and Latin lines end at spaces, which stay behind; no-break spaces tie.
    [InlineData("ko", "무대의 막이 오르면", new[] { 0, 7 })]
    [InlineData("ko", "무대\u00A0막이 오르면", new[] { 0, 6 })]
    // Tied words that are too long for any line part at the tie.
    [InlineData("en", "iii MMM\u00A0MMM", new[] { 0, 4, 8 })]
    [InlineData("en", "MMM      MMM", new[] { 0, 9 })]
    // A word too long for any line is torn where the line is full.
    [InlineData("ko", "가 무대의막이오르면", new[] { 0, 2, 7 })]
    [InlineData("en", "", new[] { 0 })]
    public void Lines_break_by_width(string language, string value, int[] starts)
    {
        Fonts.Language = language;
        Starts(value, Box(101)).ShouldBe(starts);
    }

    [Theory]
    [InlineData("卵は、何分ゆでるものでしょう。", 13, new[] { 0, 8 }, "the end of a word is not left alone")]
    [InlineData("卵は、何分ゆでるものでしょう。", 10, new[] { 0, 10 }, "a narrow column is filled")]
    [InlineData("入り日ペンライト", 7, new[] { 0, 3 }, "nor is a single letter in a narrow column")]
    [InlineData("卵は、何分ゆでるものでしょうか。教えて。", 16, new[] { 0, 16 }, "four letters are no stray")]
    public void Only_a_stray_ending_moves_the_lines_of_a_filled_text(string value, int letters, int[] starts, string why)
    {
        Fonts.Language = "ja";
        Starts(value, Box(letters * 20 + 1)).ShouldBe(starts, why);
    }

    [Theory]
    [InlineData("ja", "進行は消えません。必要なデータは、あとで落とし直します。", 16, new[] { 0, 12 }, "after a word")]
    [InlineData("ja", "封蝋のおたより券", 7, new[] { 0, 3 }, "before a polite prefix")]
    [InlineData("ja", "次に、最後の引き出しへ進めます。", 12, new[] { 0, 6 }, "not inside a word of two verbs")]
    [InlineData("ja", "もう、いいの？　まだ、いいの。", 10, new[] { 0, 8 }, "a wide blank stays behind")]
    [InlineData("ja", "Z列、一番。……ボス。", 10, new[] { 0, 6 }, "dots may begin a line")]
    [InlineData("zh", "別人筆記的第一頁", 5, new[] { 0, 5 }, "after a Chinese word")]
    [InlineData("zh", "進度不受影響。並再次下載所需資料。\n好", 15, new[] { 0, 7, 18 }, "a paragraph of its own")]
    [InlineData("en", "You need the code and the password you set there.", 22, new[] { 0, 26 }, "no lonely word")]
    [InlineData("en", " You need the code and the password you set there.", 22, new[] { 0, 27 }, "a blank at its beginning")]
    [InlineData("ko", "가 무대의막이오르면", 5, new[] { 0, 2, 7 }, "a torn word stays as it was")]
    [InlineData("ko", "무대의\u00A0막이\u00A0오르면\u00A0빛", 9, new[] { 0, 7 }, "tied words that had to part do so evenly")]
    public void Balanced_lines_are_about_as_long_and_end_where_a_reader_pauses(
        string language,
        string value,
        int letters,
        int[] starts,
        string why
    )
    {
        Fonts.Language = language;
        Starts(value, Box(letters * 20 + 1) with { Balance = true }).ShouldBe(starts, why);
    }

    [Fact]
    public void A_text_fits_its_own_preferred_width()
    {
        text.Lay("When the <b>curtain</b> rises, “snap”…", Box(10));
        var width = text.PreferredWidth;
        Starts("When the <b>curtain</b> rises, “snap”…", Box(width)).Length.ShouldBe(1);
        Starts("When the <b>curtain</b> rises, “snap”…", Box(width - 1)).Length.ShouldBe(2);
    }

    [Fact]
    public void Every_letter_has_a_quad_but_blanks_breaks_tags_and_what_is_cut()
    {
        const string value = "<b>é</b> <size=40>\u2001</size>\u3000\u00A0<x>👨‍👩‍👧e\u0301\nfi";
        text.Lay(value, Box(1000, 55) with { Cut = true });
        var drawn = string.Concat(value.Select((_, i) => text.Quad(i) == null ? '.' : 'x'));
        drawn.ShouldBe("...x..............x.......xxxxxxxxxxxxxxx...");
        text.Quad(value.IndexOf('\u2001'))!.Value.Width.ShouldBe(40);
        text.Quad(value.IndexOf('\u0301')).ShouldBe(text.Quad(value.IndexOf('\u0301') - 1));
        text.Quad(value.IndexOf("👩", StringComparison.Ordinal))!
            .Value.Left.ShouldBe(text.Quad(value.IndexOf("👨", StringComparison.Ordinal))!.Value.Left);
    }

    [Theory]
    [InlineData("<b>a</b>", "a")]
    [InlineData("<color=red>a</color><color=#F0F>b</color><color=\"#11223344\">c</color>", "abc")]
    [InlineData("<color=#12>a", "<color=#12>a")]
    [InlineData("<size=x>a <u>b</u> 1 < 2 > 1 <>", "<size=x>a <u>b</u> 1 < 2 > 1 <>")]
    [InlineData("<b>a<i>b</b>c</i></b>", "abc")]
    public void Only_known_tags_vanish(string value, string shown)
    {
        text.Lay(shown, Box(1000) with { Rich = false, Weight = 700 });
        var width = text.PreferredWidth;
        var quads = shown.Count(c => c != ' ');
        text.Lay(value, Box(1000) with { Weight = 700 });
        Enumerable.Range(0, value.Length).Count(i => text.Quad(i) != null).ShouldBe(quads);
        text.PreferredWidth.ShouldBe(width, 2);
    }

    [Fact]
    public void Letters_appear_one_by_one_without_moving_or_shaping()
    {
        const string value = "AVAVA To 舞台。";
        text.Lay(value, Box(90));
        var places = value.Select((_, i) => text.Quad(i)?.Left).ToArray();
        var shaped = FontFace.ShapeCount;
        for (var shown = 0; shown < value.Length; shown++)
        {
            text.Lay(value.Insert(shown, "<color=#00000000>") + "</color>", Box(90));
            for (var i = 0; i < value.Length; i++)
            {
                var quad = text.Quad(i < shown ? i : i + 17);
                quad?.Left.ShouldBe(places[i]!.Value);
                quad?.Alpha.ShouldBe(i < shown ? 1 : 0);
            }
        }
        FontFace.ShapeCount.ShouldBe(shaped);
    }

    [Fact]
    public void Best_fit_only_shrinks_and_cutting_keeps_whole_lines()
    {
        const string value = "one two three four five six seven eight nine ten";
        text.Lay(value, Box(100, 60) with { BestFit = true });
        text.FontSize.ShouldBeInRange(8, 19);
        text.Lay("one", Box(100, 60) with { BestFit = true });
        text.FontSize.ShouldBe(20);
        text.Lay(value, Box(100, 60) with { Cut = true });
        text.VisibleLineCount.ShouldBe(2);
        text.LineCount.ShouldBeGreaterThan(2);
        text.Lay(value, Box(100, 12) with { Cut = true });
        text.VisibleLineCount.ShouldBe(1);
    }

    [Fact]
    public void All_languages_have_the_same_line_height_and_share_ideographs_by_the_players_own()
    {
        var pictures = new List<byte[]>();
        var heights = new HashSet<float>();
        foreach (var (language, sample) in new[] { ("en", "Ay"), ("ja", "舞台"), ("zh", "舞台"), ("ko", "무대") })
        {
            Fonts.Language = language;
            text.Lay(sample, Box(100));
            heights.Add(text.PreferredHeight);
            pictures.Add(Ink("骨", Box(100)).Bytes);
        }
        heights.Count.ShouldBe(1);
        pictures[1].ShouldNotBe(pictures[2]);
    }

    [Theory]
    [InlineData("HEXE", 0.6f)]
    [InlineData("国田", 1.1f)]
    public void A_label_stands_in_the_middle_for_the_eye(string value, float tolerance)
    {
        using var picture = Ink(
            value,
            new TextSettings
            {
                Size = 24,
                Weight = 700,
                Width = 100,
                Height = 72,
            }
        );
        int top = 100,
            bottom = 0;
        for (var y = 0; y < 100; y++)
        for (var x = 0; x < 100; x++)
            if (picture.GetPixel(x, y).Alpha > 127)
            {
                top = Math.Min(top, y);
                bottom = Math.Max(bottom, y + 1);
            }
        ((top + bottom) / 2f).ShouldBe(36, tolerance);
    }

    SKBitmap Ink(string value, in TextSettings settings)
    {
        var picture = new SKBitmap(100, 100);
        using var canvas = new SKCanvas(picture);
        canvas.Clear();
        text.Lay(value, settings);
        text.Draw(canvas, new TextLook(Color.White));
        return picture;
    }

    [Fact]
    public void Steady_and_moving_captions_make_no_garbage()
    {
        var captions = Enumerable.Range(0, 60).Select(_ => new TextGenerator()).ToArray();
        using var picture = new SKBitmap(100, 100);
        using var canvas = new SKCanvas(picture);
        long garbage = 0;
        for (var frame = 0; frame < 60; frame++)
        {
            if (frame == 30)
                garbage = GC.GetAllocatedBytesForCurrentThread();
            foreach (var caption in captions)
            {
                caption.Lay("Caption 字幕 <color=red>42</color>", Box(80));
                caption.SetOffset(2, 5, new Vector2(frame % 3, 1));
                caption.SetAlpha(4, 6, frame / 60f);
                caption.Draw(canvas, new TextLook(Color.White.WithAlpha(frame / 60f)) { Outline = Color.Black });
            }
        }
        (GC.GetAllocatedBytesForCurrentThread() - garbage).ShouldBe(0);
    }
}
