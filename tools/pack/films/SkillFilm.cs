namespace Pack;

using Engine;
using SkiaSharp;

/// <summary>
/// A rare card's skill: shapes gather round a figure that waits in the dark, on the beat all bursts into light, and on the
/// next beat the person dances.
/// </summary>
sealed class SkillFilm
{
    /// <summary>Where the acting of each temper is written.</summary>
    public const string Motions = "battle/skill-motions.xml";

    const float Length = 3;

    /// <summary>When the burst comes; the motions of a skill hold their wind-up until then.</summary>
    const float Beat = .56f,
        Second = 1.62f,
        Impact = 2f / Film.Rate - .001f;

    static readonly SKPoint centre = new(Film.Width / 2f, 330);

    readonly CardRecipes.Card card;
    readonly SkillMood mood;
    readonly Stage stage;
    readonly Puppet person;
    readonly SkillDance dance;
    readonly float top,
        side;

    SkillFilm(CardRecipes.Card card, string motions)
    {
        this.card = card;
        mood = SkillMood.Of(card.Who);
        stage = new Stage(Path.GetFileName(card.Place));
        var data = CharacterData.Load(card.Person)!.With(motions, "skill-motions");
        person = new Puppet(data.Mesh, data.Motions, 3) { BlendTime = .05f };
        top = data.Mesh.Model.Parts.Where(p => p.Name is "hair_front" or "hair_back" or "head").Min(p => p.Place.Top);
        // The two films of one person are seen from different sides. Nobody is mirrored: Pirro would show her other eye.
        side = card.Rarity == "ur" ? -1 : 1;
        person.Play(0, "neutral");
        for (var i = 0; i < 20; i++)
            person.Advance(1f / Film.Rate);
        person.Play(Puppet.MainSlots + 1, mood.Name);
        dance = new SkillDance(card.Who, mood);
    }

    public static Film.Shot Of(CardRecipes.Card card, string motions) =>
        new(Length, () => new SkillFilm(card, motions).Draw, SkillMood.Of(card.Who).Deep, SkillMood.Of(card.Who).Deep);

    void Draw(SKCanvas canvas, float time)
    {
        person.Advance(1f / Film.Rate);
        float since = time - Beat,
            second = time - Second;
        // 1 in the frame of the burst, soon 0 again.
        float hit = since < 0 ? 0 : MathF.Exp(-since * 7),
            again = second < 0 ? 0 : MathF.Exp(-second * 8),
            gather = Math.Clamp(time / Beat, 0, 1);

        canvas.Save();
        Aim(canvas, time, since, gather, hit, again);
        if (since is >= 0 and < Impact)
            DrawImpact(canvas);
        else
        {
            var zoom =
                since < 0 ? 1.5f - .12f * gather
                : second < 0 ? 1.2f + .3f * hit + .05f * since
                : 1.05f + .2f * again + .06f * second;
            var look =
                since < 0 ? 120 - 60 * gather
                : second < 0 ? 90 - 80 * since
                : -170 + 110 * second;
            stage.Draw(canvas, 875 + side * look, second < 0 ? 500 : 440, zoom);
            Grade(canvas, since);
            if (since >= 0)
                mood.Backdrop(canvas, centre, since, again);
            mood.Pieces(canvas, centre, time, Beat, Second, isNear: false);
            if (since >= 0)
                Glare(canvas, MathF.Exp(-(since - Impact) * 9) + .5f * again);
            if (second < 0)
                DrawPerson(canvas, since, gather, hit);
            else
                dance.Draw(canvas, second);
            mood.Pieces(canvas, centre, time, Beat, Second, isNear: true);
        }
        canvas.Restore();
    }

    /// <summary>The camera: closer and aslant while it waits, struck by the burst, then slowly on.</summary>
    void Aim(SKCanvas canvas, float time, float since, float gather, float hit, float again)
    {
        var shake = mood.Shake * (hit + .6f * again);
        canvas.Translate(
            Film.Width / 2f + shake * 26 * MathF.Sin(time * 95),
            Film.Height / 2f + shake * 20 * MathF.Sin(time * 121)
        );
        // On the second beat it steps back, so that the dance is seen from hat to shoes, and looks from the other side.
        var aslant = time < Second ? -3 + 6 * hit + .9f * since : 5 - 5 * again - 1.6f * (time - Second);
        canvas.RotateDegrees(side * (since < 0 ? 4 - 2 * gather : aslant));
        canvas.Scale(time < Second ? 1.08f + .08f * hit : 1.04f + .14f * again);
        canvas.Translate(-Film.Width / 2f, -Film.Height / 2f);
    }

    /// <summary>Light breaks out behind the person and fades.</summary>
    void Glare(SKCanvas canvas, float part)
    {
        part = Math.Min(1, part);
        if (part < .02f)
            return;
        using var paint = new SKPaint
        {
            BlendMode = SKBlendMode.Screen,
            Shader = SKShader.CreateRadialGradient(
                centre,
                300 + 700 * part,
                [
                    SKColors.White.WithAlpha((byte)(255 * part)),
                    mood.Bright.WithAlpha((byte)(200 * part)),
                    mood.Bright.WithAlpha(0),
                ],
                [0, .4f, 1],
                SKShaderTileMode.Clamp
            ),
        };
        canvas.DrawRect(-100, -100, Film.Width + 200, Film.Height + 200, paint);
    }

