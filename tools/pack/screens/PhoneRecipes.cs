/*
 * Lists the recipes for the phone package, the callers' faces, a few single pictures, the blurred
 * places behind chats and a short film of a birthday cake. All reads the tables as it is
 * enumerated, while the drawing waits in callbacks. The film runs through CandleFilm, which
 * rasterises the cake and its flame layers once and then composes each frame from them, with
 * Burning telling how bright each third is at a given time.
 */
namespace Pack;

using SkiaSharp;

/// <summary>The pictures of phone and messenger, and what is sent in chats beside stamps and plain photos.</summary>
static class PhoneRecipes
{
    const string Invitation = "phone/large/invitation.svg",
        Candles = "items/photos/candles.svg",
        ChalkMarks = "memory/chalk_marks.svg",
        OwnFace = "phone/face-player.svg";

    /// <summary>Those who have a number in the phone.</summary>
    static readonly string[] callers = People.Names[..12];

    /// <summary>Each third of the candles, with the seconds at which it is lit and blown out.</summary>
    static readonly (string Layer, float LitAt, float OutAt)[] candles =
    [
        ("flames_a", .5f, 5.3f),
        ("flames_b", 1.2f, 5.2f),
        ("flames_c", 1.9f, 5.1f),
    ];

    public static IEnumerable<Recipe> All(Source source)
    {
        yield return Recipe.Package("phone", 1, source.Files("phone"), Fill);
        // Senders ignores the source it could be given and gets its faces through People, so the
        // portraits and motions behind them are listed here by hand.
        yield return Recipe.Package(
            "senders",
            1,
            [.. callers.Select(name => $"portraits/{name}.svg"), "portraits/motions.xml"],
            (package, _) => Senders(package)
        ) with
        {
            Stage = 1,
        };
        yield return Picture.Recipe("Share/invitation", 1, [Invitation], () => source.Drawing(Invitation).Draw(1).Pixels);
        yield return Picture.Recipe("CharaIcon/icon_chara_myself001", 2, [OwnFace], () => source.Drawing(OwnFace).Draw(1).Pixels);
        yield return Picture.Recipe("Photo/chalk_marks", 1, [ChalkMarks], () =>
        {
            var card = source.Drawing(ChalkMarks);
            // The scale brings the picture to 800 pixels high whatever the drawing's size: a
            // height of 1280 gives .625.
            return card.Draw(800 / card.Size.Height).Pixels;
        });
        var rooms = source.Node("tables/design/stories.json")["rooms"]!.AsArray();
        // Rooms without a place are dropped, and rooms that share one yield a single recipe. A
        // name that matches no known place is skipped without an error.
        foreach (var name in rooms.Select(room => (string?)room!["place"]).OfType<string>().Distinct())
            if (Place.All(source).FirstOrDefault(place => place.Name == name) is { } place)
                yield return Picture.Recipe(
                    "Chat/" + name,
                    1,
                    [place.File],
                    () => OutOfFocus(place.Drawing(source)),
                    place.Facts
                );
        // Where films cannot be made the recipe is left out altogether, so the list depends on the
        // machine.
        if (Film.IsPossible)
            yield return new("movie/candles.mp4", 3, [Candles, "music/birthday.ogg"], _ => CandleFilm(source), 1);
    }

    /// <summary>The faces by which a minimised game says in the task bar whose notification has come.</summary>
    static void Senders(Engine.PackageWriter package)
    {
        const int size = 128;
        foreach (var (i, name) in callers.Index())
        {
            // Index counts from 0 and Face from 1, so the order of the names has to match the
            // numbers of the faces.
            using var face = People.Face(i + 1, size);
            package.AddTexture("senders/" + name, size, size, Engine.PackageWriter.Pack(face));
        }
    }

    static void Fill(Engine.PackageWriter package, Source source)
    {
        using var slices = source.Json("phone/parts.json");
        string[] large = [.. source.Files("phone/large", "*.svg")];
        // The large drawings are removed from this set because the next call handles them with a
        // setting of their own.
        UiRecipes.Pictures(package, source, "phone", [.. source.Files("phone", "*.svg").Except(large)], 2, slices.RootElement);
        UiRecipes.Pictures(package, source, "phone/large", large, 1, slices.RootElement);
    }

