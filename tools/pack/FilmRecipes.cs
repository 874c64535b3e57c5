using System.Text;
using System.Text.Json.Nodes;
using Engine;
using SkiaSharp;

namespace Pack;

/// <summary>Short films of the same people and places: the prologue, the opening in four languages, entrances of rare cards.</summary>
static class FilmRecipes
{
    const float PageSeconds = 4.6f;

    static readonly (string Column, string Name)[] Languages = [("ja", "Japanese"), ("en", "English"), ("zh", "ChineseTraditional"), ("ko", "Korean")];

    // Each page of the opening screenplay: where it plays, where the camera goes, and who is there.
    static readonly (string Place, float FromX, float ToX, float Y, float Zoom, string? Who)[] Pages =
    [
        ("harbour", 650, 900, 470, 1.08f, null), ("harbour", 1100, 1000, 560, 1.25f, null), ("market", 600, 1050, 540, 1.15f, null),
        ("lighthouse", 700, 900, 480, 1.1f, null), ("fogbell", 1000, 850, 520, 1.2f, null), ("theatre", 875, 875, 540, 1.02f, "dancers"), ("gate", 800, 950, 540, 1.1f, "jaspin"),
    ];

    public static IEnumerable<Recipe> All(Source source)
    {
        string[] places = [.. Pages.Select(p => $"backgrounds/{p.Place}.svg").Distinct()];
        yield return new("prologue_jp.srt", 1, ["screenplay/00_opening.txt"], from => Encoding.UTF8.GetBytes(Subtitles(Narration(from, "ja"))));
        if (!Film.IsPossible) yield break;

        string Music(string name) => Path.Combine(source.Root, "music", name + ".ogg");
        yield return new("Prologue.mp4", 2, ["screenplay/00_opening.txt", "music/story_mystery.ogg", "portraits/motions.xml", .. places], from => Prologue(Narration(from, "en"), Music("story_mystery")), 1);
        // The opening is drawn once; each language lays its names over it.
        var plain = new Lazy<string>(() =>
        {
            string file = Path.Combine(Path.GetTempPath(), $"opening-{Guid.NewGuid():N}.mp4");
            AppDomain.CurrentDomain.ProcessExit += (_, _) => File.Delete(file);
            File.WriteAllBytes(file, Opening(Music("title")));
            return file;
        });
        foreach (var (column, language) in Languages)
            yield return new($"movie/Opening_{language}.mp4", 3, ["names.json", "music/title.ogg", "portraits/motions.xml", "dancers/poses.json", .. source.Files("outfits", "*.svg")],
                from => Titled(plain.Value, from, column), 1);
        foreach (var card in CardRecipes.Read(source).Where(c => c.Rarity is "ssr" or "ur"))
            yield return new($"movie/CardMovie_{card.Id}.mp4", 3, ["cards/people.tsv", card.Person + ".svg", card.Place + ".svg", "portraits/motions.xml"],
                _ => Entrance(card, Music("stage_" + Tempers[Array.IndexOf(People.Names, card.Who)])), 1);
    }

    static readonly string[] Tempers = ["pride", "greed", "envy", "wrath", "lust", "gluttony", "sloth"];

    /// <summary>The narrator's pages in one language.</summary>
    static string[] Narration(Source source, string language)
    {
        string[] lines = source.Text("screenplay/00_opening.txt").Split('\n');
        int shift = Array.IndexOf(["en", "ja", "zh", "ko"], language);
        return [.. lines.Index().Where(l => l.Item.StartsWith("narration:")).Select(l => lines[l.Index + shift]).Select(l => l[(l.IndexOf(':') + 1)..].Trim())];
    }

    static string Subtitles(string[] pages)
    {
        static string Time(float seconds) => TimeSpan.FromSeconds(seconds).ToString(@"hh\:mm\:ss\,fff");
        return string.Join("\n", pages.Select((text, i) => $"{i + 1}\n{Time(i * PageSeconds + .4f)} --> {Time((i + 1) * PageSeconds - .3f)}\n{text}\n"));
    }

    static byte[] Prologue(string[] pages, string music)
    {
        var stages = Pages.Select(p => p.Place).Distinct().ToDictionary(p => p, p => new Stage(p));
        var dancers = Company();
        var jaspin = Person("portraits/jaspin", "surprised");
        var shots = Pages.Zip(pages, (page, text) => new Film.Shot(PageSeconds, (canvas, time) =>
        {
            float part = time / PageSeconds;
            stages[page.Place].Draw(canvas, page.FromX + (page.ToX - page.FromX) * part, page.Y, page.Zoom + .06f * part, page.Who switch
            {
                "dancers" => () => Dance(canvas, dancers, 560, .36f, new Color(.25f, .16f, .36f)),
                "jaspin" => () => Show(canvas, jaspin, time, 1.2f, "wave", 610 - 30 * part, 330, .62f),
                _ => null,
            });
            Caption(canvas, text, "en", time);
        })).ToArray();
        return Film.Make(shots, music);
    }