    /// <summary>Two frames in two colours: a figure before bare rays. The other way round would be one more flash.</summary>
    void DrawImpact(SKCanvas canvas)
    {
        canvas.Clear(mood.Bright);
        using var ray = new SKPaint { IsAntialias = true, Color = mood.Deep };
        for (var i = 0; i < 22; i++)
        {
            float angle = i * MathF.Tau / 22 + .09f * (i * 7 % 5),
                width = .016f + .012f * (i * 3 % 4),
                from = 380 + 60 * (i * 5 % 4);
            using var path = Curtain.Polygon(At(angle, from), At(angle - width, 1100), At(angle + width, 1100));
            canvas.DrawPath(path, ray);
        }
        using var flat = new SKPaint { ColorFilter = SKColorFilter.CreateBlendMode(mood.Deep, SKBlendMode.SrcIn) };
        canvas.SaveLayer(flat);
        Put(canvas, .86f, Color.White);
        canvas.Restore();

        static SKPoint At(float angle, float away) => new(centre.X + away * MathF.Cos(angle), centre.Y + away * MathF.Sin(angle));
    }

    /// <summary>Night in the card's colour before the burst, its light afterwards.</summary>
    void Grade(SKCanvas canvas, float since)
    {
        using var wash = new SKPaint
        {
            BlendMode = since < 0 ? SKBlendMode.Multiply : SKBlendMode.SoftLight,
            Color = since < 0 ? mood.Deep : card.Tint.WithAlpha(170),
        };
        canvas.DrawRect(-100, -100, Film.Width + 200, Film.Height + 200, wash);
        // One hue holds it together: no two cards share theirs.
        using var hue = new SKPaint { BlendMode = SKBlendMode.Color, Color = card.Tint.WithAlpha((byte)(since < 0 ? 50 : 66)) };
        canvas.DrawRect(-100, -100, Film.Width + 200, Film.Height + 200, hue);
        using var glow = new SKPaint
        {
            BlendMode = SKBlendMode.Screen,
            Shader = SKShader.CreateRadialGradient(
                centre,
                620,
                [mood.Bright.WithAlpha((byte)(since < 0 ? 110 : 170)), mood.Bright.WithAlpha(0)],
                SKShaderTileMode.Clamp
            ),
        };
        canvas.DrawRect(-100, -100, Film.Width + 200, Film.Height + 200, glow);
        if (since < 0)
            return;
        // Dark edges lead the eye to the person.
        using var edge = new SKPaint
        {
            BlendMode = SKBlendMode.Multiply,
            Shader = SKShader.CreateRadialGradient(
                centre,
                860,
                [SKColors.White, SKColors.White, mood.Deep],
                [0, .4f, 1],
                SKShaderTileMode.Clamp
            ),
        };
        canvas.DrawRect(-100, -100, Film.Width + 200, Film.Height + 200, edge);
    }

    void DrawPerson(SKCanvas canvas, float since, float gather, float hit)
    {
        var scale = since < 0 ? .84f - .06f * gather : .76f + .14f * hit + .012f * since;
        // Echoes of the figure fly ahead of it.
        if (hit > .06f)
            for (var echo = 2; echo >= 1; echo--)
                Put(canvas, scale * (1 + .16f * echo * (1 - hit)), mood.Light with { A = .5f * hit / echo });
        using var edge = new SKPaint
        {
            ImageFilter = SKImageFilter.CreateDropShadow(
                0,
                0,
                9,
                9,
                since < 0 ? mood.Bright.WithAlpha((byte)(120 + 135 * gather)) : mood.Deep.WithAlpha(200)
            ),
        };
        canvas.SaveLayer(Room(scale), edge);
        var part = .42f + .2f * gather;
        var night = new Color(part + mood.Deep.Red / 500f, part + mood.Deep.Green / 500f, part + mood.Deep.Blue / 500f, 1);
        Put(canvas, scale, since < 0 ? night : Color.White);
        canvas.Restore();
    }

    /// <summary>Where <see cref="Put"/> draws: a layer over the whole picture would take twice the time.</summary>
    SKRect Room(float scale)
    {
        var all = person.Bounds;
        return SKRect.Create(
            centre.X + (all.Left - person.Model.Head.X) * scale,
            74 + (all.Top - top) * scale,
            all.Width * scale,
            all.Height * scale
        );
    }

    void Put(SKCanvas canvas, float scale, Color light)
    {
        canvas.Save();
        // It grows from the hair downwards, so that the feet stay out of the picture.
        canvas.Translate(centre.X, 74);
        canvas.Scale(scale);
        canvas.Translate(-person.Model.Head.X, -top);
        person.Draw(canvas, light);
        canvas.Restore();
    }
}