    /// <summary>What lies behind bubbles, so soft and dim that names and "Read" can be read on it.</summary>
    static SKBitmap OutOfFocus(Svg place)
    {
        using var sharp = place.Draw(.5f).Pixels;
        return People.Draw(sharp.Width, sharp.Height, canvas =>
        {
            // The bitmap is at half size, so a blur of 3 pixels spreads over 6 units of the
            // drawing.
            using var soft = new SKPaint { ImageFilter = SKImageFilter.CreateBlur(3, 3, SKShaderTileMode.Clamp) };
            canvas.DrawBitmap(sharp, 0, 0, SKSamplingOptions.Default, soft);
            // The leading 0x8A is the alpha, a veil of about 54 percent.
            canvas.DrawColor(new SKColor(0x8A22153F), SKBlendMode.SrcOver);
        });
    }

    /// <summary>Two hundred candles are lit in a dark kitchen, and go out at one breath.</summary>
    static byte[] CandleFilm(Source source)
    {
        var cake = source.Drawing(Candles);
        // The outer function prepares the layers, and the function it returns runs per frame, so
        // the costly vector drawing is not repeated for every picture.
        var shot = new Film.Shot(6, () =>
        {
            // The cake is scaled to the film's width; its height may differ from the film's, which
            // the centring below evens out.
            SKImage Layer(Svg svg) => SKImage.FromBitmap(svg.Draw(Film.Width / cake.Size.Width).Pixels);
            var still = Layer(cake.Without([.. candles.Select(third => third.Layer)]));
            SKImage[] flames = [.. candles.Select(third => Layer(cake.Only(third.Layer)))];
            var sampling = new SKSamplingOptions(SKFilterMode.Linear);
            return (canvas, time) =>
            {
                var top = (Film.Height - still.Height) / 2f;
                // Burning multiplies a rise of .4 seconds by a fall of .1. The first third, lit at
                // .5, is at .5 when time is .7; blown out at 5.3, it is back at .5 at 5.35 and
                // dark from 5.4.
                float[] burning = [.. candles.Select(third => Burning(time, third.LitAt, third.OutAt))];
                canvas.Save();
                // The view grows by 1.5 percent a second about the centre, so at 4 seconds it
                // stands at 1.06.
                canvas.Scale(1 + .015f * time, 1 + .015f * time, Film.Width / 2f, Film.Height / 2f);
                canvas.DrawImage(still, 0, top, sampling);
                // The darkness lies over the cake but under the flames, which stay bright. Its
                // alpha is 190 with no candle burning, 126 with one third fully alight and 0 with
                // all three.
                canvas.DrawColor(new SKColor(0x14, 0x0C, 0x2E, (byte)(190 * (1 - burning.Average()))), SKBlendMode.SrcOver);
                for (var i = 0; i < flames.Length; i++)
                {
                    // The thirds are a third of a turn apart, so they do not flicker together. The
                    // alpha swings between 155 and 255 before it is multiplied by the burning
                    // share, which keeps it within a byte.
                    var flicker = MathF.Sin(time * 11 + i * MathF.Tau / flames.Length);
                    using var paint = new SKPaint { Color = SKColors.White.WithAlpha((byte)((205 + 50 * flicker) * burning[i])) };
                    canvas.DrawImage(flames[i], flicker, top - 1.5f * flicker, sampling, paint);
                }
                canvas.Restore();
            };
        });
        using var film = new Film([shot], [new Film.Music(Path.Combine(source.Root, "music", "birthday.ogg"))]);
        return film.ToBytes(3);
    }

    /// <summary>From 0 to 1: a candle catches slowly and goes out fast.</summary>
    static float Burning(float time, float litAt, float outAt) =>
        Math.Clamp((time - litAt) / .4f, 0, 1) * Math.Clamp((outAt - time) / .1f + 1, 0, 1);
}