    const float LogoSeconds = 3.4f, NameSeconds = 2.5f;

    static byte[] Opening(string music)
    {
        using var harbour = new Stage("harbour");
        var logo = Assets.Sprite("parts/logo")!;
        void Logo(SKCanvas canvas, float time)
        {
            float size = .92f + .08f * (1 - MathF.Exp(-time * 3));
            using var fade = new SKPaint { Color = SKColors.White.WithAlpha((byte)(255 * Math.Clamp((time - .5f) * 2, 0, 1))) };
            logo.Draw(canvas, SKRect.Create(Film.Width / 2f - 380 * size, 200, 760 * size, 300 * size), fade);
        }
        var shots = new List<Film.Shot> { new(LogoSeconds, (canvas, time) => { harbour.Draw(canvas, 700 + 30 * time, 470, 1.15f - .02f * time); Logo(canvas, time); }) };
        var stages = new List<Stage>();
        for (int i = 0; i < 7; i++)
        {
            int number = i + 1;
            var stage = new Stage("stage_" + number);
            stages.Add(stage);
            var person = Person($"outfits/{People.Names[i]}_stage", i == 6 ? "sleepy" : "smile");
            string gesture = ((string[])["bow", "offer", "startle", "point", "wave", "cheer", "sigh"])[i];
            bool left = i % 2 == 0;
            shots.Add(new(NameSeconds, (canvas, time) =>
            {
                float slide = MathF.Exp(-time * 7) * 500 * (left ? -1 : 1);
                stage.Draw(canvas, 875 + (left ? 60 : -60) * time, 520, 1.2f + .03f * time);
                Show(canvas, person, time, .35f, gesture, Film.Width * (left ? .32f : .68f) + slide, 330, .82f);
            }));
        }
        var company = Company();
        shots.Add(new(4.2f, (canvas, time) => stages[0].Draw(canvas, 875, 560, 1.3f - .05f * time, () => Dance(canvas, company, 660, .46f, Color.White))));
        shots.Add(new(3.4f, (canvas, time) => { harbour.Draw(canvas, 1000 - 20 * time, 470, 1.1f); Logo(canvas, time + .3f); }));
        byte[] film = Film.Make(shots, music);
        stages.ForEach(s => s.Dispose());
        return film;
    }

    static byte[] Titled(string film, Source source, string language)
    {
        var cast = JsonNode.Parse(source.Text("names.json"))!["cast"]!.AsArray();
        var titles = Enumerable.Range(0, 7).Select(i =>
        {
            string file = Path.Combine(Path.GetTempPath(), $"title-{Guid.NewGuid():N}.png");
            File.WriteAllBytes(file, Film.Title(600, 130, canvas => Name(canvas, (string)cast[i]!["name"]![language]!, (string)cast[i]!["text"]![language]!, language, i + 1)));
            float from = LogoSeconds + i * NameSeconds;
            return (file, i % 2 == 0 ? 650 : 60, 430, from + .35f, from + NameSeconds - .2f);
        }).ToArray();
        try { return Film.AddTitles(film, titles); }
        finally { foreach (var title in titles) File.Delete(title.file); }
    }

    /// <summary>A card's entrance in a duel: light, the person sweeps in, a gesture, a flash.</summary>
    static byte[] Entrance(CardRecipes.Card card, string music)
    {
        using var stage = new Stage(Path.GetFileName(card.Place));
        var person = Person(card.Person, "proud");
        using var wash = new SKPaint { BlendMode = SKBlendMode.SoftLight, Color = card.Tint.WithAlpha(170) };
        return Film.Make([new(3, (canvas, time) =>
        {
            float arrive = MathF.Exp(-time * 6);
            stage.Draw(canvas, 875 + 200 * arrive, 520, 1.35f - .2f * arrive + .03f * time);
            canvas.DrawRect(0, 0, Film.Width, Film.Height, wash);
            using (var rays = new SKPaint { IsAntialias = true, BlendMode = SKBlendMode.Screen, Color = card.Tint.WithAlpha((byte)(70 + 50 * arrive)) })
                for (int i = 0; i < 12; i++)
                {
                    canvas.Save();
                    canvas.Translate(640, 330);
                    canvas.RotateDegrees(i * 30 + time * 14);
                    canvas.DrawRect(0, -26 - 30 * arrive, 1100, 52 + 60 * arrive, rays);
                    canvas.Restore();
                }
            Show(canvas, person, time, .5f, card.Motion == "think" ? "cheer" : card.Motion, 640 + 700 * arrive, 380, 1.05f + .04f * time);
            using var flash = new SKPaint { Color = SKColors.White.WithAlpha((byte)(200 * arrive * arrive)) };
            canvas.DrawRect(0, 0, Film.Width, Film.Height, flash);
        })], music, 12);
    }

