namespace Pack;

using Engine;
using SkiaSharp;

/// <summary>A rare card's moving picture, as players send it to friends: all of it, or the part that the card itself shows.</summary>
sealed class StillFilm
{
    const float Length = 4,
        ActsAt = .8f,
        ActsFor = 2.2f;

    /// <summary>The place drifts as in the game, and is drawn larger so that its edge stays out of sight.</summary>
    const float Drift = 10,
        DriftSeconds = 16,
        Margin = 30;

    /// <summary>A film shows the place no larger than this.</summary>
    const float PlaceScale = .6f;

    /// <summary>What a card shows of the picture, whose middle stands a little above the card's.</summary>
    static readonly SKRect window = SKRect.Create(564, 28, 622, 836);

    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear);

    readonly CardScene scene;
    readonly Puppet person;
    readonly SKImage place,
        dimPlace;
    readonly StillLayer[] air;

    StillFilm(CardScene scene, bool isOnCard)
    {
        this.scene = scene;
        air = scene.MakeAir("air", isOnCard)?.Layers ?? [];
        using var drawn = People.Draw((int)(CardScene.Width * PlaceScale), (int)(CardScene.Height * PlaceScale), canvas =>
        {
            canvas.Scale(PlaceScale);
            scene.DrawPlace(canvas);
        });
        place = SKImage.FromBitmap(drawn);
        using (var canvas = new SKCanvas(drawn))
            canvas.DrawColor(new(0xB01A0F38), SKBlendMode.SrcOver);
        dimPlace = SKImage.FromBitmap(drawn);
        var data = CharacterData.Load(scene.Card.Person)!;
        person = new Puppet(data.Mesh, data.Motions, 1);
        person.Play(Puppet.MainSlots, "待機ループ04");
        person.Play(0, "smile");
        for (var i = 0; i < Film.Rate; i++)
            person.Advance(1f / Film.Rate);
    }

    public static byte[] Make(CardScene scene, bool isOnCard, string music)
    {
        using var film = new Film([new(Length, () =>
                {
                    var still = new StillFilm(scene, isOnCard);
                    return isOnCard ? still.DrawCard : still.Draw;
                })], [new Film.Music(music, 0, 12)]);
        return film.ToBytes(1.2f);
    }

    void Draw(SKCanvas canvas, float time)
    {
        Act(time);
        canvas.Save();
        var scale = (float)Film.Width / CardScene.Width;
        canvas.Scale(scale);
        DrawScene(canvas, time);
        canvas.Restore();
        Picture.Put(canvas, "parts/logo", Film.Width - 130, Film.Height - 54, 200);
    }

    /// <summary>The card stands before a dim enlargement of its place.</summary>
    void DrawCard(SKCanvas canvas, float time)
    {
        const int Gap = 24;
        Act(time);
        canvas.DrawImage(dimPlace, SKRect.Create(Film.Width, Film.Height), smooth);
        var scale = (Film.Height - 2 * Gap) / window.Height;
        var card = SKRect.Create((Film.Width - window.Width * scale) / 2, Gap, window.Width * scale, window.Height * scale);
        canvas.Save();
        using var edge = new SKRoundRect(card, 30);
        canvas.ClipRoundRect(edge, antialias: true);
        canvas.Translate(card.Left, card.Top);
        canvas.Scale(scale);
        canvas.Translate(-window.Left, -window.Top);
        DrawScene(canvas, time);
        canvas.Restore();
        Assets
            .Sprite($"widgets/large/frame-{(scene.Card.Rarity == "ur" ? "ur-plus" : "ssr")}-{FilmRecipes.TemperOf(scene.Card)}")!
            .Draw(canvas, SKRect.Inflate(card, 8, 8));
        Picture.Put(canvas, "parts/logo", Film.Width - 130, Film.Height - 54, 200);
    }

    void Act(float time)
    {
        if (time >= ActsAt && time < ActsAt + 1f / Film.Rate)
        {
            person.Play(0, scene.GestureFace);
            person.Play(Puppet.MainSlots + 1, scene.Gesture);
        }
        else if (time >= ActsAt + ActsFor && time < ActsAt + ActsFor + 1f / Film.Rate)
            person.Play(0, "smile");
        person.Advance(1f / Film.Rate);
    }

    void DrawScene(SKCanvas canvas, float time)
    {
        var turn = time * MathF.Tau / DriftSeconds;
        canvas.DrawImage(
            place,
            SKRect.Create(
                Drift * MathF.Sin(turn) - Margin,
                -Margin * CardScene.Height / CardScene.Width,
                CardScene.Width + 2 * Margin,
                CardScene.Height + 2 * Margin * CardScene.Height / CardScene.Width
            ),
            smooth
        );
        using (var paint = new SKPaint())
            foreach (var layer in air)
                layer.Draw(canvas, CardScene.Height, time, 1, paint);
        scene.Put(canvas, () => person.Draw(canvas, Color.White));
    }
}
