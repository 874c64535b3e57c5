namespace Pack;

using Pack.Tables;
using SkiaSharp;

/// <summary>What a board, an event or an offer is shown with: a place and people before it, the first one in front.</summary>
sealed record Poster(string Place, int[] Cast)
{
    public string[] Needs =>
        [$"backgrounds/{Place}.svg", .. Cast.Select(People.Outfit).Select(o => o + ".svg"), "portraits/motions.xml"];

    /// <summary>A line of a table with the columns place and people.</summary>
    public static Poster Of(Row row) =>
        new(row["place"], [.. row["people"].Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(People.NumberOf)]);

    /// <summary>What a recipe's facts say of it. No property: it would show in the record's own text, which other recipes' facts hold.</summary>
    public string Facts() => $"{Place} {string.Join(' ', Cast)}";

    /// <summary>The whole poster: words on the left, people on the right.</summary>
    public void Draw(SKCanvas canvas, int width, int height, Language language, Words title, Words? text = null)
    {
        Ground(canvas, width, height);
        Shade(canvas, width, height);
        canvas.SaveLayer();
        DrawPeople(canvas, width, height);
        canvas.Restore();
        DrawWords(canvas, width, height, language, title, text);
    }

    public static void DrawWords(SKCanvas canvas, int width, int height, Language language, Words title, Words? text)
    {
        float left = width * .05f,
            room = width * .43f,
            size = Math.Min(height * .17f, width * .075f);
        // Measured once on nothing, so that the block stands in the middle.
        using var nothing = new SKNoDrawCanvas(1, 1);
        float Write(SKCanvas onto, float top)
        {
            top = Lettering.Lines(onto, title.In(language), language, left, top, size, room, 2, Lettering.Gold, 800);
            return text == null
                ? top
                : Lettering.Lines(
                    onto,
                    text.In(language),
                    language,
                    left,
                    top + size * .22f,
                    Math.Max(size * .42f, 15),
                    // Lower down, a waving hand comes in from the right.
                    room * .8f,
                    3,
                    Lettering.Paper,
                    500
                );
        }
        // Screens put a date above the words of a board and buttons below them.
        var (head, foot) = text == null ? (0, height) : (height * .13f, height * .8f);
        while (Write(nothing, 0) > foot - head)
            size *= .96f;
        Write(canvas, (head + foot - Write(nothing, 0)) / 2);
    }

    /// <summary>Words stand on a fall-off of plum, never on bright sky.</summary>
    /// <param name="end">Where it ends, as a share of the width.</param>
    public static void Shade(SKCanvas canvas, int width, int height, float end = .64f)
    {
        using var shade = new SKPaint
        {
            Shader = SKShader.CreateLinearGradient(
                new(0, 0),
                new(width * end, 0),
                [new SKColor(0xF01A0F38), new SKColor(0xC01A0F38), new SKColor(0x001A0F38)],
                [0, .55f, 1],
                SKShaderTileMode.Clamp
            ),
        };
        canvas.DrawRect(0, 0, width, height, shade);
    }

    /// <summary>The people of the whole poster on a clear ground, to be laid over the same poster without them.</summary>
    public void DrawPeople(SKCanvas canvas, int width, int height)
    {
        // Somebody alone has both arms in the picture, and stands further away from the words.
        Troupe(canvas, width, height, Cast.Length > 1 ? .76f : .8f);
        // No hand reaches over the words: it is lost in the shade on which they stand.
        Fall(SKBlendMode.SrcATop, .4f, .54f, new(0xD01A0F38), new(0x001A0F38));
        Fall(SKBlendMode.DstIn, .38f, .42f, SKColors.Transparent, SKColors.Black);

        void Fall(SKBlendMode mode, float from, float to, SKColor left, SKColor right)
        {
            using var fall = new SKPaint { BlendMode = mode };
            fall.Shader = SKShader.CreateLinearGradient(
                new(width * from, 0),
                new(width * to, 0),
                [left, right],
                SKShaderTileMode.Clamp
            );
            canvas.DrawRect(0, 0, width, height, fall);
        }
    }

    /// <summary>The poster without words, its people in the middle.</summary>
    public void Draw(SKCanvas canvas, int width, int height)
    {
        Ground(canvas, width, height);
        Troupe(canvas, width, height, .5f);
    }

    /// <summary>The place alone, a little darker towards the edges.</summary>
    public void Ground(SKCanvas canvas, int width, int height)
    {
        Picture.Place(canvas, Place, width, height);
        using var edge = new SKPaint
        {
            Shader = SKShader.CreateRadialGradient(
                new(width / 2f, height * .45f),
                width * .7f,
                [new SKColor(0x001A0F38), new SKColor(0x901A0F38)],
                [.45f, 1],
                SKShaderTileMode.Clamp
            ),
        };
        canvas.DrawRect(0, 0, width, height, edge);
    }

    /// <summary>The people side by side down to their knees, far enough apart that no hand covers a face.</summary>
    public void Lineup(SKCanvas canvas, float centre, bool allLaugh = false)
    {
        for (var i = Cast.Length - 1; i > 0; i--)
            Person(canvas, i, centre + (i % 2 == 1 ? -280 : 280), allLaugh);
        Person(canvas, 0, centre);
    }

    /// <summary>One of the line-up; the lead, at place 0, stands nearer and always laughs.</summary>
    public void Person(SKCanvas canvas, int place, float x, bool laughs = false) =>
        People.Draw(
            canvas,
            People.Outfit(Cast[place]),
            laughs || place == 0 ? "laugh" : "smile",
            new(x, place == 0 ? 320 : 335),
            place == 0 ? .53f : .45f
        );

    /// <summary>The people alone, round a point given as a share of the width.</summary>
    public void Troupe(SKCanvas canvas, int width, int height, float at)
    {
        for (var i = Cast.Length - 1; i >= 0; i--)
        {
            float side = i == 0 ? 0
                : i % 2 == 1 ? -1
                : 1,
                near = i == 0 ? 1.05f : .86f,
                step = Math.Min(width * .17f, height * .38f);
            // Behind the one in front, this arm would be a hand that looks out of somebody else's hair.
            var hidden =
                side < 0 ? "arm_r"
                : side > 0 ? "arm_l"
                : null;
            using (
                var shadow = new SKPaint
                {
                    ImageFilter = SKImageFilter.CreateDropShadow(
                        0,
                        height / 60f,
                        height / 30f,
                        height / 30f,
                        new SKColor(0x90120A24)
                    ),
                }
            )
                canvas.SaveLayer(shadow);
            People.Draw(
                canvas,
                People.Outfit(Cast[i]),
                i == 0 ? "laugh" : "smile",
                new(width * at + side * step, height * (i == 0 ? .68f : .6f)),
                height / 700f * near,
                hidden
            );
            canvas.Restore();
        }
    }
}