    static Puppet Person(string drawing, string face)
    {
        var data = CharacterData.Load(drawing)!;
        var person = new Puppet(data.Mesh, data.Motions, 3);
        person.Play(0, face);
        person.Play(Puppet.MainSlots, "待機ループ04");
        return person;
    }

    /// <summary>One frame of a person, whose gesture begins at <paramref name="cue"/>; the point below the chin lies at x, y.</summary>
    static void Show(SKCanvas canvas, Puppet person, float time, float cue, string gesture, float x, float y, float scale)
    {
        person.Advance(1f / Film.Rate);
        if (time <= cue && time + 1f / Film.Rate > cue) person.Play(Puppet.MainSlots + 1, gesture);
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(scale);
        canvas.Translate(-person.Model.Head.X, -person.Model.Head.Y);
        person.Draw(canvas, Color.White);
        canvas.Restore();
    }

    static Dancer[] Company()
    {
        string[] poses = ["dance011_1", "dance011_2", "win", "dance011_1", "critical3", "dance011_2"];
        return [.. Enumerable.Range(0, 7).Select(i =>
        {
            var dancer = new Dancer(DancerModel.Load("dancers/" + People.Names[i])!) { Tempo = 108, Groove = .9f };
            dancer.Dance([.. poses.Skip(i % 3), .. poses.Take(i % 3)], 1.5f);
            return dancer;
        })];
    }

    static void Dance(SKCanvas canvas, Dancer[] company, float floor, float scale, Color light)
    {
        for (int i = 0; i < company.Length; i++)
        {
            // The middle ones stand in front.
            int at = i % 2 == 0 ? i / 2 : company.Length - 1 - i / 2;
            float off = at - 3, near = 1 - .05f * MathF.Abs(off);
            company[at].Advance(1f / Film.Rate);
            canvas.Save();
            canvas.Translate(Film.Width / 2f + off * 470 * scale * .8f, floor - 14 * MathF.Abs(off));
            canvas.Scale(scale * near);
            canvas.Translate(-DancerModel.Middle, -DancerModel.Floor);
            company[at].Draw(canvas, light);
            canvas.Restore();
        }
    }

    static void Caption(SKCanvas canvas, string text, string language, float time)
    {
        using (var shade = new SKPaint { Shader = SKShader.CreateLinearGradient(new(0, 480), new(0, 720), [new SKColor(0x001A0F38), new SKColor(0xD81A0F38)], SKShaderTileMode.Clamp) })
            canvas.DrawRect(0, 480, Film.Width, 240, shade);
        byte alpha = (byte)(255 * Math.Clamp(Math.Min(time - .4f, PageSeconds - .35f - time) * 2.5f, 0, 1));
        string[] words = text.Split(' ');
        var lines = new List<string> { "" };
        foreach (string word in words)
        {
            if (lines[^1].Length + word.Length > 62) lines.Add("");
            lines[^1] += (lines[^1] == "" ? "" : " ") + word;
        }
        // Room is left below for subtitles.
        for (int i = 0; i < lines.Count; i++)
            PictureRecipes.Words(canvas, lines[i], language, Film.Width / 2f, 590 + 38 * i - 38 * (lines.Count - 1), 28, 1100, SKColor.Parse("#FBF5EA").WithAlpha(alpha), 500, SKTextAlign.Center);
    }

    static void Name(SKCanvas canvas, string name, string line, string language, int number)
    {
        using (var bar = new SKPaint { Shader = SKShader.CreateLinearGradient(new(0, 0), new(590, 0), [new SKColor(0xE01A0F38), new SKColor(0x001A0F38)], SKShaderTileMode.Clamp) })
            canvas.DrawRect(0, 0, 590, 130, bar);
        using (var edge = new SKPaint { Color = People.Colour(number) }) canvas.DrawRect(0, 0, 8, 130, edge);
        PictureRecipes.Words(canvas, name, language, 30, 62, 54, 500, People.Colour(number), 800);
        PictureRecipes.Words(canvas, line, language, 30, 104, 23, 520, SKColor.Parse("#FBF5EA"), 500);
    }
}
