namespace Pack;

using Engine;
using Pack.Tables;
using SkiaSharp;

/// <summary>The films of the video app, each under its code with subtitles and in the qualities that the player can choose.</summary>
static class VideoRecipes
{
    /// <summary>English comes first: players for films show the first track unless told.</summary>
    static readonly Language[] tracks = [.. Language.All.OrderBy(language => language != Language.Fallback)];

    /// <summary>The given films, and what the video app makes of them.</summary>
    public static IEnumerable<Recipe> With(Source source, List<Recipe> films)
    {
        var design = new Design(source.Root);
        IEnumerable<Recipe> all = [.. films, .. Thumbnails(source)];
        if (!Film.IsPossible)
            return all;
        Recipe Made(string file) => films.First(film => film.File == file);

        foreach (var language in Language.All)
            all = all.Concat(
                Qualities($"{language.Name}/film_opening", Made($"movie/Opening_{language.Name}.mp4"), [], isFullSize: true)
            );
        foreach (var card in CardRecipes.Read(source).Where(CardRecipes.IsGreat))
            all = all.Concat(Qualities("film_" + card.Id, Made($"movie/CardMovie_{card.Id}.mp4"), []));
        all = all.Concat(Qualities("film_prologue", Made("Prologue.mp4"), Prologue.Subtitles(source), isFullSize: true));
        foreach (var (index, name) in People.Names.Take(People.Students).Index())
        {
            var dance = DanceFilm.Recipe(index);
            Subtitle[] introduction = [new(.6f, 3.4f, design.Name("cast/" + name)), new(3.8f, 8, design.Text("cast/" + name))];
            all = all.Append(dance).Concat(Qualities("film_dance_" + name, dance, introduction, isFullSize: true));
        }
        return all;
    }

    /// <summary>
    /// "High" keeps the film as it was drawn, "normal" has at most 960 x 540 pixels, and "low" a quarter of those and half
    /// the frames.
    /// </summary>
    static IEnumerable<Recipe> Qualities(string name, Recipe film, Subtitle[] cues, bool isFullSize = false)
    {
        string[] small = ["-filter:v:0", "fps=15,scale=480:270:flags=fast_bilinear", .. Film.Encoding(30)],
            medium = ["-filter:v:0", "scale=960:540", .. Film.Encoding(Film.Quality.Usual.Loss)];
        (string Suffix, string[] Encoding)[] qualities = [("_hi", []), ("", isFullSize ? medium : []), ("_lo", small)];
        return qualities.Select(quality => new Recipe(
            $"movie/{name}{quality.Suffix}.mp4",
            film.Version,
            film.Sources,
            from => Convert(from.Made(film.File), cues, quality.Encoding),
            2
        )
        {
            Facts = film.Facts + string.Join(' ', small) + string.Join<Subtitle>('\n', cues),
        });
    }

    static byte[] Convert(byte[] film, Subtitle[] cues, string[] encoding)
    {
        if (cues.Length == 0 && encoding.Length == 0)
            return film;
        var folder = Directory.CreateTempSubdirectory("video-");
        string In(string file) => Path.Combine(folder.FullName, file);
        try
        {
            File.WriteAllBytes(In("in.mp4"), film);
            List<string> inputs = ["-threads", "1", "-filter_threads", "1", "-i", In("in.mp4")],
                streams = ["-map", "0"];
            foreach (var (index, language) in (cues.Length == 0 ? [] : tracks).Index())
            {
                var subtitles = In(language.Track + ".srt");
                File.WriteAllText(subtitles, Subtitle.File(cues, language));
                inputs.AddRange("-i", subtitles);
                streams.AddRange("-map", $"{index + 1}", $"-metadata:s:s:{index}", "language=" + language.Track);
            }
            Film.Run(
                null,
                [.. inputs, .. streams, "-c", "copy", "-c:s", "mov_text", .. encoding, "-movflags", "+faststart", In("out.mp4")]
            );
            return File.ReadAllBytes(In("out.mp4"));
        }
        finally
        {
            folder.Delete(true);
        }
    }

    static IEnumerable<Recipe> Thumbnails(Source source)
    {
        foreach (var card in CardRecipes.Read(source).Where(CardRecipes.IsGreat))
            yield return Picture.Recipe(
                "Movie/film_" + card.Id,
                3,
                ["cards/people.tsv", card.Person + ".svg", card.Place + ".svg"],
                () => LibraryRecipes.Portrait(card, "smile", .6f)
            );
        yield return Thumbnail("opening", "harbour", ["ui/parts/logo.svg"], canvas =>
            Picture.Put(canvas, "parts/logo", 480, 230, 520)
        );
        yield return Thumbnail("prologue", "gate", ["portraits/jaspin.svg"], canvas =>
            People.Draw(canvas, "portraits/jaspin", "worried", new(660, 335), .75f)
        );
        foreach (var (index, name) in People.Names.Take(People.Students).Index())
            yield return Thumbnail(
                "dance_" + name,
                $"stage_{index + 1}",
                [$"dancers/{name}.svg", .. DancerRecipes.Data],
                canvas => DanceFilm.Pose(canvas, name)
            );
    }

    static Recipe Thumbnail(string film, string place, string[] shows, Action<SKCanvas> draw) =>
        Picture.Recipe("Movie/film_" + film, 3, [$"backgrounds/{place}.svg", .. shows], () => People.Draw(960, 540, canvas =>
            {
                Assets.Sprite("backgrounds/" + place)!.Draw(canvas, SKRect.Create(960, 549));
                draw(canvas);
            }));
}
