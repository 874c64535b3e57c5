namespace Pack;

using Pack.Tables;
using SkiaSharp;

/// <summary>The film on the player's birthday: the lights come on in the kitchen, and the seven cheer one after another.</summary>
static class BirthdayFilm
{
    const float Length = 7,
        LightsOn = 1;

    static readonly Words greeting = new(ja: "お誕生日おめでとう", en: "Happy birthday", zh: "生日快樂", ko: "생일 축하해");

    public static IEnumerable<Recipe> All(Source source)
    {
        string[] people = [.. People.Names.Take(People.Students).Select(name => "portraits/" + name)];
        string[] needs =
        [
            "backgrounds/kitchen.svg",
            "portraits/motions.xml",
            "music/birthday.ogg",
            .. people.Select(person => person + ".svg"),
        ];
        var film = new Lazy<Film>(() =>
        {
            string Sound(string name) => Path.Combine(source.Root, "sound", "story", name + ".ogg");
            var made = new Film(
                Film.Quality.Fine,
                [Surprise(source, people)],
                [new(Path.Combine(source.Root, "music", "birthday.ogg"), LightsOn)],
                new(Sound("lamp_on"), LightsOn),
                new(Sound("applause"), LightsOn + .3f, .6f)
            );
            AppDomain.CurrentDomain.ProcessExit += (_, _) => made.Dispose();
            return made;
        });
        foreach (var language in Language.All)
            yield return new(
                $"movie/UserBirthdayEvent_{language.Name}.mp4",
                4,
                needs,
                _ => film.Value.ToBytes(4, Title(language)),
                1
            )
            {
                // The first one draws the film.
                IsLate = language != Language.All[0],
            };
    }

    static Film.Title Title(Language language) =>
        new(140, 40, 1000, 150, 2.4f, Length - .4f, 0, canvas =>
            Lettering.Line(canvas, greeting.In(language), language, 500, 110, 96, 960, Lettering.Paper, 800, SKTextAlign.Center)
        );

    static Film.Shot Surprise(Source source, string[] people) => new(Length, () =>
        {
            var kitchen = new Stage(source, "kitchen", 1.3f);
            var actors = people
                .Select(
                    (person, i) =>
                        new Actor(person, i % 2 == 0 ? "laugh" : "smile", i % 3 == 0 ? "wave" : "cheer", LightsOn + .2f * i)
                )
                .ToArray();
            return (canvas, time) =>
            {
                var lit = Math.Max(0, time - LightsOn);
                kitchen.Draw(canvas, 875, 520, 1.15f + .015f * time);
                // Every second one stands in the back row.
                foreach (var i in (int[])[0, 2, 4, 6, 1, 3, 5])
                {
                    var hidden = MathF.Exp(-Math.Max(0, lit - .08f * i) * 7);
                    actors[i].Draw(canvas, 130 + 170 * i, (i % 2 == 0 ? 190 : 290) + 560 * hidden, .5f);
                }
                using var dark = new SKPaint { Color = new SKColor(0x17, 0x13, 0x27, (byte)(235 * MathF.Exp(-lit * 12))) };
                canvas.DrawRect(0, 0, Film.Width, Film.Height, dark);
                if (lit > 0)
                    StageLight.Confetti(canvas, lit);
            };
        }) { HasTitle = true };
}
