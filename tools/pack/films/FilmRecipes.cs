namespace Pack;

using System.Text;
using Pack.Tables;

/// <summary>Short films of the game's own people and places: the tale before it, the opening, entrances of rare cards.</summary>
static class FilmRecipes
{
    public static readonly string[] Tempers = ["pride", "greed", "envy", "wrath", "lust", "gluttony", "sloth"];

    /// <summary>A student's card has the student's temper.</summary>
    public static string TemperOf(CardRecipes.Card card) => Tempers[Array.IndexOf(People.Names, card.Who)];

    public static IEnumerable<Recipe> All(Source source)
    {
        string[] harbour = ["backgrounds/title.svg", "portraits/motions.xml", .. source.Files("sound/story")];
        foreach (var language in Language.All)
            yield return new(
                $"prologue_{(language.Code == "ja" ? "jp" : language.Code)}.srt",
                3,
                ["screenplay/00_opening.txt"],
                from => Encoding.UTF8.GetBytes(Subtitle.File(Prologue.Subtitles(from), language))
            );
        if (!Film.IsPossible)
        {
            Console.WriteLine("no films: the program ffmpeg is missing or lacks libx264; the game shows still pictures instead");
            yield break;
        }
        string Sound(string name) => Path.Combine(source.Root, "sound", "story", name + ".ogg");
        string Music(string name) => Path.Combine(source.Root, "music", name + ".ogg");
        yield return new(
            "Prologue.mp4",
            13,
            [
                .. harbour,
                "screenplay/00_opening.txt",
                "music/story_mystery.ogg",
                .. source.Files("dancers"),
                .. Places("lighthouse", "theatre_house", "gate"),
            ],
            from => Prologue.Make(from, Music("story_mystery"), Sound),
            1
        );

        foreach (var recipe in BirthdayFilm.All(source))
            yield return recipe;

        var design = new Design(source.Root);
        var opening = new Lazy<Film>(() =>
        {
            var film = Opening.Make(source, Music("title"), Music("stage_pride"), Sound);
            AppDomain.CurrentDomain.ProcessExit += (_, _) => film.Dispose();
            return film;
        });
        var cast = People
            .Names.Take(People.Students)
            .Select(name => (design.Name("cast/" + name), design.Text("cast/" + name)))
            .ToArray();
        var title = design.PlayOf("opening").Title;
        var school = design.Text("terms/kitra");
        string[] needs =
        [
            .. harbour,
            .. source.Files("ui/parts", "logo-*.svg"),
            "music/title.ogg",
            "music/stage_pride.ogg",
            .. source.Files("dancers"),
            .. source.Files("outfits", "*.svg"),
            .. Places("theatre", "stage_1", "stage_3", "stage_5"),
        ];
        foreach (var language in Language.All)
            yield return new(
                $"movie/Opening_{language.Name}.mp4",
                16,
                needs,
                _ => Opening.In(opening.Value, language, title, cast, school),
                1
            )
            {
                // The first one draws the film.
                IsLate = language != Language.All[0],
                Facts = string.Join(
                    '\n',
                    cast.SelectMany(one => new[] { one.Item1, one.Item2 })
                        .Append(title)
                        .Append(school)
                        .Select(words => words.In(language))
                ),
            };

        foreach (var card in CardRecipes.Read(source).Where(CardRecipes.IsGreat))
        {
            var film = $"movie/CardMovie_{card.Id}.mp4";
            var music = Music("stage_" + TemperOf(card));
            yield return new(
                film,
                11,
                Sources(card),
                from =>
                {
                    using var skill = new Film(
                        [SkillFilm.Of(card, from.Text(SkillFilm.Motions))],
                        [new Film.Music(music, 0, 12)]
                    );
                    return skill.ToBytes(1.2f);
                },
                1
            )
            {
                Facts = card.ToString(),
            };
            // Players send it to friends from the card and from its still, under names of their own.
            foreach (var name in new[] { "MovieStillCard", "MovieStill" })
                for (var print = 0; print < 2; print++)
                {
                    var scene = new CardScene(card.On(print));
                    yield return new(
                        $"movie/{card.Id}/{name}_{card.Id}_{print}.mp4",
                        name == "MovieStillCard" ? 14 : 13,
                        [.. scene.Card.Drawings, "portraits/motions.xml", "ui/parts/logo.svg"],
                        _ => StillFilm.Make(scene, isOnCard: name == "MovieStillCard", music),
                        1
                    )
                    {
                        Facts = card.ToString(),
                    };
                }
        }

        static string[] Places(params string[] names) => [.. names.Select(name => $"backgrounds/{name}.svg")];
    }

    static string[] Sources(CardRecipes.Card card) =>
        [
            card.Person + ".svg",
            card.Place + ".svg",
            $"dancers/{card.Who}.svg",
            "dancers/stage.json",
            "dancers/poses.json",
            "portraits/motions.xml",
            SkillFilm.Motions,
        ];
}
