namespace Pack;

using SkiaSharp;

/// <summary>The pictures of phone and messenger, and what is sent in chats beside stamps and plain photos.</summary>
static class PhoneRecipes
{
    const string Invitation = "phone/large/invitation.svg",
        Candles = "items/photos/candles.svg",
        ChalkMarks = "memory/chalk_marks.svg",
        OwnFace = "phone/face-player.svg";
    static readonly string[] flames = ["flames_a", "flames_b", "flames_c"];

    public static IEnumerable<Recipe> All(Source source)
    {
        yield return Recipe.Package("phone", 1, source.Files("phone"), Fill);
        yield return Picture.Recipe("Share/invitation", 1, [Invitation], () => source.Drawing(Invitation).Draw(1).Pixels);
        yield return Picture.Recipe("CharaIcon/icon_chara_myself001", 2, [OwnFace], () => source.Drawing(OwnFace).Draw(1).Pixels);
        yield return Picture.Recipe("Photo/chalk_marks", 1, [ChalkMarks], () =>
        {
            var card = source.Drawing(ChalkMarks);
            return card.Draw(800 / card.Size.Height).Pixels;
        });
        if (Film.IsPossible)
            yield return new("movie/candles.mp4", 1, [Candles, "music/birthday.ogg"], _ => CandleFilm(source), 1);
    }

    static void Fill(Engine.PackageWriter package, Source source)
    {
        using var slices = source.Json("phone/parts.json");
        string[] large = [.. source.Files("phone/large", "*.svg")];
        UiRecipes.Pictures(package, source, "phone", [.. source.Files("phone", "*.svg").Except(large)], 2, slices.RootElement);
        UiRecipes.Pictures(package, source, "phone/large", large, 1, slices.RootElement);
    }

    /// <summary>Two hundred candles flicker while the camera draws near.</summary>
    static byte[] CandleFilm(Source source)
    {
        var cake = source.Drawing(Candles);
        var shot = new Film.Shot(6, () =>
        {
            SKImage Layer(Svg svg) => SKImage.FromBitmap(svg.Draw(Film.Width / cake.Size.Width).Pixels);
            var still = Layer(cake.Without(PhoneRecipes.flames));
            SKImage[] flames = [.. PhoneRecipes.flames.Select(name => Layer(cake.Only(name)))];
            var sampling = new SKSamplingOptions(SKFilterMode.Linear);
            return (canvas, time) =>
            {
                float top = (Film.Height - still.Height) / 2f;
                canvas.Save();
                canvas.Scale(1 + .015f * time, 1 + .015f * time, Film.Width / 2f, Film.Height / 2f);
                canvas.DrawImage(still, 0, top, sampling);
                for (int i = 0; i < flames.Length; i++)
                {
                    float flicker = MathF.Sin(time * 11 + i * MathF.Tau / flames.Length);
                    using var paint = new SKPaint { Color = SKColors.White.WithAlpha((byte)(205 + 50 * flicker)) };
                    canvas.DrawImage(flames[i], flicker, top - 1.5f * flicker, sampling, paint);
                }
                canvas.Restore();
            };
        });
        using var film = new Film([shot], [new Film.Music(Path.Combine(source.Root, "music", "birthday.ogg"))]);
        return film.ToBytes(3);
    }
}
